// The 3D solver as the components see it: plain data in, plain data out. Bullet stands behind it
// (BulletPlugin.cpp). Everything is in world space and radians, unless it says otherwise.
#pragma once

#include "runtime/math/Rotation.h"

#include <cstdint>
#include <memory>
#include <vector>

class Collider3D;

struct Pose3D {
    Vec3 position;
    Quat rotation;
};

struct Shape3D {
    enum Kind { Sphere, Box, Ground };

    Kind kind = Sphere;
    Vec3 halfSize; // a sphere has its radius in all three
    Pose3D pose;
};

// A collider as a part of a rigid body.
struct Fixture3D {
    Collider3D* collider = nullptr;
    Shape3D shape; // relative to the body's centre of mass
    bool isTrigger = false;
    float bounce = 0, friction = 0;
    std::uint64_t layer = 0, collidesWith = 0; // as bits
};

struct Rigid3D {
    std::vector<Fixture3D> fixtures;
    bool isReshaped = true;

    float mass = 0; // 0: contacts do not move it, and the solver leaves its pose and velocities alone
    Vec3 inertia;   // about its own axes
    Vec3 freeAxes = {1, 1, 1}, freeSpinAxes = {1, 1, 1};
    Pose3D pose; // of the centre of mass
    Vec3 velocity, spin;
    Vec3 force, torque;

    void* inSolver = nullptr;
};

struct ContactPoint3D {
    Collider3D *a, *b;
    Vec3 point, normal; // towards a
    Vec3 velocity;      // of b as seen from a, before any bounce
    float distance;     // below 0 where they overlap
};

class Solver3D {
public:
    static std::unique_ptr<Solver3D> Load();
    virtual ~Solver3D() = default;

    // A body joins with its first step and must be removed before it goes. Appends the contact points.
    virtual void Step(const std::vector<Rigid3D*>& bodies, float seconds, float bounceThreshold,
                      std::vector<ContactPoint3D>& points) = 0;
    virtual void Remove(Rigid3D& body) = 0;
};
