// Whether players see what they play with.
#pragma once

#include "frames/GameInfo.h"

// Begins a match on a tall phone, a 16:9 phone and a tablet. Throws std::runtime_error, with the `drive`
// command that shows the place, if a face or a piece stands still under a button, a joystick, a score or the
// exit.
void RequireNothingCovered(const Ostrevan::Brisolas::Main::GameInfo& game, int players);
