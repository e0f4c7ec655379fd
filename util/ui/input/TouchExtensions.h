// What a touch is over, and touches as text for logs.
#pragma once

#include "runtime/input/Input.h"
#include "util/ui/tweens/ObjWith.h"

namespace Ostrevan::HalvexShared::TouchExtensions {

using Objects = const std::vector<ObjWithSceneObject>&;

bool IsOverUI(const Touch& touch);
// One of the objects or something below it, also where that is covered ...
bool IsOver(const Touch& touch, Objects objects);
inline bool Intersects(const Touch& touch, Objects objects) { return IsOver(touch, objects); }
// ... and only where it is in front.
bool IsHittingFirstly(const Touch& touch, Objects objects);
inline bool IsEndOrCancel(const Touch& touch) { return !touch.IsDown(); }

std::string AsString(const Touch& touch);
std::string AsString(std::span<const Touch> touches);

} // namespace Ostrevan::HalvexShared::TouchExtensions
