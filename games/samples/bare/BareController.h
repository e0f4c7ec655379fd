// Who first has pressed the own button ten times wins.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Bare {

class BareController : public LevelController {
public:
    // Seconds between two presses of the weakest and of the strongest computer.
    Vec2 computerPace{0.8f, 0.3f};
    SoundRef pointSound;

    void Press(Player player);
    void Initialize() override;

private:
    Routine PlayComputer();
};

} // namespace Ostrevan::Brisolas::Bare
