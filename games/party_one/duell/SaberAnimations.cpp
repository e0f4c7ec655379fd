/*
 * Carries a saber along its way by a progress from 0 to 1, which curves turn into position and
 * rotation. A forward swing announces each pose through OnMoved; a way back moves silently from
 * the pose it had at the start. Both end in Completed, which tells the owner.
 */
#include "games/party_one/duell/SaberAnimations.h"

namespace Ostrevan::Brisolas::Duell {

void SaberAnimation::Start(Object& saberTransform) {
    _saberTransform = saberTransform;
    _startAnimation = true;
}

void SaberAnimation::Completed() {
    // Cleared before the event, so that a listener finds the animation at rest and can start it
    // anew.
    _startAnimation = false;
    _animationStep = 0;
    OnCompleted.Invoke();
}

float SaberAnimation::NextStep() const {
    // Capped at 1, so that a long frame ends on the last pose. At speed 4, a frame of 0.02 adds
    // 0.08.
    return std::min(_animationStep + TheWorld().clock.delta * _saberMovementSpeed, 1.0f);
}

void SaberAnimation::Pose(Vec3 fromPosition, Quat fromRotation, const Object& to) {
    // One curve bends the progress, and the other two are read at its result, not at the progress
    // itself.
    const float accelerationStep = _movementAccelerationCurve.At(_animationStep);
    _saberTransform->SetPosition(fromPosition + (to.Position() - fromPosition) *
                                                    _movementPositionCurve.At(accelerationStep));
    // Unclamped like the position, so a curve value of 1.1 swings a tenth past the goal.
    _saberTransform->SetRotation(
        SlerpUnclamped(fromRotation, to.Rotation(), _movementRotationCurve.At(accelerationStep)));
}

void SaberCutAnimation::UpdateAnimation() {
    if (!_startAnimation || !_saberTransform) return;
    constexpr float longestSubstep = 0.05f;
    // From 0.10 to 0.22 the poses are 0.15, 0.20 and 0.22. While time stands still there is none.
    for (const float end = NextStep(); _animationStep < end;) {
        _animationStep = std::min(_animationStep + longestSubstep, end);
        Pose(_saberInitialPivot->Position(), _saberInitialPivot->Rotation(), *_saberFinalPivot);
        OnMoved.Invoke();
    }
    if (_animationStep >= 1) Completed();
}

void SaberResetAnimation::StartAnimation(Object& saberTransform) {
    // Copied, because the saber itself moves: measured from its live pose, each step would start
    // from the last.
    _saberCurrentPosition = saberTransform.Position();
    _saberCurrentRotation = saberTransform.Rotation();
    Start(saberTransform);
}

void SaberResetAnimation::UpdateAnimation() {
    if (!_startAnimation || !_saberTransform) return;
    _animationStep = NextStep();
    Pose(_saberCurrentPosition, _saberCurrentRotation, *_saberInitialPivot);
    if (_animationStep >= 1) Completed();
}

} // namespace Ostrevan::Brisolas::Duell
