// Rounded rectangles, pills, circles, rings and slices in the look of the house, so that most things need no
// picture.
//
//   Shape: {color: '#FF5A5F', edge: '#D93E45', lip: 14, radius: 40, shine: 0.18, shadow: 0.15}      a button
//   Shape: {shape: Ring, border: 16, color: '#3D8BFF', amount: 0.7}                          a running clock
#pragma once

#include "runtime/ui/Graphic.h"

class Shape : public Graphic {
public:
    enum class Form { Box, Circle, Ring, Slice };

    Form shape = Form::Box;
    float radius = 0; // of a box's corners; half its height makes a pill
    // The darker lip that shows below a box or circle, which is as large as the element.
    Color edge{0, 0, 0, 0.2f};
    float lip = 0;
    float shine = 0;  // strength of the light on top, 0.18 in the house's look
    float shadow = 0; // strength of the soft shadow, 0.15 in the house's look
    float border = 0; // above 0 only the rim is drawn; also the width of a ring
    // How much of a ring or slice there is, from an angle on: 90 is the top.
    float amount = 1, startAngle = 90;
    bool clockwise = true;

    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override;
    bool Catches(Vec2 point, const Rect& area) override;
};
ENUM_NAMES(Shape::Form, Box, Circle, Ring, Slice)
