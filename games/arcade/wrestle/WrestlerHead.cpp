/*
 * Turns the first harmful touch into a lost round. Collisions and particles both end in
 * OnTouchedBy, which filters and notes them, and HandleCollision then plays the effects and
 * announces the seat through OnHeadHit. After the round's end, touches have no effect.
 */
#include "games/arcade/wrestle/WrestlerHead.h"

#include "games/arcade/wrestle/WrestleController.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleIgnoreHeadHit, Component) {}

DESCRIBE(WrestlerHead, Subscriber) {
    FIELDS(headParticle);
    MAY_BE_NONE(holdingArmHingeJoint2D);
    type.Needs<Body>();
}

void WrestlerHead::OnEnabled() {
    Subscribe(*WrestleController::OnRoundEnd, [this] { isRoundEnded = true; });
}

void WrestlerHead::OnTouchedBy(const Object& thing) {
    if (thing.Get<WrestleIgnoreHeadHit>()) return;
    // Noted before the check for a dead head, so further touches are recorded until the round
    // ends.
    if (!isRoundEnded) journal->Note("head_hit", {{"player", NameOf(myPlayer)}, {"by", thing.name}});
    HandleCollision();
}

void WrestlerHead::HandleCollision() {
    if (isRoundEnded || isDead) return;
    // Set before the effects and the event, so another touch in the meantime cannot announce a
    // second loss.
    isDead = true;
    const WrestleSettings& settings = Settings();
    headParticle->Play();
    settings.headBumpSound.Play(object.Get<Body>()->velocity.Length());
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, object.Position(),
                                                settings.hitEffectColor, settings.hitEffectSizeMultiplier,
                                                100);
    OnHeadHit->Invoke(myPlayer);
    ReleaseArmHold();
}

void WrestlerHead::ReleaseArmHold() {
    if (holdingArmHingeJoint2D) holdingArmHingeJoint2D->SetEnabled(false);
}

} // namespace Ostrevan::Brisolas::Wrestle
