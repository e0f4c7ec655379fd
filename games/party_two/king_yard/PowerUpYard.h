// Marks a trigger in the garden with what it does to whoever runs into it.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::KingYard {

enum class TipoPowerUp { Mud, EnergyDrink, Crown, LawnMower };
ENUM_NAMES(TipoPowerUp, Mud, EnergyDrink, Crown, LawnMower)

class PowerUpYard : public Component {
public:
    TipoPowerUp tipoPowerUp = TipoPowerUp::Mud;
};

} // namespace Ostrevan::Brisolas::KingYard
