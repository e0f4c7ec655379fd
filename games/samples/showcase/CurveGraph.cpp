/*
 * Turns the curve into a line through 61 evenly spaced samples, over two faint guides for the
 * values 0 and 1. A dot rides on the line at the present time, and a larger ball beside it copies
 * only the height.
 */
#include "games/samples/showcase/CurveGraph.h"

#include "runtime/draw/Painter.h"

namespace Ostrevan::Samples {

DESCRIBE(CurveGraph, Graphic) { FIELDS(curve, time); }

void CurveGraph::Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) {
    constexpr int steps = 60;
    constexpr float line = 9, ball = 20;
    const Color faint = Palette::Ink.WithAlpha(0.12f * tint.a), ink = Palette::Ink.WithAlpha(tint.a);

    // Room for the ball at the right, and for curves that leave the way between 0 and 1.
    const float track = area.size.x - ball, width = track - 3 * ball;
    // Value 0 lies at 24% of the height and 1 at 82%: in an area 100 high, an overshoot to 1.1
    // reaches 87.8.
    const auto at = [&](float x, float value) {
        return Vec3(area.min + Vec2(x, area.size.y * Lerp(0.24f, 0.82f, value)));
    };
    for (const float value : {0.0f, 1.0f}) {
        const LinePoint ends[] = {{at(0, value), 4, faint}, {at(area.size.x, value), 4, faint}};
        painter.Line(ends, place);
    }
    LinePoint points[steps + 1];
    for (int i = 0; i <= steps; ++i) {
        const float moment = float(i) / steps;
        points[i] = {at(moment * width, curve.At(moment)), line, tint};
    }
    painter.Line(points, place);

    const float value = curve.At(time);
    painter.Circle(place.Moved(at(time * width, value).xy()), 13, ink);
    painter.Circle(place.Moved(at(track, value).xy()), ball, tint);
}

} // namespace Ostrevan::Samples
