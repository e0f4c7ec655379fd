/*
 * Moves a wall's spears by tweening only the handle: on each physics step a Spear turns its lag
 * behind the handle into a velocity along its own up axis. Attack schedules Retreat itself, and
 * Retreat turns the warning off and hands the callback to its tween. A collision with something
 * tagged SPIKE_TAG sets off the obstacle's effect and the camera effects.
 */
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

DESCRIBE(SpikesController, Component) {
    FIELDS(warningObject, spikesHandle, defalutSpikePos, targetSpikePos, gameController);
}

void SpikesController::StartWarning(float duration, bool stayOn) {
    warningObject->SetActive(true);
    if (!stayOn) RastelTween::DelayedCall(object, [this] { warningObject->SetActive(false); }, duration);
}

void SpikesController::Attack(float moveTime, float resetAfter, float resetTime, Callback<void()> callback) {
    isRetreating = false;
    AudioManagerExtensionMethod::Play(gameController->spikesAttackSoundEffect, {.channel = 3});
    RastelTween::Muovi(spikesHandle, targetSpikePos->Position(), moveTime);
    // With a moveTime of 0.5 and a resetAfter of 2, the way back starts 2.5 seconds after this
    // call.
    RastelTween::DelayedCall(
        object, [this, resetTime, callback] { Retreat(resetTime, callback); }, moveTime + resetAfter);
}

void SpikesController::Retreat(float resetTime, Callback<void()> callback) {
    warningObject->SetActive(false);
    isRetreating = true;
    AudioManagerExtensionMethod::Play(gameController->spikesRetreatingSoundEffect, {.channel = 3});
    RastelTween::Muovi(spikesHandle, defalutSpikePos->Position(), resetTime)
        ->SetOnComplete(std::move(callback));
}

DESCRIBE(Spear, Component) {
    FIELDS(stiffness, topSpeed);
    type.Needs<Body>();
}

void Spear::OnCreated() {
    body_ = object.Get<Body>();
    handle_ = object.Parent()->Get<SpikesController>()->spikesHandle;
    // Taken once, in the handle's own space; every later lag is measured against it.
    place_ = handle_->PointToLocal(object.Position());
}

void Spear::OnPhysicsStep() {
    const Vec2 ahead = object.Up().xy();
    const float lag = Dot(handle_->PointToWorld(place_).xy() - body_->Position(), ahead);
    const bool isThere = std::abs(lag) < 0.002f; // lets the body sleep
    // With the default values a lag of 0.5 gives a speed of 12.5, and above 0.96 topSpeed caps it.
    // A negative lag pulls the spear back in.
    body_->velocity = isThere ? Vec2() : ahead * std::clamp(lag * stiffness, -topSpeed, topSpeed);
}

DESCRIBE(ObstacleSpikeAttack, Component) { FIELDS(hitObstacleEffect, gameController); }

void ObstacleSpikeAttack::OnCollisionBegan(const Contact& contact) {
    if (contact.other.object.tag != SPIKE_TAG) return;
    if (Object* effect = hitObstacleEffect->Istanzia(contact.point))
        RastelTween::DelayedCall(*effect, [effect] { effect->SetActive(false); }, 1);
    gameController->PlayCameraEffects();
}

} // namespace Ostrevan::Brisolas::SpikeAttacks
