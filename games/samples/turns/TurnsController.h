// A game in turns: the seat whose turn it is throws a die by pulling its joystick. Who begins is drawn at
// random, and after some rounds the highest sum wins.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Samples {

class TurnsController : public LevelController {
public:
    int rounds = 3;

    void OnStarted() override;
    void OnFrame() override;

private:
    void Begin(Player first);
    void Throw();
    void End();

    Player turn_ = Player::RED;
    int throwsLeft_ = 0;
    bool isWaiting_ = false; // for a joystick to be let go
    float thinking_ = 0;     // seconds that the computer has spent on its throw
};

} // namespace Ostrevan::Samples
