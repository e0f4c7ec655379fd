#include "games/party_two/pool/BilliardWhite.h"

namespace Ostrevan::Brisolas::Pool {

DESCRIBE(BilliardWhite, Billiard) { FIELDS(_inputFeedback, _velocityThreshold, _impactSize); }

void BilliardWhite::AnimateInputFeedback() {
    RastelTween::Cancella(_inputFeedback);
    RastelTween::Scala(_inputFeedback, 0.3f, 1)->SetOnComplete([this] {
        RastelTween::Scala(_inputFeedback, 0.15f, 1)
            ->SetOnComplete({this, &BilliardWhite::AnimateInputFeedback});
    });
}

void BilliardWhite::HideInputFeedback() {
    RastelTween::Cancella(_inputFeedback);
    RastelTween::Scala(_inputFeedback, 0, 0.1f);
}

// A ball that lies against it is hit at once, and no collision begins. Of several, the one most in its way
// counts.
void BilliardWhite::Shoot(Vec2 velocity) {
    body().velocity = way_ = velocity;
    float most = 0;
    for (const Collider* each : physics->InCircle(position().xy(), collider().Bounds().size.x / 2)) {
        const auto billiard = each->object.Get<Billiard>();
        const float push = billiard ? Dot(velocity, (billiard->position() - position()).xy()) : 0;
        if (push <= most) continue;
        most = push;
        hitInStep_ = billiard;
    }
    if (hitInStep_) Run(TellFirstHit());
}

// The balls of one step are told by their age. As each takes some of its speed, it was fastest when it met
// the first.
void BilliardWhite::OnCollisionBegan(const Contact& contact) {
    const auto billiard = contact.Get<Billiard>(); // cushions are none
    if (!billiard || _firstBilliardHit) return;
    if (!hitInStep_)
        Run(TellFirstHit());
    else if (contact.velocity.Length() <= way_.Length())
        return;
    hitInStep_ = billiard;
    way_ = -contact.velocity; // as it came, before the two bounced off each other
}

Routine BilliardWhite::TellFirstHit() {
    co_await NextPhysicsStep(); // the end of this one
    _firstBilliardHit = std::exchange(hitInStep_, nullptr);
    OnFirstBilliardHit.Invoke(_firstBilliardHit);
    if (way_.Length() > _velocityThreshold && VFXManager::IsCreato())
        VFXManager::Instance()->Esplosione(TipoImpatto::RadialePiccolo, position(), {0, 0, -1},
                                           -way_.Normalized(), {0, 0, 0}, _impactSize, 250);
}

} // namespace Ostrevan::Brisolas::Pool
