/*
 * Takes a pick-up through growing, ready, shrinking and gone. While it grows or shrinks
 * isAnimating_ is set and Preso does nothing, so it cannot be taken too early or twice.
 */
#include "games/party_two/fireworks/FireworkPowerUp.h"

namespace Ostrevan::Brisolas::Fireworks {

DESCRIBE(FireworkPowerUp, Component) {
    FIELDS(myCollider, suonoComparsa, suonoPreso);
    OPERATIONS(Attiva, Preso, Disattiva);
}

void FireworkPowerUp::Attiva() {
    isAnimating_ = true;
    object.SetActive(true);
    object.SetLocalScale(0);
    Burst(TipoImpatto::Radiale, suonoComparsa);
    RastelTween::Scala(object, 1, 0.3f)
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
        ->SetOnComplete([this] {
            myCollider->SetEnabled(true);
            isAttivo = true;
            isAnimating_ = false;
        });
}

void FireworkPowerUp::Preso() {
    if (!isAnimating_) Run(Vanish());
}

Routine FireworkPowerUp::Vanish() {
    isAnimating_ = true;
    Burst(TipoImpatto::RadialePiccolo, suonoPreso);
    // Off at once, so that nothing touches it while it shrinks.
    myCollider->SetEnabled(false);
    RastelTween::Scala(object, 0, 0.15f)->SetCurvaAnimazione(CurvaAnimazione::BackIn());
    // As long as the shrinking takes, since Disattiva cancels the object's tweens.
    co_await RealSeconds(0.15f);
    Disattiva();
}

void FireworkPowerUp::Disattiva() {
    // Otherwise the end of the growth would set isAttivo and the collider again on an object that
    // is switched off.
    RastelTween::Cancella(object); // it may still grow
    isAttivo = isAnimating_ = false;
    object.SetActive(false);
}

void FireworkPowerUp::Burst(TipoImpatto kind, const SoundRef& sound) {
    VFXManager::Instance()->EsplosioneFrontView(kind, object.Position(), Color(), 1, 100);
    AudioManagerExtensionMethod::Play(sound);
}

} // namespace Ostrevan::Brisolas::Fireworks
