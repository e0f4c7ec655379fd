// A 3D rigid body: its object falls, bounces and is pushed around, with all 3D colliders on it and below it.
// It works like a Body; every field can be changed at any time.
//
//   Body3D: {mass: 2, drag: 0.5, freezeRotation: true}
#pragma once

#include "runtime/object/Pose.h"
#include "runtime/physics/Body.h"
#include "runtime/physics3d/Solver3D.h"

class Body3D final : public Component, public InterpolatedPose {
public:
    BodyKind kind = BodyKind::Dynamic;
    Vec3 velocity;
    Vec3 angularVelocity; // about the world's axes, in degrees a second
    float mass = 1;
    // The share of the speed that is lost in a second, as long as it is small.
    float drag = 0, angularDrag = 0.05f;
    float gravityScale = 1;
    bool freezeX = false, freezeY = false, freezeZ = false, freezeRotation = false;
    // Interpolated between the last two steps, so that it moves evenly at any refresh rate.
    bool smooth = true;

    // At once, by impulse = mass * change of velocity. A spin acts with the next physics step.
    void Kick(Vec3 impulse);
    void KickAt(Vec3 impulse, Vec3 worldPoint);
    void Spin(Vec3 angularImpulse) { spin_ += angularImpulse; }
    // During the next physics step, by force = mass * acceleration; call it in each step to go on.
    void Push(Vec3 force) { force_ += force; }
    void PushAt(Vec3 force, Vec3 worldPoint);
    void Twist(Vec3 torque) { torque_ += torque; }
    // Velocity and spin to zero.
    void Stop() { velocity = angularVelocity = {}; }

    // Where it really is: between physics steps the object shows an interpolated pose.
    Vec3 Position();
    Quat Rotation();

    // The nearest one on the object or above it, switched on or not.
    static Body3D* Above(const Object& object);

    void ShowTruePose(bool goOn) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Simulation3D;

    void TakePose();
    void Show(const Pose3D& pose);
    void ShowBetween(float t);
    void TakeMass(std::vector<Fixture3D>& fixtures);
    void BeforeStep(float seconds, Vec3 gravity);
    void AfterStep(float seconds);
    Vec3 CenterOfMass();

    Rigid3D rigid_;
    std::vector<Fixture3D> gathered_; // in this step, relative to the object
    Vec3 center_;                     // of mass, relative to the object
    int depth_ = 0;                   // those above it are shown first

    Pose3D pose_, before_; // after the last two steps
    Pose3D shown_;         // what physics left on the object; whatever differs from it, code has changed
    bool isPlaced_ = false;
    bool isMoving_ = false; // by itself, and not only with its object

    Vec3 force_, torque_, spin_;
};
