/*
 * Maps saber colours to player colours. None comes out as RED just as SaberRed does, since both
 * take the last branch, so a caller who must tell them apart tests for None first.
 */
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Duell {

// Team mates share a type.
enum class SaberType { None, SaberRed, SaberBlue, SaberYellow, SaberGreen };
ENUM_NAMES(SaberType, None, SaberRed, SaberBlue, SaberYellow, SaberGreen)

struct SaberTypeMethods {
    static Player ToPlayer(SaberType type) {
        return type == SaberType::SaberBlue     ? Player::BLUE
               : type == SaberType::SaberYellow ? Player::YELLOW
               : type == SaberType::SaberGreen  ? Player::GREEN
                                                : Player::RED;
    }
};

} // namespace Ostrevan::Brisolas::Duell
