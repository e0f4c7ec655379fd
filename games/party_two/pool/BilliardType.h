// The colours of the balls, and whose they are.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Pool {

// NONE is for places that are open to any ball.
enum class BilliardType { RED, BLUE, GREEN, YELLOW, WHITE, BLACK, NONE };
ENUM_NAMES(BilliardType, RED, BLUE, GREEN, YELLOW, WHITE, BLACK, NONE)

// The balls that belong to somebody, in the order in which they are laid out.
inline constexpr std::array BILLIARDS_OF_PLAYERS = {BilliardType::RED, BilliardType::BLUE,
                                                    BilliardType::GREEN, BilliardType::YELLOW};

inline constexpr bool HasOwner(BilliardType type) { return type < BilliardType::WHITE; }
// Only for balls that have one. Partners share a colour.
inline constexpr Player OwnerOf(BilliardType type) { return Player(int(type) + int(Player::RED)); }

} // namespace Ostrevan::Brisolas::Pool
