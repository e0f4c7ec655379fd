/*
 * Flies an arrow with tweens and spins it in physics steps until it hits. The object itself
 * travels while _graphics spins and leans, so neither motion disturbs the other. TouchGround ends
 * the flight, lets Hit stop the spin and reports to the controller, so Init must have been called
 * before.
 */
#include "games/board/archery2/Archery2Arrow.h"

#include "games/board/archery2/ControllerArchery2.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(Archery2Arrow, Component) {
    FIELDS(_graphics, _trailRenderer, _rotationSpeedMinMax, _hitAnimationDuration, _hitAnimationRotationCurve,
           _stuckTails);
    NOT_EMPTY(_playerColorRenderers);
}

void Archery2Arrow::Init(ControllerArchery2& controller) { _controller = controller; }

void Archery2Arrow::SetColor(Color color) {
    for (const Ref<Renderer>& renderer : _playerColorRenderers) ElementoGrafico(*renderer).SetColore(color);
}

// Starts the spin and the trail only; the travel comes from FlyTo.
void Archery2Arrow::Shoot() {
    _rotationSpeed = RastelFramework::Random(_rotationSpeedMinMax);
    _rotate = true;
    _trailRenderer->emitting = true;
}

void Archery2Arrow::FlyTo(Vec3 point, float seconds) {
    _from = object.Position();
    _to = point;
    object.SetRotation(Quat::Looking(_to - _from));
    // Undoes the shrinking that FlyOn may have left behind.
    object.SetLocalScale(1);
    _movementTween = RastelTween::Valore(object, 0.0f, 1.0f, seconds)->SetOnUpdate([this](float t) {
        object.SetPosition(Lerp(_from, _to, Clamp01(t)));
    });
}

void Archery2Arrow::FlyOn(float seconds) {
    // Both flights read the same _from and _to, so the old one must stop before these change.
    RastelTween::Cancella(_movementTween);
    _from = object.Position();
    _to = object.Forward() * 100;
    _movementTween = RastelTween::Valore(object, 0.0f, 1.0f, seconds)->SetOnUpdate([this](float t) {
        object.SetPosition(Lerp(_from, _to, Clamp01(t)));
        // Shrinks as it goes: at a quarter of the way the scale is 0.75, at the end 0.
        object.SetLocalScale(1 - Clamp01(t));
    });
}

void Archery2Arrow::OnPhysicsStep() {
    if (!_rotate) return;
    const Quat spin = Quat::AroundZ(TheWorld().clock.physicsStep * _rotationSpeed);
    // Normalizing at each step keeps rounding errors from adding up in the rotation.
    _graphics->SetLocalRotation((_graphics->LocalRotation() * spin).Normalized());
}

void Archery2Arrow::Hit() {
    // The spin must stop first, as both it and Lean set the rotation of _graphics.
    _rotate = false;
    RastelTween::RuotaY(object, 0, _hitAnimationDuration)->SetCurvaAnimazione(_hitAnimationRotationCurve);
    if (_stuckTails.empty()) return;
    // The shots take turns with the tails: with three tails, shot 4 uses index 1.
    Run(Lean(_stuckTails.at(std::size_t(_controller->CurrentShotInRound()) % _stuckTails.size())));
}

// Along its line of flight it would be seen end-on.
Routine Archery2Arrow::Lean(Vec3 tail) {
    // The point looks away from the tail's direction, and the rotation reached in flight is kept
    // beneath the lean.
    const Quat flying = _graphics->LocalRotation(), stuck = Quat::Looking(-tail) * flying;
    // The lambda may hold references, because these locals live in the routine's frame while it
    // waits.
    co_await OverTime(0.1f, [&](float part) { _graphics->SetLocalRotation(Nlerp(flying, stuck, part)); });
}

void Archery2Arrow::TouchGround() {
    if (_movementTween) {
        // The ground can come before the tween's end, so its completion is run by hand and the
        // tween is then cancelled.
        _movementTween->eventoOnComplete();
        _movementTween->Cancella(true);
    }
    // Only the first touch plays the hit; the controller hears of every one.
    if (!std::exchange(_colliding, true)) Hit();
    _controller->ArrowCollidedWithGround(*this);
}

void Archery2Arrow::Hide() {
    // Destroying waits for the transition's callback, so the arrow can fade from view first.
    TransizioneExtensionMethod::Scompari(_graphics, [this] { object.Destroy(); });
}

} // namespace Ostrevan::NPlayers::Archery2
