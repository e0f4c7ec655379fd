/*
 * Moves the halves of a struck fruit apart and turns an uncuttable item a little. A cut picks a
 * landing point on one side and starts the animation, which OnFrame then drives until its curve
 * reaches 1. The top half flies there with its shadow behind it, while the bottom half stays.
 */
#include "games/party_one/duell/Items.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(FruitController, Component) {
    FIELDS(_fruitTop, _fruitTopShadow, _fruitBottom, _fruitBottomShadow, _fruitCollider, _fruitType,
           _cutAnimationSpeed, _cutAnimationCurve, _cutLeftPositionMinRange, _cutLeftPositionMaxRange,
           _cutRightPositionMinRange, _cutRightPositionMaxRange, _cutRotationForce, _cutDelayAfterBladeImpact,
           _shownWhileWhole);
}
DESCRIBE(UncuttableController, Component) {}

void FruitController::OnCreated() {
    _initialRotation = {0, 0, float(TheWorld().random.Int(0, 360))};
    _shadowPositionOffset = _fruitTopShadow->LocalPosition();
    // One angle for all parts, so that the halves lie exactly over each other.
    for (const Ref<Object>& part : {_fruitTop, _fruitTopShadow, _fruitBottom, _fruitBottomShadow})
        part->SetEuler(_initialRotation);
    _fruitBottomShadow->SetActive(false);
}

void FruitController::CutByBladeFromLeftDirection() {
    CutTowards(_cutLeftPositionMinRange, _cutLeftPositionMaxRange);
}
void FruitController::CutByBladeFromRightDirection() {
    CutTowards(_cutRightPositionMinRange, _cutRightPositionMaxRange);
}

void FruitController::CutTowards(Vec2 corner, Vec2 oppositeCorner) {
    // Each axis has its own draw, so the whole rectangle can be reached. Corners (1, 2) and (3,
    // -2) with draws of 0.5 and 0.25 give (2, 1).
    _cutPosition.x = Lerp(corner.x, oppositeCorner.x, TheWorld().random.Float(0, 1));
    _cutPosition.y = Lerp(corner.y, oppositeCorner.y, TheWorld().random.Float(0, 1));
    StartCutAnimation();
}

void FruitController::StartCutAnimation() {
    _cutTimer = 0;
    _startedCutAnimation = true;
    // Off at once, not after the delay, because the blade goes on through further poses and would
    // cut the same fruit again.
    _fruitCollider->SetEnabled(false);
    _fruitBottomShadow->SetActive(true);
    for (const Ref<Object>& part : _shownWhileWhole) part->SetActive(false);
}

void FruitController::UpdateCutAnimation() {
    const float delta = TheWorld().clock.delta;
    if (!_startedCutAnimation || delta == 0) return; // it spins by the frame, but not while time stands still
    _cutTimer += delta;
    // With a delay of 0.1 and frames of 0.04, the third frame (0.12) is the first to move the
    // half.
    if (_cutTimer < _cutDelayAfterBladeImpact) return;

    _animationTimer += delta * _cutAnimationSpeed;
    _animationStep = _cutAnimationCurve.At(_animationTimer);
    _fruitTop->SetPosition(_initialPosition + (_cutPosition - _initialPosition) * _animationStep);
    // The spin fades as the half nears its goal: at step 0.25 it still turns by three quarters of
    // the force.
    _fruitTop->SetRotation(_fruitTop->Rotation() * Quat::AroundZ((1 - _animationStep) * _cutRotationForce));
    _fruitTopShadow->SetPosition(_fruitTop->Position() + _shadowPositionOffset);
    _fruitTopShadow->SetRotation(_fruitTop->Rotation());
    // Tested after the pose is set, so the last one is shown too. A curve that stays below 1 would
    // keep this running.
    if (_animationStep < 1) return;
    _startedCutAnimation = false;
    _animationTimer = _cutTimer = 0;
}

// Adds to the present angle, so the turns of several swings add up.
void UncuttableController::HitByBlade() { RastelTween::RuotaZ(object, object.LocalEuler().z + 35, 0.15f); }

} // namespace Ostrevan::Brisolas::Duell
