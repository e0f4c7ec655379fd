/*
 * Turns a look into one painter call: an arc, a slice, a bordered box, or a plate with lip, shine
 * and shadow.
 */
#include "runtime/draw/ShapeLook.h"

#include "runtime/draw/Painter.h"

void ShapeLook::Draw(Painter& painter, const Affine& place, const Rect& area, Color color, float unit) const {
    const Affine middle = place.Moved(area.Center());
    const float turn = Clamp01(amount) * (clockwise ? -360.0f : 360.0f);
    // An area of 120 by 90 without a border gives half 45 and rim 15; the arc's radius of 37.5
    // then keeps its outer edge at 45.
    const float half = std::min(area.size.x, area.size.y) / 2, rim = border > 0 ? border : half / 3;
    if (shape == Form::Ring) return painter.Arc(middle, half - rim / 2, rim, startAngle, turn, color);
    if (shape == Form::Slice) return painter.Slice(middle, half, startAngle, turn, color);
    const float corner = shape == Form::Circle ? half : radius;
    if (border > 0) return painter.Box(place, area, corner, color, border);
    Plate plate;
    plate.size = area.size;
    plate.radius = corner;
    plate.face = color;
    // An edge alpha below 1 is a mixing share: black at 0.2 moves the colour a fifth of the way to
    // black.
    plate.edge = edge.a < 1 ? Lerp(color, edge.WithAlpha(color.a), edge.a) : edge.WithAlpha(color.a);
    plate.lip = lip;
    plate.shine = shine * color.a;
    plate.shadow = shadow * color.a;
    plate.shadowOffset = {0, -8 * unit};
    plate.shadowBlur = 10 * unit;
    painter.Draw(plate, middle);
}
