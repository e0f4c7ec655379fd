// Ties the body that its object moves with to another one, or to the world.
//
//   HingeJoint: {other: Body, anchor: [0, 0.5], limited: true, lower: -30, upper: 60}
//
// The pose in which the two stand when the joint is first switched on is its zero. Anchors follow
// their objects' scale. On a mirrored object, limits, motor, direction and Value are mirrored with it.
#pragma once

#include "runtime/physics/Body.h"

class Joint : public Component {
public:
    Ref<Body> other;
    Vec2 anchor; // on this object
    bool bodiesCollide = false;
    // How far it gives way, in degrees or world units.
    bool limited = false;
    float lower = 0, upper = 0;
    // Pulls back to zero, swinging so many times a second; 0 is no spring. A damping of 1 stops it without
    // swinging.
    float spring = 0, springDamping = 0.2f;
    // Drives at a speed with at most this torque or force.
    float motorSpeed = 0, motorStrength = 0;

    // How far it is from its zero, in degrees or world units.
    virtual float Value() const = 0;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    friend struct Simulation;

    // The two bodies and where the joint sits, on each in its own plane.
    struct Ends {
        b2Body &from, &to;
        Vec2 fromAnchor, toAnchor;
    };
    virtual b2Joint* Make(const Ends& ends) = 0;
    virtual b2Joint* MakeSpring(const Ends& ends) = 0;
    // Hands the fields above to the solver.
    virtual void Adjust() = 0;

    void Sync(Simulation& simulation);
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

// Lets the two turn about the anchor.
class HingeJoint : public Joint {
public:
    float Value() const override;

protected:
    b2Joint* Make(const Ends& ends) override;
    b2Joint* MakeSpring(const Ends& ends) override;
    void Adjust() override;
};

// Lets this one slide along a line, without turning.
class SliderJoint : public Joint {
public:
    float direction = 0; // of the line, as this object stands

    float Value() const override;

protected:
    b2Joint* Make(const Ends& ends) override;
    b2Joint* MakeSpring(const Ends& ends) override;
    void Adjust() override;

private:
    Vec2 axis_; // in the other body's plane
};
