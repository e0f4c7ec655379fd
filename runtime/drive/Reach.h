// Getting a finger to an object, as a person would.
#pragma once

#include "runtime/object/Object.h"
#include "runtime/object/Routine.h"

// Whether a finger on its middle would hit it, or something below it in the tree.
bool IsReachable(const Object& object);
// Whether the screen has only just come, and takes no presses yet.
bool IsScreenGuarded();
// Drags the list in which it lies by a third of the screen, so that it moves towards the middle.
Routine PullTowardsMiddle(Ref<Object> object, int finger);
// Pulls until it is reachable; gives up after many pulls.
Routine ScrollTo(Ref<Object> object, int finger);
