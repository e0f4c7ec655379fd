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

Player PlayerMethods::Invert(Player player) {
    if (player == Player::RED) return Player::BLUE;
    if (player == Player::BLUE) return Player::RED;
    throw std::invalid_argument("Cannot invert player " + std::string(NameOf(player)));
}

static Color32 OfSeat(Player player, Color GameView::*red, Color GameView::*blue, Color GameView::*green,
                      Color GameView::*yellow) {
    const GameView& view = **GameView::instance;
    switch (PlayerMethods::Normalize(player)) {
    case Player::RED:
        return RastelFramework::ToColor32(view.*red);
    case Player::BLUE:
        return RastelFramework::ToColor32(view.*blue);
    case Player::GREEN:
        return RastelFramework::ToColor32(view.*green);
    case Player::YELLOW:
        return RastelFramework::ToColor32(view.*yellow);
    default:
        return {0, 0, 0, 255};
    }
}

Color32 PlayerMethods::GetColor32(Player player) {
    return OfSeat(player, &GameView::redColor, &GameView::blueColor, &GameView::greenColor,
                  &GameView::yellowColor);
}
Color32 PlayerMethods::GetBackgroundColor32(Player player) {
    return OfSeat(player, &GameView::redBackgroundColor, &GameView::blueBackgroundColor,
                  &GameView::greenBackgroundColor, &GameView::yellowBackgroundColor);
}
Color PlayerMethods::GetColor(Player player) { return RastelFramework::ToColor(GetColor32(player)); }
Color PlayerMethods::GetBackgroundColor(Player player) {
    return RastelFramework::ToColor(GetBackgroundColor32(player));
}

} // namespace Ostrevan::Shared::NPlayers
