#include "runtime/draw/ShapeRenderer.h"

#include "runtime/draw/Painter.h"
#include "runtime/object/Describe.h"

DESCRIBE(ShapeRenderer, Renderer) {
    FIELDS(shape, size, radius, color, edge, lip, shine, shadow, border, amount, startAngle, clockwise);
}

Bounds ShapeRenderer::LocalBounds() {
    Rect area = {-size / 2 - Vec2(0, lip), size + Vec2(0, lip)};
    if (shadow > 0) area = {area.min - Vec2(0.05f, 0.1f), area.size + Vec2(0.1f, 0.15f)};
    return Bounds::Of(area);
}

void ShapeRenderer::Draw(Painter& painter, const Camera&) {
    const Affine place = object.ToWorld();
    const Color tint = color * MaterialTint();
    const float turn = Clamp01(amount) * (clockwise ? -360.0f : 360.0f);
    const float half = std::min(size.x, size.y) / 2, rim = border > 0 ? border : half / 3;
    switch (shape) {
    case Shape::Ring:
        return painter.Arc(place, half - rim / 2, rim, startAngle, turn, tint);
    case Shape::Slice:
        return painter.Slice(place, half, startAngle, turn, tint);
    case Shape::Box:
    case Shape::Circle:
        break;
    }
    const float corner = shape == Shape::Circle ? half : radius;
    if (border > 0) return painter.Box(place, {-size / 2, size}, corner, tint, border);
    Plate plate;
    plate.size = size;
    plate.radius = corner;
    plate.face = tint;
    plate.edge = edge.a < 1 ? Lerp(tint, edge.WithAlpha(tint.a), edge.a) : edge.WithAlpha(tint.a);
    plate.lip = lip;
    plate.shine = shine;
    plate.shadow = shadow * tint.a;
    plate.shadowOffset = {0, -8 / UnitsPerWorldUnit};
    plate.shadowBlur = 10 / UnitsPerWorldUnit;
    painter.Draw(plate, place);
}
