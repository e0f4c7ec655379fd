// A picture in the world. 200 of its units make one unit of the world.
#pragma once

#include "runtime/draw/Renderer.h"

class SpriteRenderer : public Renderer {
public:
    PictureRef picture;
    Color color;
    bool flipX = false, flipY = false;
    // In world units; zero takes the picture's own. Pictures with slices keep their border, tiled ones
    // repeat.
    Vec2 size;

    Vec2 DrawnSize() const;
    Maybe<Color> OwnColor() override { return &color; }
    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
    void Stamp(PaintTexture& paint) override;
};
