/*
 * Gives each seat its face tone, word colour and picture name. The four looks are built once, on
 * the first call of Of, and live on, so callers may keep the reference they get.
 */
#include "frames/seats/SeatLook.h"

#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Game {

using Shared::NPlayers::Player;

const SeatLook& SeatLook::Of(Player player) {
    static const SeatLook red{Palette::Red, Color(), "RED"}, blue{Palette::Blue, Color(), "BLUE"},
        green{Palette::Green, Palette::Ink, "GREEN"}, yellow{Palette::Yellow, Palette::Ink, "YELLOW"};
    return OfSeat(Shared::NPlayers::PlayerMethods::Normalize(player), red, blue, green, yellow, red);
}

PictureRef SeatLook::Picture(const std::string& kind) const {
    return drawing->pictures.Find("frames/" + kind + "_" + name);
}

} // namespace Ostrevan::Brisolas::Game
