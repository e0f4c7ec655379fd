// Where on the screen an object is seen, in pixels from the bottom left; for whoever sends fingers to it.
#pragma once

#include "runtime/object/Object.h"

// The middle of an interface element, or the place of any other object; `offset` in the object's own units.
Vec2 ScreenPoint(const Object& object, Vec2 offset = {});
