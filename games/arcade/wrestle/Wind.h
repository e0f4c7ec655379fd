// What the round's wind pushes, and the sign that shows it.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Wrestle {

class ReceiveWindForce : public Component {
public:
    bool useRigidbody2D = false; // all bodies on and below the object
    bool useParticleSystem = false;
    float windMultiplier = 1;

    void HandleWindForceOnRigidbodies2D();

    void OnStarted() override;
    void OnPhysicsStep() override { HandleWindForceOnRigidbodies2D(); }

private:
    std::vector<Ref<Body>> myRigidbodies2D;
    float windForce = 0; // to the right
};

class WrestleWindUIController : public Component {
public:
    static inline PerWorld<Ref<WrestleWindUIController>> instance;

    std::vector<Ref<Object>> leftWindForceObjects, rightWindForceObjects; // weakest first
    Ref<Object> noWindTextObject, windTextObject;
    Ref<Object> placeBetweenPlayers; // where it goes when the view lies on its side

    void SetWindUI(int windDirection, float windForce);
    void ResetWindUI();

    void OnCreated() override { instance = this; }
    void OnStarted() override;
};

} // namespace Ostrevan::Brisolas::Wrestle
