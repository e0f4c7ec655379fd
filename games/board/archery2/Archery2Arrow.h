// An arrow. Its object stands at the tip and looks along the shaft.
#pragma once

#include "games/common/Game.h"
#include "runtime/physics3d/Contact3D.h"

namespace Ostrevan::NPlayers::Archery2 {

class ControllerArchery2;

class Archery2Arrow : public Component, public ContactListener3D {
public:
    Vec2 _rotationSpeedMinMax; // of the spin, in degrees a second
    Ref<Object> _graphics;
    std::vector<Ref<Renderer>> _playerColorRenderers;
    Ref<TrailRenderer> _trailRenderer;
    float _hitAnimationDuration = 0;
    Curve _hitAnimationRotationCurve;
    std::vector<Vec3> _stuckTails; // where the tail points once it sticks, for each arrow of a series

    TweenRef& MovementTween() { return _movementTween; }
    bool Colliding() const { return _colliding; } // it has touched the ground

    void Init(ControllerArchery2& controller);
    void SetColor(Color color);
    void Shoot();
    void FlyTo(Vec3 point, float seconds);
    // Past the target, until it is too small to see.
    void FlyOn(float seconds);
    void Hit();
    void Hide();

    void OnPhysicsStep() override;
    void OnCollisionBegan3D(const Contact3D&) override { TouchGround(); }
    void OnTriggerEntered3D(const Contact3D&) override { TouchGround(); }

private:
    void TouchGround();
    Routine Lean(Vec3 tail);

    TweenRef _movementTween;
    Ref<ControllerArchery2> _controller;
    bool _colliding = false, _rotate = false;
    float _rotationSpeed = 0;
    Vec3 _from, _to;
};

} // namespace Ostrevan::NPlayers::Archery2
