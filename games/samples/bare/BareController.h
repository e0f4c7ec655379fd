// The smallest whole game: who first has pressed the own button ten times wins.
// docs/making_a_game.md builds it step by step.
#pragma once

#include "frames/LevelController.h"

class Routine;

namespace Ostrevan::Samples {

using namespace Shared::NPlayers;

class BareController : public LevelController {
public:
    // Seconds between two presses of the weakest and of the strongest computer.
    Vec2 computerPace{0.8f, 0.3f};

    void Press(Player player);
    void Initialize() override;

private:
    Routine PlayComputer();
};

} // namespace Ostrevan::Samples
