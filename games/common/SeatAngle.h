// Turning things towards whoever sits at a seat.
#pragma once

#include "frames/Player.h"
#include "framework/tween/Tween.h"

namespace Ostrevan::Brisolas::Game {

// In degrees: 180 for the seats at the top, 0 for those at the bottom.
inline float SeatAngle(Shared::NPlayers::Player seat) {
    return Shared::NPlayers::PlayerMethods::SitsAtTheTop(seat) ? 180 : 0;
}

// The same for what is read, or seen upright: the computer reads nothing, so the person at the bottom does.
float ReadingAngle(Shared::NPlayers::Player seat);

// Turns a camera or a board about its own z axis, so that the seat sees the game upright.
TweenRef TurnToSeat(Object& turned, Shared::NPlayers::Player seat, float seconds);

} // namespace Ostrevan::Brisolas::Game
