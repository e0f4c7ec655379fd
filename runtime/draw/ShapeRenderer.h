// Rounded rectangles, circles, rings and slices in the look of the house, so that simple things need no
// picture. Sizes are in world units.
#pragma once

#include "runtime/draw/Renderer.h"

class ShapeRenderer : public Renderer {
public:
    enum class Shape { Box, Circle, Ring, Slice };

    Shape shape = Shape::Box;
    Vec2 size{1, 1};
    float radius = 0.2f; // of a box's corners; half its height makes a pill
    Color color;
    // The darker lip that shows below a box or circle.
    Color edge = Color(0, 0, 0, 0.2f);
    float lip = 0;
    float shine = 0;  // strength of the light on top, 0.18 in the house's look
    float shadow = 0; // strength of the soft shadow, 0.15 in the house's look
    float border = 0; // above 0 only the rim of a box is drawn; also the width of a ring
    // How much of a ring or slice there is, from an angle on: 90 is the top.
    float amount = 1, startAngle = 90;
    bool clockwise = true;

    Color* OwnColor() override { return &color; }
    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
};
ENUM_NAMES(ShapeRenderer::Shape, Box, Circle, Ring, Slice)
