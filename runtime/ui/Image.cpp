/*
 * Draws a picture into an element's rectangle, filling it or keeping its proportions, and tells
 * the layout how large the picture is by nature.
 */
#include "runtime/ui/Image.h"

#include "runtime/draw/Painter.h"

DESCRIBE(Image, Graphic) { FIELDS(picture, material, keepAspect, flipX, flipY, fill, amount, startAngle); }

void Image::Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) {
    if (!picture || area.size.x <= 0 || area.size.y <= 0) return;
    Vec2 size = area.size;
    if (keepAspect) size = picture->size * std::min(size.x / picture->size.x, size.y / picture->size.y);
    // The painter places a picture by its pivot, an element by its rectangle.
    const Vec2 pivot = {flipX ? 1 - picture->pivot.x : picture->pivot.x,
                        flipY ? 1 - picture->pivot.y : picture->pivot.y};
    // Goes from the rectangle's middle to the picture's pivot: a pivot of (0, 0) at a size of 100
    // by 50 moves by (-50, -25).
    const Affine at = place.Moved(area.Center() + (pivot - Vec2(0.5f, 0.5f)) * size);
    const PictureFit fit = {picture->NaturalMode(), size, flipX, flipY, fill, amount, startAngle};
    if (material)
        material->Draw(painter, *picture, at, tint, fit);
    else
        painter.Draw(*picture, at, tint, fit);
}

// Of one given side the other follows.
Vec2 Image::NaturalSize(Vec2 known) {
    if (!picture) return {};
    const Vec2 own = picture->size;
    // These stretch or repeat, so a known side doesn't scale the other one.
    if (!picture->border.IsEmpty() || picture->tiled) return own;
    if (known.x > 0) return {known.x, own.y * known.x / own.x};
    if (known.y > 0) return {own.x * known.y / own.y, known.y};
    return own;
}
