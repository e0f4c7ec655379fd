// The seats around the screen. RED sits at the bottom right, YELLOW at the bottom left, BLUE at the top left
// and GREEN at the top right.
//
// One person plays RED against the computer, which is BLUE. In the match of two against two, RED and RED2
// play BLUE and BLUE2; in other games RED2 and BLUE2 are the places of left-handed players.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/math/Color.h"

#include <array>
#include <type_traits>
#include <utility>

struct Color32; // framework/hub/Colors.h

namespace Ostrevan::Shared::NPlayers {

enum class Player { RED = 1, BLUE, GREEN, YELLOW, RED2, BLUE2 };
ENUM_NAMES(Player, RED, BLUE, GREEN, YELLOW, RED2, BLUE2)

inline constexpr std::array ALL_PLAYERS = {Player::RED,    Player::BLUE, Player::GREEN,
                                           Player::YELLOW, Player::RED2, Player::BLUE2};

// The player count of the match of two against two.
inline constexpr int TEAM_MATCH = 22;

// Of several values the one at an index, or the last one. Of fields it is the field itself, of constants a
// copy.
template <class First, class... Rest>
std::common_reference_t<First, Rest...> NthOf(std::size_t index, First&& first, Rest&&... rest) {
    if constexpr (sizeof...(rest) > 0)
        if (index > 0) return NthOf(index - 1, std::forward<Rest>(rest)...);
    return std::forward<First>(first);
}

// Of values that are given in the seats' order, the one that belongs to a seat (a Player or a Giocatore). Any
// other seat has the last one.
//
//   return OfSeat(player, redColor, blueColor, greenColor, yellowColor);
template <class Seat, class... Values> decltype(auto) OfSeat(Seat seat, Values&&... values) {
    return NthOf(std::size_t(seat) - 1, std::forward<Values>(values)...);
}

struct PlayerMethods {
    // Whom partners play for: RED2 is RED, BLUE2 is BLUE.
    static Player Normalize(Player player);
    // The opponent of RED or BLUE; throws for others.
    static Player Invert(Player player);
    static bool IsSecond(Player player) { return player > Player::YELLOW; }
    static bool SitsAtTheTop(Player player) {
        return player == Player::BLUE || player == Player::BLUE2 || player == Player::GREEN;
    }

    // As the running game's host gives them out. Partners share them.
    static Color GetColor(Player player);
    static Color32 GetColor32(Player player);
    static Color GetBackgroundColor(Player player);
    static Color32 GetBackgroundColor32(Player player);
};

} // namespace Ostrevan::Shared::NPlayers
