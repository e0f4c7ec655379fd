/*
 * Registers the shape's fields and narrows touches on anything but a box to the circle that fits
 * its area: for 200 by 100, within 50 of the centre.
 */
#include "runtime/ui/Shape.h"

DESCRIBE(Shape, Graphic) {
    FIELDS(shape, radius, edge, lip, shine, shadow, border, amount, startAngle, clockwise);
}

// What looks round is touched round.
bool Shape::Catches(Vec2 point, const Rect& area) {
    if (!touchable || shape == Form::Box) return touchable;
    return Distance(point, area.Center()) <= std::min(area.size.x, area.size.y) / 2;
}
