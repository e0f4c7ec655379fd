// A 2D rigid body: its object falls, bounces and is pushed around, with all colliders on it and below
// it. Every field can be changed at any time. Lengths are world units, angles degrees, times seconds.
//
//   Body: {mass: 2, drag: 0.5, gravityScale: 0}
//
// Switched off, the body and its colliders take no part in anything.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/object/Component.h"
#include "runtime/object/Pose.h"

class b2Body;
class b2Joint;
struct Simulation;

// A dynamic body is moved by forces and contacts, a kinematic one by its velocity and by code only, pushing
// dynamic ones out of its way; a static one stands still until code moves its object.
enum class BodyKind { Dynamic, Kinematic, Static };
ENUM_NAMES(BodyKind, Dynamic, Kinematic, Static)

class Body final : public Component, public InterpolatedPose {
public:
    BodyKind kind = BodyKind::Dynamic;
    Vec2 velocity;
    float angularVelocity = 0;
    float mass = 1;
    // The share of the speed that is lost in a second, as long as it is small.
    float drag = 0, angularDrag = 0.05f;
    float gravityScale = 1;
    bool freezeX = false, freezeY = false, freezeRotation = false;
    // Continuous collision detection: never tunnels through other dynamic bodies or skips a trigger, however
    // fast; nothing passes through what stands still.
    bool continuous = false;
    // Interpolated between the last two steps, so that it moves evenly at any refresh rate.
    bool smooth = true;

    // At once, by impulse = mass * change of velocity. A spin acts with the next physics step.
    void Kick(Vec2 impulse);
    void KickAt(Vec2 impulse, Vec2 worldPoint);
    void Spin(float angularImpulse);
    // During the next physics step, by force = mass * acceleration; call it in each step to go on.
    void Push(Vec2 force);
    void PushAt(Vec2 force, Vec2 worldPoint);
    void Twist(float torque);
    // Reaches a place or an angle with the next physics step, colliding with what is in the way. Its velocity
    // is afterwards what it was before.
    void MoveTo(Vec2 position);
    void TurnTo(float degrees);
    // Velocity and spin to zero.
    void Stop();

    // Where it really is: between physics steps the object shows an interpolated pose. The angle goes on
    // beyond 360.
    Vec2 Position();
    float Angle();

    // The nearest one on the object or above it, switched on or not.
    static Maybe<Body> Above(const Object& object);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    friend class Collider;
    friend class HingeJoint;
    friend struct Simulation;
    friend class ContactTracker;

    // The part of a pose that physics writes, as it stands in the object.
    struct Placement {
        Vec3 position;
        Quat rotation;
    };

    void Sync();
    void BeforeStep(float seconds);
    void AfterStep(float seconds);
    void ShowBetween(float t);
    void ShowTruth();
    void ShowTruePose(bool goOn) override;

    void TakePose();
    void TakeMass();
    void HoldFrozen();
    void StopFrozen();
    void RememberParent();
    void Write(Vec2 position, Quat turn);
    Vec2 Center();
    // How far the solver has moved it in the last step.
    Vec2 LastWay() const { return moving_ ? position_ - positionBefore_ : Vec2(); }
    // A place, as the object is drawn, in the plane of the body.
    Vec2 PointToOwn(Vec2 worldPoint) const;
    static Vec2 DirectionOf(const Object& object);
    unsigned Stamp() const { return object.PoseVersion() - ownWrites_; }

    b2Body* solver_ = nullptr;
    b2Joint* rail_ = nullptr; // holds a frozen axis
    std::uint32_t id_ = 0;    // in the order in which bodies came into the world
    int depth_ = 0;           // those above it are written first

    // The last two poses; angles in radians, and as the turn that gives the object's rotation with tilt_.
    Vec2 position_, positionBefore_;
    float angle_ = 0;
    Quat turn_, turnBefore_, tilt_;
    float z_ = 0;
    bool isPlaced_ = false;
    bool moving_ = false; // the last step has changed the pose
    bool wasAwake_ = false;
    bool hasMoved_ = false; // by code or the solver, since contacts were last looked for

    // To see what code does to the object: the true pose and the one shown, and the versions they had.
    Placement true_, shown_;
    bool isShifted_ = false;
    const Object* parent_ = nullptr;
    unsigned parentVersion_ = 0;
    unsigned ownWrites_ = 0, stamp_ = 0;

    float solverSpin_ = 0; // angularVelocity as the solver has it
    float solverMass_ = 0;
    bool massIsStale_ = true;
    float gyration_ = 0.5f; // inertia of the last shapes by mass
    int frozen_ = 0;
    float restingTime_ = 0;

    Vec2 force_;
    float torque_ = 0, spin_ = 0;
    bool moves_ = false, turns_ = false;
    Vec2 moveTarget_;
    float turnTarget_ = 0;
};
