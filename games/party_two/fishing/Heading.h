// Which way a swimmer crosses the strait, and when it is across.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Fishing {

inline Direzione HeadingOf(Vec3 direction) { return direction.x > 0 ? Direzione::Right : Direzione::Left; }

inline bool HasPassed(const Object& swimmer, Direzione heading, Vec3 exit) {
    const float x = swimmer.Position().x;
    return heading == Direzione::Right ? x > exit.x : x < exit.x;
}

} // namespace Ostrevan::Brisolas::Fishing
