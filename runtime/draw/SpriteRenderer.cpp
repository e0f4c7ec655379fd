#include "runtime/draw/SpriteRenderer.h"

#include "runtime/draw/Painter.h"
#include "runtime/object/Describe.h"

DESCRIBE(SpriteRenderer, Renderer) { FIELDS(picture, color, flipX, flipY, size); }

Vec2 SpriteRenderer::DrawnSize() const {
    if (!(size == Vec2())) return size;
    return picture ? picture->size / UnitsPerWorldUnit : Vec2();
}

Bounds SpriteRenderer::LocalBounds() {
    const Vec2 drawn = DrawnSize();
    Vec2 pivot = picture ? picture->pivot : Vec2(0.5f, 0.5f);
    if (flipX) pivot.x = 1 - pivot.x;
    if (flipY) pivot.y = 1 - pivot.y;
    return Bounds::Of({-(pivot * drawn), drawn});
}

void SpriteRenderer::Draw(Painter& painter, const Camera&) {
    if (!picture) return;
    PictureFit fit;
    fit.mode = picture->NaturalMode();
    fit.size = DrawnSize() * UnitsPerWorldUnit;
    fit.flipX = flipX;
    fit.flipY = flipY;
    painter.Draw(*picture, object.ToWorld().Scaled(1 / UnitsPerWorldUnit), color * MaterialTint(), fit);
}
