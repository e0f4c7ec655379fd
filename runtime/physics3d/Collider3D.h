// 3D collision shapes. A collider moves with the nearest Body3D on its object or above it; without one it
// stands still and goes where its object goes. Its size follows the object's scale. Every field can be
// changed at any time. 2D and 3D colliders never meet.
//
//   SphereCollider: {radius: 0.5, bounce: 0.8}
//   BoxCollider3D: {size: [2, 1, 2], isTrigger: true}
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Layers.h"
#include "runtime/physics3d/Solver3D.h"

class Body3D;

class Collider3D : public Component {
public:
    // Reports what overlaps it and lets it pass.
    bool isTrigger = false;
    Vec3 offset;
    // The livelier of two surfaces decides the bounce. Their friction is multiplied and the root taken.
    float bounce = 0, friction = 0.4f;
    // Two colliders meet if each one's layers hold the other's layer.
    LayerMask collidesWith = LayerMask::All();

    // These look at the object as it is drawn, and work on templates and inactive objects too.
    Shape3D WorldShape() const;
    bool Contains(Vec3 worldPoint) const;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // Its kind and size under a scale.
    virtual Shape3D Scaled(Vec3 scale) const = 0;

private:
    friend class Simulation3D;

    std::uint32_t id_ = 0;   // in the order in which colliders were switched on; 0 while it is off
    Body3D* body_ = nullptr; // as of the last step
    Rigid3D rigid_;          // for one without a body
};

// Stays round: it grows by the largest scale.
class SphereCollider : public Collider3D {
public:
    float radius = 0.5f;

protected:
    Shape3D Scaled(Vec3 scale) const override;
};

class BoxCollider3D : public Collider3D {
public:
    Vec3 size = {1, 1, 1};

protected:
    Shape3D Scaled(Vec3 scale) const override { return {Shape3D::Box, size * scale / 2}; }
};

// All that lies below its object, without end, so that nothing falls through or off it. Turned, it is a wall.
class GroundCollider : public Collider3D {
protected:
    Shape3D Scaled(Vec3) const override { return {Shape3D::Ground}; }
};
