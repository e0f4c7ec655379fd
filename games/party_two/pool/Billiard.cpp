/*
 * Keeps a ball's body and collider at hand and looks after its shadow and highlight. OnStarted
 * records the scale of both, so that EnableEffects can bring them back to full size after
 * DisableEffects has shrunk them to nothing.
 */
#include "games/party_two/pool/Billiard.h"

namespace Ostrevan::Brisolas::Pool {

DESCRIBE(Billiard, Component) {
    FIELDS(type);
    MAY_BE_NONE(shadow, highlight);
}

void Billiard::OnCreated() {
    body_ = object.Get<Body>();
    collider_ = object.Get<Collider>();
}

void Billiard::OnStarted() {
    if (shadow) shadowScale = shadow->LocalScale();
    if (highlight) highlightScale = highlight->LocalScale();
}

void Billiard::OnLateFrame() {
    // The lamp stays where it is, however the ball or the table turns.
    for (const Ref<Object>& effect : {shadow, highlight})
        if (effect) effect->SetRotation({});
}

void Billiard::EnableEffects() {
    const auto enable = [](const Ref<Object>& effect, Vec3 scale) {
        if (!effect) return;
        // A shrinking that is still under way would otherwise pull the restored scale down to 0
        // again.
        RastelTween::Cancella(effect);
        effect->SetLocalScale(scale);
        effect->SetActive(true);
    };
    enable(shadow, shadowScale);
    enable(highlight, highlightScale);
}

void Billiard::DisableEffects() {
    for (const Ref<Object>& effect : {shadow, highlight})
        if (effect) RastelTween::Scala(effect, 0, 0.35f);
}

} // namespace Ostrevan::Brisolas::Pool
