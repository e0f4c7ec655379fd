// The cue ball. It knows what it hit first in a shot.
#pragma once

#include "games/party_two/pool/Billiard.h"

namespace Ostrevan::Brisolas::Pool {

class BilliardWhite : public Billiard {
public:
    Ref<Object> _inputFeedback;      // pulses around the ball while a shot is awaited
    float _velocityThreshold = 5;    // a faster first contact is seen as a burst
    float _impactSize = 0.4f;        // of that burst
    Ref<Billiard> _firstBilliardHit; // none until something was hit in this shot
    Event<Ref<Billiard>> OnFirstBilliardHit;

    void AnimateInputFeedback();
    void HideInputFeedback();
    void ResetFirstHit() { _firstBilliardHit = nullptr; }
    void Shoot(Vec2 velocity);

    void OnCollisionBegan(const Contact& contact) override;

private:
    Routine TellFirstHit();

    // Within the running physics step.
    Ref<Billiard> hitInStep_;
    Vec2 way_;
};

} // namespace Ostrevan::Brisolas::Pool
