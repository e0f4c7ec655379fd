// 3D physics on Bullet: settings of the running game, and raycasts. It is shaped like the 2D physics, with
// "3D" behind the names; docs/physics.md tells the differences.
//
//   if (const RayHit3D hit = physics3D->Ray(eye, {0, -1, 0}, 5, LayerMask::Of({"Ground"}))) Land(hit.point);
#pragma once

#include "runtime/physics/Physics.h"

class Collider3D;
class Simulation3D;

struct RayHit3D {
    Collider3D* collider = nullptr;
    Vec3 point, normal;
    float distance = 0;

    explicit operator bool() const { return collider; }
};

class Physics3D {
public:
    Vec3 gravity = {0, -9.81f, 0};
    // Slower hits do not bounce.
    float bounceThreshold = 1;
    void ResetSettings() { *this = {}; }

    // Raycast: the first hit along a direction, on colliders as they are drawn, triggers too. A shape that
    // contains the start is hit there, at distance 0.
    RayHit3D Ray(Vec3 from, Vec3 direction, float length = Physics::UNLIMITED,
                 PhysicsFilter filter = {}) const;
};

inline PerWorld<Physics3D> physics3D;
