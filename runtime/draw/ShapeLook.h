// Rounded rectangles, pills, circles, rings and slices in the app's style, so that most things need no
// picture. The same in the world (ShapeRenderer) and in the interface (Shape).
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/math/Color.h"
#include "runtime/math/Matrix.h"

class Painter;

struct ShapeLook {
    enum class Form { Box, Circle, Ring, Slice };

    Form shape = Form::Box;
    float radius = 0; // of a box's corners; half its height makes a pill
    // The darker lip that shows below a box or circle.
    Color edge{0, 0, 0, 0.2f};
    float lip = 0;
    float shine = 0;  // strength of the light on top, 0.18 in the app's style
    float shadow = 0; // strength of the soft shadow, 0.15 in the app's style
    float border = 0; // above 0 only the rim of a box is drawn; also the width of a ring
    // How much of a ring or slice there is, from an angle on: 90 is the top.
    float amount = 1, startAngle = 90;
    bool clockwise = true;

    // `unit` is the length of an interface unit in those of `place`.
    void Draw(Painter& painter, const Affine& place, const Rect& area, Color color, float unit) const;
};
ENUM_NAMES(ShapeLook::Form, Box, Circle, Ring, Slice)
