#include "frames/seats/SeatLook.h"

namespace Ostrevan::Brisolas::Game {

using Shared::NPlayers::Player;

const SeatLook& SeatLook::Of(Player player) {
    static const SeatLook red{Palette::Red, Color(), "red"}, blue{Palette::Blue, Color(), "blue"},
        green{Palette::Green, Palette::Ink, "green"}, yellow{Palette::Yellow, Palette::Ink, "yellow"};
    switch (Shared::NPlayers::PlayerMethods::Normalize(player)) {
    case Player::BLUE:
        return blue;
    case Player::GREEN:
        return green;
    case Player::YELLOW:
        return yellow;
    default:
        return red;
    }
}

} // namespace Ostrevan::Brisolas::Game
