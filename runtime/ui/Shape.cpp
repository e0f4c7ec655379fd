#include "runtime/ui/Shape.h"

#include "runtime/draw/Painter.h"

DESCRIBE(Shape, Graphic) {
    FIELDS(shape, radius, edge, lip, shine, shadow, border, amount, startAngle, clockwise);
}

void Shape::Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) {
    const Affine middle = place.Moved(area.Center());
    const float turn = Clamp01(amount) * (clockwise ? -360.0f : 360.0f);
    const float half = std::min(area.size.x, area.size.y) / 2, rim = border > 0 ? border : half / 3;
    if (shape == Form::Ring) return painter.Arc(middle, half - rim / 2, rim, startAngle, turn, tint);
    if (shape == Form::Slice) return painter.Slice(middle, half, startAngle, turn, tint);
    const float corner = shape == Form::Circle ? half : radius;
    if (border > 0) return painter.Box(place, area, corner, tint, border);
    Plate plate;
    plate.size = area.size;
    plate.radius = corner;
    plate.face = tint;
    plate.edge = edge.a < 1 ? Lerp(tint, edge.WithAlpha(tint.a), edge.a) : edge.WithAlpha(tint.a);
    plate.lip = lip;
    plate.shine = shine * tint.a;
    plate.shadow = shadow * tint.a;
    painter.Draw(plate, middle);
}

bool Shape::Catches(Vec2 point, const Rect& area) {
    if (!touchable || shape == Form::Box) return touchable;
    return Distance(point, area.Center()) <= std::min(area.size.x, area.size.y) / 2;
}
