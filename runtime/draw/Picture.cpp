/*
 * Makes pictures from a whole texture or from a part of another picture, keeping size, drawn part
 * and place on the sheet in step.
 */
#include "runtime/draw/Picture.h"

#include "runtime/draw/Texture.h"

Picture Picture::Whole(std::shared_ptr<Texture> texture, float pixelsPerUnit) {
    Picture p;
    p.size = Vec2(float(texture->Width()), float(texture->Height())) / pixelsPerUnit;
    p.drawn = {{}, p.size};
    // What the GPU has drawn itself stands the other way up.
    const bool upright = !dynamic_cast<DrawnTexture*>(texture.get());
    p.lowerLeft = {0, upright ? 1.0f : 0.0f};
    p.upperRight = {1, upright ? 0.0f : 1.0f};
    p.tiled = texture->edge == Texture::Edge::Repeat;
    p.sheet = std::move(texture);
    return p;
}

Picture Picture::Cut(Rect part) const {
    // Only the overlap with the drawn part lies on the sheet. If that spans 10 to 90 and the cut 0
    // to 50, the result is drawn from 10 with a width of 40. Without an overlap the drawn size
    // becomes zero.
    const Vec2 min(std::max(part.min.x, drawn.min.x), std::max(part.min.y, drawn.min.y));
    const Vec2 max(std::min(part.Max().x, drawn.Max().x), std::min(part.Max().y, drawn.Max().y));
    const auto onSheet = [&](Vec2 p) {
        const Vec2 f((p.x - drawn.min.x) / drawn.size.x, (p.y - drawn.min.y) / drawn.size.y);
        return lowerLeft + (upperRight - lowerLeft) * f;
    };
    Picture cut = *this;
    cut.size = part.size;
    cut.border = {};
    cut.drawn = {min - part.min, {std::max(0.0f, max.x - min.x), std::max(0.0f, max.y - min.y)}};
    cut.lowerLeft = onSheet(min);
    cut.upperRight = onSheet(max);
    return cut;
}
