// The least that a game can stand on: no scores, no countdown, only whether it has begun.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Brisolas::Game {

class GameController : public Component {
public:
    bool canTap = false, initialized = false;

    void Initialize();
};

} // namespace Ostrevan::Brisolas::Game
