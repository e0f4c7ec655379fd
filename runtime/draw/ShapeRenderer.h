// A simple shape in the world; sizes are in its units.
#pragma once

#include "runtime/draw/Renderer.h"
#include "runtime/draw/ShapeLook.h"

class ShapeRenderer : public Renderer, public ShapeLook {
public:
    Vec2 size{1, 1};
    Color color;

    ShapeRenderer() { radius = 0.2f; }

    Maybe<Color> OwnColor() override { return &color; }
    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
    void Stamp(PaintTexture& paint) override;
};
