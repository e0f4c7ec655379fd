// The computer presses BLUE's button to a random rhythm. All it sees is whether something is near its head;
// then it may keep the button down, and the harder it is the more often it does.
#pragma once

#include "games/arcade/wrestle/WrestlerEntity.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleBot : public WrestlerEntity {
public:
    static inline PerWorld<bool> buttonPressed;

    LayerMask collisionMask; // what is dangerous

    float chanceToStretchLegInDanger = 0;
    bool isHeadInDanger = false;

    static float SetStretchChance(Difficulty difficulty);
    Routine BotRoutine();

    void OnPlayersRelease() override;
    void OnRoundEnd() override;

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnDestroyed() override { buttonPressed = false; }

private:
    void Press();
    void Release();
};

} // namespace Ostrevan::Brisolas::Wrestle
