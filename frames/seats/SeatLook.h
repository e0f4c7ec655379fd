// How a seat looks: its colours, and the name that its pictures in the art kit end with.
#pragma once

#include "frames/Palette.h"
#include "frames/Player.h"

#include <string>

namespace Ostrevan::Brisolas::Game {

struct SeatLook {
    Palette::Tone tone;
    Color words;      // on the face colour
    std::string name; // "red", as in frames/body_red

    // Partners look alike.
    static const SeatLook& Of(Shared::NPlayers::Player player);
};

} // namespace Ostrevan::Brisolas::Game
