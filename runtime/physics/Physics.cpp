/*
 * Passes settings, steps and ignored pairs on to the Simulation and answers queries about
 * colliders. Most queries make a Probe, which is a point, circle or box, and go through EachHit: a
 * box around the whole flight picks candidates from Box2D's search tree, then every shape of a
 * candidate is tested exactly and its nearest hit kept. Finding overlaps is the same with a flight
 * of length 0. Under works differently and looks through the list of all colliders.
 */
#include "runtime/physics/Physics.h"

#include "runtime/physics/Simulation.h"

Physics::Physics() : simulation_(std::make_unique<Simulation>(*this)) {}
// Defined here because the unique_ptr can only delete a Simulation whose full type is known.
Physics::~Physics() = default;

// The simulation is replaced only while nothing is registered in it, since enabled bodies,
// colliders and joints would be lost with the old one.
void Physics::ResetSettings() {
    gravity = {0, -9.81f};
    bounceThreshold = 1;
    subSteps = 1;
    // Its search tree keeps the shape that the last game gave it, and contacts are solved in that order.
    if (simulation_->bodies.empty() && simulation_->colliders.empty() && simulation_->joints.empty())
        simulation_ = std::make_unique<Simulation>(*this);
}

void Physics::Ignore(Collider& a, Collider& b, bool ignore) { simulation_->Ignore(a, b, ignore); }

// ---- Steps ----

void Physics::BeforePhysicsSteps() { simulation_->BeforeSteps(); }
void Physics::OnPhysicsStep(float seconds) { simulation_->Step(seconds); }
void Physics::AfterPhysicsSteps() { simulation_->AfterSteps(); }

// ---- Queries ----

namespace {
// Something round or with corners that is held against shapes or flies along.
struct Probe {
    b2Vec2 corners[4] = {{0, 0}};
    int count = 1;
    float radius = 0;

    static Probe Circle(float radius) {
        Probe probe;
        probe.radius = std::max(radius, 0.0f);
        return probe;
    }
    static Probe Box(Vec2 size, float degrees) {
        Probe probe;
        // Drops the single point that a new probe has, so that the four corners fill the array
        // from its start.
        probe.count = 0;
        for (const Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)})
            probe.corners[probe.count++] = ToSolver(Rotated(corner * size / 2, degrees));
        return probe;
    }

    // Holds the probe at both ends of its way: a circle of radius 1 that flies from (0, 0) by (5,
    // 0) needs (-1, -1) to (6, 1).
    b2AABB BoxAlong(b2Vec2 from, b2Vec2 way) const {
        b2AABB box = {from, from};
        for (int i = 0; i < count; ++i)
            for (const b2Vec2 at : {from + corners[i], from + corners[i] + way})
                box.Combine({at - b2Vec2(radius, radius), at + b2Vec2(radius, radius)});
        return box;
    }
};

// Where a point that flies along enters a shape.
bool HitByRay(const b2Fixture& shape, b2Vec2 from, b2Vec2 direction, float length, RayHit& hit) {
    b2RayCastOutput output = {-direction, 0};
    // Box2D's RayCast finds nothing from inside a polygon, so TestPoint comes first; output then
    // keeps its initial values, a hit at distance 0 facing against the ray. As direction has
    // length 1, the fraction is the distance.
    if (!shape.TestPoint(from) && !shape.RayCast(&output, {from, from + direction, length}, 0)) return false;
    hit.distance = output.fraction;
    hit.normal = FromSolver(output.normal);
    hit.point = FromSolver(from + output.fraction * direction);
    return true;
}

bool HitByProbe(const b2Fixture& shape, const Probe& probe, b2Vec2 from, b2Vec2 direction, float length,
                RayHit& hit) {
    b2DistanceProxy moving;
    // The proxy only points to the corners, so the probe must outlive it. They are already turned,
    // hence no rotation in the cast.
    moving.Set(probe.corners, probe.count, probe.radius);
    const std::optional<CastHit> cast = CastAt(shape, moving, {from, b2Rot(0)}, direction, length);
    if (cast) hit = {nullptr, cast->point, cast->normal, cast->distance};
    return cast.has_value();
}
} // namespace

// Calls with every collider that may lie in a box and passes the filter, once each, in any order.
template <class F> void Simulation::EachIn(const b2AABB& box, const PhysicsFilter& filter, F&& visit) {
    Sync();
    struct {
        std::vector<Collider*>& found;
        const b2BroadPhase& all;
        bool QueryCallback(int proxy) {
            found.push_back(&ColliderOf(*static_cast<b2FixtureProxy*>(all.GetUserData(proxy))->fixture));
            return true;
        }
    } gather{candidates, world.GetContactManager().m_broadPhase};
    candidates.clear();
    gather.all.Query(&gather, box);
    // The tree knows fixtures, so a collider with several is found several times. Sorting brings
    // these together for unique, and gives the order by which equally near hits are decided.
    std::sort(candidates.begin(), candidates.end(),
              [](const Collider* a, const Collider* b) { return a->id_ < b->id_; });
    candidates.erase(std::unique(candidates.begin(), candidates.end()), candidates.end());
    // The list is shared by all queries of this simulation: visit must not start another one,
    // which would clear it during this loop.
    for (Collider* collider : candidates)
        if (Passes(*collider, filter)) visit(*collider);
}

// The excepted object is left out together with everything below it.
bool Simulation::Passes(const Collider& collider, const PhysicsFilter& filter) {
    return filter.layers.Has(collider.object.Layer()) && collider.IsAlive() &&
           (filter.triggers || !collider.isTrigger) &&
           !(filter.except && (&collider.object == filter.except || collider.object.IsBelow(*filter.except)));
}

// Calls with the first hit on each collider, oldest first.
template <class F> static void EachHit(Simulation& simulation, const Probe& probe, Vec2 start, Vec2 towards,
                                       float length, const PhysicsFilter& filter, F&& visit) {
    const b2Vec2 from = ToSolver(start), direction = ToSolver(towards.Normalized());
    if (towards.Normalized() == Vec2()) length = 0;
    // Capped for the box alone, as an infinite length times a direction of 0 would be no number;
    // the exact tests get the full length.
    const b2AABB box = probe.BoxAlong(from, std::min(length, 1e6f) * direction);
    const bool isPoint = probe.count == 1 && probe.radius == 0;
    simulation.EachIn(box, filter, [&](Collider& collider) {
        RayHit nearest;
        for (const b2Fixture* shape : simulation.ShapesOf(collider)) {
            RayHit hit;
            if (shape && (isPoint ? HitByRay(*shape, from, direction, length, hit)
                                  : HitByProbe(*shape, probe, from, direction, length, hit)))
                if (!nearest || hit.distance < nearest.distance) {
                    nearest = hit;
                    nearest.collider = &collider;
                }
        }
        if (nearest) visit(nearest);
    });
}

static RayHit FirstHit(Simulation& simulation, const Probe& probe, Vec2 from, Vec2 direction, float length,
                       const PhysicsFilter& filter) {
    RayHit first;
    EachHit(simulation, probe, from, direction, length, filter, [&](const RayHit& hit) {
        // Strictly nearer, so of equal ones the first visited stays, which is the one with the
        // lowest id.
        if (!first || hit.distance < first.distance) first = hit;
    });
    return first;
}

RayHit Physics::Ray(Vec2 from, Vec2 direction, float length, PhysicsFilter filter) {
    return FirstHit(*simulation_, Probe(), from, direction, length, filter);
}
RayHit Physics::CastCircle(Vec2 from, float radius, Vec2 direction, float length, PhysicsFilter filter) {
    return FirstHit(*simulation_, Probe::Circle(radius), from, direction, length, filter);
}

Found<RayHit> Physics::RayAll(Vec2 from, Vec2 direction, float length, PhysicsFilter filter) {
    Found<RayHit> hits(simulation_->spareHits);
    // Of equally near ones the oldest comes first: each is put behind those that are not farther.
    EachHit(*simulation_, Probe(), from, direction, length, filter, [&](const RayHit& hit) {
        const auto isNearer = [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; };
        // With 1, 2 and 2 in the list, another 2 goes to the very end.
        hits.items_.insert(std::upper_bound(hits.items_.begin(), hits.items_.end(), hit, isNearer), hit);
    });
    return hits;
}

static void FindOverlaps(Simulation& simulation, const Probe& probe, Vec2 at, const PhysicsFilter& filter,
                         std::vector<Collider*>& found) {
    // Without a direction the probe stays in place, and whatever it touches there counts as a hit.
    EachHit(simulation, probe, at, {}, 0, filter, [&](const RayHit& hit) { found.push_back(hit.collider); });
}

Found<Collider*> Physics::AtPoint(Vec2 point, PhysicsFilter filter) { return InCircle(point, 0, filter); }
Found<Collider*> Physics::InCircle(Vec2 center, float radius, PhysicsFilter filter) {
    Found<Collider*> found(simulation_->spareColliders);
    FindOverlaps(*simulation_, Probe::Circle(radius), center, filter, found.items_);
    return found;
}
Found<Collider*> Physics::InBox(Vec2 center, Vec2 size, float degrees, PhysicsFilter filter) {
    Found<Collider*> found(simulation_->spareColliders);
    FindOverlaps(*simulation_, Probe::Box(size, degrees), center, filter, found.items_);
    return found;
}

// Follows a line through space and asks each collider where the line crosses the plane at its
// object's z. The way is counted in lengths of direction: from z 10 with a direction of -2, a
// collider at z 4 is 3 away and one at 0 is 5. Negative ways lie behind the start, and a line with
// direction.z 0 crosses no such plane.
Found<Collider*> Physics::Under(Vec3 from, Vec3 direction, PhysicsFilter filter) {
    Found<Collider*> found(simulation_->spareColliders);
    if (direction.z == 0) return found;
    const auto wayTo = [&](const Collider* collider) {
        return (collider->object.Position().z - from.z) / direction.z;
    };
    for (Collider* collider : simulation_->colliders) {
        const float way = wayTo(collider);
        if (way < 0 || !Simulation::Passes(*collider, filter) ||
            !collider->Contains((from + direction * way).xy()))
            continue;
        const auto isNearer = [&](const Collider* a, const Collider* b) { return wayTo(a) < wayTo(b); };
        // Nearest first; of equally near ones the later in the simulation's list comes first, the
        // other way round than in RayAll.
        found.items_.insert(std::lower_bound(found.items_.begin(), found.items_.end(), collider, isNearer),
                            collider);
    }
    return found;
}
