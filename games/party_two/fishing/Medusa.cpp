/*
 * Moves the jellyfish across the strait in separate tweens. Spawna prepares a crossing and must
 * come before its thrusts, which use the power and rotation chosen there. Each late frame switches
 * the object off once it is past its exit, and redraws the tentacles.
 */
#include "games/party_two/fishing/Medusa.h"

namespace Ostrevan::Brisolas::Fishing {

DESCRIBE(Medusa, Component) {
    FIELDS(bubbles, rightLimit, leftTentacleOutline, leftTentacleFill, rightTentacleOutline,
           rightTentacleFill, jellyfishSound, thrustAnimationCurve, minThrustPower, maxThrustPower,
           thrustDuration, leftTentacleCurve, rightTentacleCurve);
    OPERATIONS(MuoviAvanti);
}

void Medusa::Spawna(Vec3 posizione, Vec3 direzione, Vec3 coordinataDiMorte) {
    direction = HeadingOf(direzione);
    object.SetPosition(posizione);
    object.SetRotation(Quat::UpAlong(direzione.xy()));
    deathCoordinate = coordinataDiMorte;
    // A thrust left from the last crossing would drag the object away from its new place. The flag
    // is cleared below as well, or MuoviAvanti could go on refusing.
    RastelTween::Cancella(movementTween);
    thrustPower = TheWorld().random.Float(minThrustPower, maxThrustPower);
    isAdvancing = false;
    DisegnaTentacoli();
    object.SetActive(true);
}

void Medusa::OnLateFrame() {
    if (HasPassed(object, direction, deathCoordinate)) object.SetActive(false);
    DisegnaTentacoli();
}

void Medusa::MuoviAvanti() {
    if (isAdvancing || GameView::instance->finished()) return;
    bubbles->Play();
    const float volume =
        RastelFramework::Remappa(std::abs(object.Position().x), 0, 2 * rightLimit->Position().x, 1, 0);
    AudioManagerExtensionMethod::Play(jellyfishSound, {.randomPitch = 0.14f, .volume = volume});
    isAdvancing = true;
    movementTween = RastelTween::Muovi(object, object.Position() + object.Up() * thrustPower, thrustDuration)
                        ->SetCurvaAnimazione(thrustAnimationCurve)
                        ->SetOnComplete([this] { isAdvancing = false; });
}

void Medusa::DisegnaTentacoli() {
    constexpr int POINTS = 10;
    leftTentacleCurve.Disegna(*leftTentacleFill, POINTS);
    leftTentacleCurve.Disegna(*leftTentacleOutline, POINTS);
    rightTentacleCurve.Disegna(*rightTentacleFill, POINTS);
    rightTentacleCurve.Disegna(*rightTentacleOutline, POINTS);
}

} // namespace Ostrevan::Brisolas::Fishing
