// Flies the computer's ball: it flaps whenever it has fallen beyond its aim, except close to the hoop.
#pragma once

#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

namespace Ostrevan::Brisolas::VedazaRazi {

class AIController : public Component {
public:
    void Init(ControllerVedazaRazi& controller);
    void AddHoop(Hoop* hoop) { _hoops.push_back(hoop); }
    // Takes a new aim, also when it no longer knew that hoop.
    void RemoveHoop(Hoop* hoop);
    // The further it is from the hoop's height, the sooner it may flap again.
    void Jump();

    void OnPhysicsStep() override;

private:
    void Decide();
    bool HasFallenBeyond(float height) const;

    Ref<BallController> _ball;
    Ref<ControllerVedazaRazi> _controller;
    float _jumpDelay = 0;
    std::vector<Ref<Hoop>> _hoops; // those ahead, the nearest first
    float _heightOffset = 0;
};

} // namespace Ostrevan::Brisolas::VedazaRazi
