#pragma once

#include "runtime/object/Object.h"

// Whether a pixel meets something touchable of the interface on an object or below it, covered or not.
bool IsUnderPoint(const Object& top, Vec2 pixel);
