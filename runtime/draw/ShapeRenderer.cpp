/*
 * Puts a look into the world; bounds, drawing and stamping start from the same rectangle, centred
 * on the object's origin.
 */
#include "runtime/draw/ShapeRenderer.h"

#include "runtime/draw/PaintTexture.h"
#include "runtime/draw/Picture.h"
#include "runtime/object/Describe.h"

DESCRIBE(ShapeRenderer, Renderer) {
    FIELDS(shape, size, radius, color, edge, lip, shine, shadow, border, amount, startAngle, clockwise);
}

Bounds ShapeRenderer::LocalBounds() {
    // The lip hangs below: a size of 1 by 1 with a lip of 0.1 spans -0.6 to 0.5 in y.
    Rect area = {-size / 2 - Vec2(0, lip), size + Vec2(0, lip)};
    if (shadow > 0) area = {area.min - Vec2(0.05f, 0.1f), area.size + Vec2(0.1f, 0.15f)};
    return Bounds::Of(area);
}

void ShapeRenderer::Draw(Painter& painter, const Camera&) {
    ShapeLook::Draw(painter, object.ToWorld(), {-size / 2, size}, color * MaterialTint(),
                    1 / UNITS_PER_WORLD_UNIT);
}

void ShapeRenderer::Stamp(PaintTexture& paint) {
    // Forms other than Box round by half the shorter side, whatever radius says.
    const float corner = shape == Form::Box ? radius : std::min(size.x, size.y) / 2;
    paint.Box(object.ToWorld(), {-size / 2, size}, corner, color * MaterialTint());
}
