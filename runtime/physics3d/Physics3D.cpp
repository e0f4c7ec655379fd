/*
 * Finds the first collider along a ray by trying each one that passes the filter and keeping the
 * nearest hit. Into moves the ray into the shape's own space, where one function per kind computes
 * the entry, and turns the normal back.
 */
#include "runtime/physics3d/Physics3D.h"

#include "runtime/physics3d/Simulation3D.h"

// Where a ray from outside enters a shape, in the shape's own space. A distance below 0 is a miss.
namespace {
struct Entry {
    float distance = -1;
    Vec3 normal;
};

// The direction must have length 1. From (0, 0, -5) along +z at radius 0.5, the nearest point to
// the centre is 5 away and the half chord is 0.5, which gives 4.5. A sphere behind the start
// yields a negative distance.
Entry IntoSphere(float radius, Vec3 from, Vec3 direction) {
    const float nearest = -Dot(from, direction);
    const float inside = radius * radius - (from + direction * nearest).SquaredLength();
    if (inside < 0) return {};
    const float distance = nearest - std::sqrt(inside);
    return {distance, (from + direction * distance).Normalized()};
}

// The slab method: it is inside from the last side that it enters to the first that it leaves.
Entry IntoBox(Vec3 half, Vec3 from, Vec3 direction) {
    Entry entry;
    float exit = Physics::UNLIMITED;
    for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        // The ray leaves this axis through side and enters it through -side.
        const float start = from.*axis, step = direction.*axis, side = std::copysign(half.*axis, step);
        // A ray parallel to these two faces either misses or is not limited by them. Both ways
        // avoid the division by 0.
        if (step == 0 && std::abs(start) > half.*axis) return {};
        if (step == 0) continue;
        exit = std::min(exit, (side - start) / step);
        if (const float distance = (-side - start) / step; distance > entry.distance) {
            entry = {distance};
            entry.normal.*axis = step > 0 ? -1 : 1;
        }
    }
    return entry.distance <= exit ? entry : Entry();
}

Entry IntoGround(Vec3 from, Vec3 direction) {
    // The start is above the plane here, so only a falling ray meets it: from y = 2 with
    // direction.y = -0.5 it does after 4.
    return direction.y < 0 ? Entry{-from.y / direction.y, {0, 1, 0}} : Entry();
}

Entry Into(const Collider3D& collider, Vec3 worldFrom, Vec3 worldDirection) {
    // Must come first, as the functions above assume a start outside.
    if (collider.Contains(worldFrom)) return {0, -worldDirection};
    const auto [kind, half, pose] = collider.WorldShape();
    const Quat back = pose.rotation.Inverse();
    // Only moved and turned, not scaled, so distances are the same in both spaces.
    const Vec3 from = back * (worldFrom - pose.position), direction = back * worldDirection;
    const Entry entry = kind == Shape3D::Sphere ? IntoSphere(half.x, from, direction)
                        : kind == Shape3D::Box  ? IntoBox(half, from, direction)
                                                : IntoGround(from, direction);
    return {entry.distance, pose.rotation * entry.normal};
}
} // namespace

RayHit3D Physics3D::Ray(Vec3 from, Vec3 direction, float length, PhysicsFilter filter) const {
    // Makes distances world units whatever length the caller's direction has.
    direction = direction.Normalized();
    RayHit3D first;
    for (Collider3D* collider : Simulation3D::Get().Colliders()) {
        const Object& object = collider->object;
        if (!collider->IsAlive() || !filter.layers.Has(object.Layer())) continue;
        if (filter.except && (&object == filter.except || object.IsBelow(*filter.except))) continue;
        // GatherFixtures leaves out the colliders of an inactive body too.
        if (const Body3D* body = Body3D::Above(object); body && !body->IsActive()) continue;
        const auto [distance, normal] = Into(*collider, from, direction);
        // On a tie the earlier collider in the list stays.
        if (distance >= 0 && distance <= length && (!first || distance < first.distance))
            first = {collider, from + direction * distance, normal, distance};
    }
    return first;
}
