// What the host of games needs of the menus.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

class Menus {
public:
    virtual ~Menus() = default;
    virtual Routine ReturnFromGameCo(bool triggerRateApp) = 0;
    virtual void UpdatePlayerScore(const std::vector<Shared::NPlayers::Player>& winners) = 0;
};

inline PerWorld<Menus*> menus;

} // namespace Ostrevan::Brisolas::Game
