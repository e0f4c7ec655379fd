/*
 * Answers who partners and opponents are, and which colours a seat has. The colour getters first
 * turn RED2 and BLUE2 into RED and BLUE, then pick a field of the current GameView with OfSeat. A
 * GameView has to exist before a colour is asked for.
 */
#include "frames/Player.h"

#include "frames/GameView.h"
#include "framework/hub/Colors.h"

#include <stdexcept>

namespace Ostrevan::Shared::NPlayers {

Player PlayerMethods::Normalize(Player player) {
    if (player == Player::RED2) return Player::RED;
    if (player == Player::BLUE2) return Player::BLUE;
    return player;
}

// Partners are not normalized here, so RED2 and BLUE2 throw just as GREEN and YELLOW do.
Player PlayerMethods::Invert(Player player) {
    if (player == Player::RED) return Player::BLUE;
    if (player == Player::BLUE) return Player::RED;
    throw std::invalid_argument("Cannot invert player " + std::string(NameOf(player)));
}

static constexpr Color BLACK{0, 0, 0, 1}; // for what is no seat

Color32 PlayerMethods::GetColor32(Player player) {
    const GameView& view = **GameView::instance;
    // Without Normalize, RED2 would be index 4 of these five values and come out BLACK.
    return RastelFramework::ToColor32(
        OfSeat(Normalize(player), view.redColor, view.blueColor, view.greenColor, view.yellowColor, BLACK));
}
Color32 PlayerMethods::GetBackgroundColor32(Player player) {
    const GameView& view = **GameView::instance;
    return RastelFramework::ToColor32(OfSeat(Normalize(player), view.redBackgroundColor,
                                             view.blueBackgroundColor, view.greenBackgroundColor,
                                             view.yellowBackgroundColor, BLACK));
}
// Goes through GetColor32, so both forms rest on one lookup.
Color PlayerMethods::GetColor(Player player) { return RastelFramework::ToColor(GetColor32(player)); }
Color PlayerMethods::GetBackgroundColor(Player player) {
    return RastelFramework::ToColor(GetBackgroundColor32(player));
}

} // namespace Ostrevan::Shared::NPlayers
