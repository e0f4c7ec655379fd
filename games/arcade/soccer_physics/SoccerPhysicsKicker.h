// A person's kicker: a press makes it jump, and the leg stays up while the button is held.
#pragma once

#include "games/arcade/soccer_physics/SoccerPhysicsEntity.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

class SoccerPhysicsKicker : public SoccerPhysicsEntity {
public:
    float kickVelocity = 0; // of the leg, in degrees a second
    bool isPressingButton = false;

    void PressButton();
    void ReleaseButton() { isPressingButton = false; }
    // Hands it to another seat.
    void ChangePosition(Player newPlayer);
    void SubscribeToButtonEvent();
    void UnsubscribeToButtonEvent();

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    void Jump();
};

} // namespace Ostrevan::Brisolas::SoccerPhysics
