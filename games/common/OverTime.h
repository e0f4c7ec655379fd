// Glides and fades that a routine waits for. Calls once a frame with the part of the time that has passed,
// from 0 to exactly 1:
//
//   co_await OverTime(0.5f, pullBack);
#pragma once

#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

inline Routine OverTime(float seconds, Callback<void(float part)> show) {
    for (float part = 0; part < 1; part += TheWorld().clock.delta / seconds) {
        show(part);
        co_await NextFrame();
    }
    show(1);
}

} // namespace Ostrevan::Brisolas::Game
