// The ways of a saber: forward from one pivot to another, and back from wherever it is.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Duell {

class SaberAnimation {
public:
    Ref<Object> _saberInitialPivot;
    float _saberMovementSpeed = 0; // progress a second
    Curve _movementAccelerationCurve, _movementPositionCurve, _movementRotationCurve;
    Event<> OnCompleted;

    bool IsRunning() const { return _startAnimation; }
    void Completed();

protected:
    void Start(Object& saberTransform);
    float NextStep() const;
    void Pose(Vec3 fromPosition, Quat fromRotation, const Object& to);

    Ref<Object> _saberTransform;
    float _animationStep = 0;
    bool _startAnimation = false;
};

class SaberCutAnimation : public SaberAnimation {
public:
    Ref<Object> _saberFinalPivot;
    // For each pose on the way. A long frame passes through several, so that the blade skips nothing.
    Event<> OnMoved;

    void StartAnimation(Object& saberTransform) { Start(saberTransform); }
    void UpdateAnimation();
};
RECORD_FIELDS(SaberCutAnimation, _saberInitialPivot, _saberFinalPivot, _saberMovementSpeed,
              _movementAccelerationCurve, _movementPositionCurve, _movementRotationCurve)

class SaberResetAnimation : public SaberAnimation {
public:
    void StartAnimation(Object& saberTransform);
    void UpdateAnimation();

private:
    Vec3 _saberCurrentPosition;
    Quat _saberCurrentRotation;
};
RECORD_FIELDS(SaberResetAnimation, _saberInitialPivot, _saberMovementSpeed, _movementAccelerationCurve,
              _movementPositionCurve, _movementRotationCurve)

} // namespace Ostrevan::Brisolas::Duell
