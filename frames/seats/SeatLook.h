// How a seat looks: its colours, and its pictures in the art kit.
#pragma once

#include "frames/Palette.h"
#include "frames/Player.h"
#include "runtime/draw/Pictures.h"

#include <string>

namespace Ostrevan::Brisolas::Game {

struct SeatLook {
    Palette::Tone tone;
    Color words;      // on the face colour
    std::string name; // "RED", as in frames/body_RED

    // Partners look alike.
    static const SeatLook& Of(Shared::NPlayers::Player player);
    // "body", "mini" or "mark".
    PictureRef Picture(const std::string& kind) const;
};

} // namespace Ostrevan::Brisolas::Game
