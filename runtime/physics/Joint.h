// Ties the body that its object moves with to another one, or to the world: the two turn about the anchor.
//
//   HingeJoint: {other: Body, anchor: [0, 0.5], limited: true, lower: -30, upper: 60}
//
// The pose in which the two stand when the joint is first switched on is its zero. Anchors follow
// their objects' scale. On a mirrored object, limits, motor and Value are mirrored with it.
#pragma once

#include "runtime/physics/Body.h"

class HingeJoint : public Component {
public:
    Ref<Body> other;
    Vec2 anchor; // on this object
    bool bodiesCollide = false;
    // How far it gives way, in degrees.
    bool limited = false;
    float lower = 0, upper = 0;
    // Pulls back to zero, swinging so many times a second; 0 is no spring. A damping of 1 stops it without
    // swinging.
    float spring = 0, springDamping = 0.2f;
    // Drives at a speed with at most this torque.
    float motorSpeed = 0, motorStrength = 0;

    // How far it is from its zero, in degrees.
    float Value() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend struct Simulation;

    void Sync(Simulation& simulation);
    // Hands the fields above to the solver.
    void BeforeStep();
    void Drop(Simulation& simulation);

    // How the other body has been scaled since the zero pose.
    Vec2 OtherGrowth() const;

    b2Joint *solver_ = nullptr, *solverSpring_ = nullptr;
    // As the solver's joint was made.
    Vec2 fromAnchor_, toAnchor_;
    float mirror_ = 1; // -1 on a mirrored object

    // The zero pose, taken once: the anchor on the other body, that one's scale, and the angle between the
    // two.
    bool hasZero_ = false;
    Ref<Body> zeroWith_;
    Vec2 zeroAnchor_, zeroScale_;
    float zeroAngle_ = 0;
};
