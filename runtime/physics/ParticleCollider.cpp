/*
 * Checks the way that particles have just covered against solid colliders, after they have moved.
 * A circle is cast from where a particle was to where it is; on a hit the particle is either
 * removed or put back at the surface with its speed reflected. Hits are collected first and told
 * afterwards, to the collider's object and to that of its body.
 */
#include "runtime/physics/ParticleCollider.h"

#include "runtime/draw/Particles.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Body.h"
#include "runtime/physics/Collider.h"
#include "runtime/physics/Physics.h"

DESCRIBE(ParticleCollider, Component) {
    FIELDS(collidesWith, radiusScale, endsOnHit, bounce);
    type.Needs<Particles>();
}

// After a bounce a particle stays this clear of the surface, so that its next cast starts outside.
static constexpr float CLEARANCE = 0.005f;

static void Tell(const Object& object, const ParticleHit& hit) {
    // Counts by index and asks for the size each time, as a listener may add components.
    for (std::size_t i = 0; i < object.Components().size(); ++i) {
        Component& component = *object.Components()[i];
        auto* target = dynamic_cast<ParticleTarget*>(&component);
        if (target && component.IsAlive() && component.IsActive())
            Guarded("OnParticleHit", [&] { target->OnParticleHit(hit); });
    }
}

void ParticleCollider::OnLateFrame() {
    auto system = object.Get<Particles>();
    const float delta = TheWorld().clock.delta;
    if (!system || delta == 0) return;
    // Place and speed of a particle are in its own space unless inWorld is set; casts and drift
    // are in the world's.
    const Affine toWorld = system->inWorld ? Affine() : object.ToWorld(), toOwn = toWorld.Inverse();
    PhysicsFilter filter(collidesWith, &object);
    filter.triggers = false;

    hits_.clear();
    std::erase_if(system->particles_, [&](Particles::Particle& p) {
        if (p.age == 0) return false; // it has not moved yet
        const Vec3 at = toWorld.Point(p.at);
        const Vec2 velocity = toWorld.Direction(p.speed).xy() + system->drift, way = velocity * delta;
        const Vec2 from = at.xy() - way;
        const float radius = p.size / 2 * radiusScale * toWorld.x.Length();
        const RayHit hit = physics->CastCircle(from, radius, way, way.Length(), filter);
        // From inside a collider there is no surface to bounce off.
        if (!hit || (!endsOnHit && hit.distance == 0)) return false;
        hits_.push_back({object, *hit.collider, hit.point, hit.normal, velocity});
        p.at = toOwn.Point({from + way.Normalized() * hit.distance + hit.normal * CLEARANCE, at.z});
        // Takes away the speed into the surface and gives back a part: falling at 10 with a bounce
        // of 0.5 it loses -15 along the normal and rises at 5.
        p.speed -= toOwn.Direction(hit.normal * ((1 + bounce) * Dot(velocity, hit.normal)));
        return endsOnHit;
    });

    // Only now, as listeners may emit or clear particles.
    for (const ParticleHit& hit : hits_) {
        Object& struck = hit.collider.object;
        Tell(struck, hit);
        if (const Body* body = Body::Above(struck); body && &body->object != &struck) Tell(body->object, hit);
    }
}
