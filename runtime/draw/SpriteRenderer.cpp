/*
 * Draws a picture or stamps it into paint, with DrawnSize settling one size for bounds, drawing
 * and stamping: the one set, else the picture's own, else zero.
 */
#include "runtime/draw/SpriteRenderer.h"

#include "runtime/draw/PaintTexture.h"
#include "runtime/draw/Painter.h"
#include "runtime/object/Describe.h"

DESCRIBE(SpriteRenderer, Renderer) { FIELDS(picture, color, flipX, flipY, size); }

Vec2 SpriteRenderer::DrawnSize() const {
    if (!(size == Vec2())) return size;
    return picture ? picture->size / UNITS_PER_WORLD_UNIT : Vec2();
}

Bounds SpriteRenderer::LocalBounds() {
    const Vec2 drawn = DrawnSize();
    Vec2 pivot = picture ? picture->pivot : Vec2(0.5f, 0.5f);
    // A pivot of 0.2 becomes 0.8, so the bounds mirror about the object's origin.
    if (flipX) pivot.x = 1 - pivot.x;
    if (flipY) pivot.y = 1 - pivot.y;
    return Bounds::Of({-(pivot * drawn), drawn});
}

void SpriteRenderer::Draw(Painter& painter, const Camera&) {
    if (!picture) return;
    PictureFit fit;
    fit.mode = picture->NaturalMode();
    fit.size = DrawnSize() * UNITS_PER_WORLD_UNIT;
    fit.flipX = flipX;
    fit.flipY = flipY;
    // From here on lengths are in picture units; fit.size was multiplied by the same factor, so
    // the size in the world stays.
    const Affine place = object.ToWorld().Scaled(1 / UNITS_PER_WORLD_UNIT);
    if (const Material* material = FirstMaterial())
        material->Draw(painter, *picture, place, color, fit);
    else
        painter.Draw(*picture, place, color, fit);
}

void SpriteRenderer::Stamp(PaintTexture& paint) {
    if (!picture) return;
    // The flip goes into the matrix here; it mirrors about the pivot, since the rectangle below
    // puts that at the origin.
    const Affine flip = Affine::At({}, {}, {flipX ? -1.0f : 1.0f, flipY ? -1.0f : 1.0f, 1});
    const Vec2 drawn = DrawnSize();
    paint.Stencil(*picture, object.ToWorld() * flip, {-(picture->pivot * drawn), drawn},
                  color * MaterialTint());
}
