// Whether players see what they play with.
#pragma once

#include "frames/GameInfo.h"

// Plays a match on a tall phone, with a notch and without, a 16:9 phone and a tablet. Throws
// std::runtime_error, with the `drive` command that shows it, if a face is hidden or a piece rests under a
// button, a joystick, a score or the exit, or if one of these lies under the button that a tap on the exit
// offers.
void RequireNothingCovered(const Ostrevan::Brisolas::Main::GameInfo& game, int players);
