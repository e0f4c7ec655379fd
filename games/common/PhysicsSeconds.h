// A wait that ends on a physics step, and not in the first frame after it: for what decides a contest, which
// must take as long at 30 frames a second as at 120.
//
//   co_await PhysicsSeconds(0.5f);
#pragma once

#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

inline Routine PhysicsSeconds(float seconds) {
    constexpr float rounding = 1e-4f; // of the sum of many steps
    const double end = TheWorld().clock.now + seconds - rounding;
    while (TheWorld().clock.now < end) co_await NextPhysicsStep();
}

} // namespace Ostrevan::Brisolas::Game
