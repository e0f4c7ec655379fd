/*
 * Turns a collider's offset, size and scale into a shape in world space, and tests points against
 * that shape. Switching a collider on or off enters it in the simulation or takes it out.
 */
#include "runtime/physics3d/Collider3D.h"

#include "runtime/math/Bounds.h"
#include "runtime/object/Describe.h"
#include "runtime/physics3d/Simulation3D.h"

DESCRIBE(Collider3D, Component) { FIELDS(isTrigger, offset, bounce, friction, collidesWith); }
DESCRIBE(SphereCollider, Collider3D) { FIELDS(radius); }
DESCRIBE(BoxCollider3D, Collider3D) { FIELDS(size); }
DESCRIBE(GroundCollider, Collider3D) {}

Shape3D SphereCollider::Scaled(Vec3 scale) const {
    return {Shape3D::Sphere, Vec3(1, 1, 1) * (radius * std::max({scale.x, scale.y, scale.z}))};
}

Shape3D Collider3D::WorldShape() const {
    const Affine& toWorld = object.ToWorld();
    // The axis lengths are the scale without the rotation, and not negative: a mirrored scale of
    // -2 counts as 2.
    Shape3D shape = Scaled({toWorld.x.Length(), toWorld.y.Length(), toWorld.z.Length()});
    shape.pose = {toWorld.Point(offset), object.Rotation()};
    return shape;
}

bool Collider3D::Contains(Vec3 worldPoint) const {
    const auto [kind, half, pose] = WorldShape();
    const Vec3 point = pose.rotation.Inverse() * (worldPoint - pose.position);
    if (kind == Shape3D::Sphere) return point.Length() <= half.x;
    // Ground has no size, so its own y alone decides.
    return kind == Shape3D::Box ? Bounds{-half, half}.Contains(point) : point.y <= 0;
}

void Collider3D::OnEnabled() { Simulation3D::Get().Add(*this); }
void Collider3D::OnDisabled() { Simulation3D::Get().Remove(*this); }
