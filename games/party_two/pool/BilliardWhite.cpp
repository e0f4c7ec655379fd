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

void BilliardWhite::OnCollisionBegan(const Contact& contact) {
    // Cushions have no body.
    if (!contact.otherBody || _firstBilliardHit) return;
    _firstBilliardHit = contact.otherBody->object.Get<Billiard>();
    if (!_firstBilliardHit) return;
    OnFirstBilliardHit.Invoke(_firstBilliardHit);

    const Vec2 way = -contact.velocity; // as it came, before the two bounced off each other
    if (way.Length() > _velocityThreshold && VFXManager::IsCreato())
        VFXManager::Instance()->Esplosione(TipoImpatto::RadialePiccolo, position(), {0, 0, -1},
                                           -way.Normalized(), {0, 0, 0}, _impactSize, 250);
}

} // namespace Ostrevan::Brisolas::Pool
