#include "frames/seats/SeatLook.h"

#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Game {

using Shared::NPlayers::Player;

const SeatLook& SeatLook::Of(Player player) {
    static const SeatLook red{Palette::Red, Color(), "red"}, blue{Palette::Blue, Color(), "blue"},
        green{Palette::Green, Palette::Ink, "green"}, yellow{Palette::Yellow, Palette::Ink, "yellow"};
    return OfSeat(Shared::NPlayers::PlayerMethods::Normalize(player), red, blue, green, yellow, red);
}

PictureRef SeatLook::Picture(const std::string& kind) const {
    return drawing->pictures.Find("frames/" + kind + "_" + name);
}

} // namespace Ostrevan::Brisolas::Game
