// The Box2D world ("the solver") with all that takes part in it. Only the files of this folder include this.
#pragma once

#include "runtime/physics/Collider.h"
#include "runtime/physics/ContactTracker.h"
#include "runtime/physics/Joint.h"
#include "runtime/physics/Physics.h"
#include "runtime/physics/Shapes.h"

// What is shorter is no shape: the solver cannot work with it.
inline constexpr float SHORTEST_SIDE = 0.005f;

// Vectors count as equal when they differ a little; a body at rest must not.
inline bool IsSame(Vec2 a, Vec2 b) { return a.x == b.x && a.y == b.y; }
inline Collider& ColliderOf(b2Fixture& shape) {
    return *reinterpret_cast<Collider*>(shape.GetUserData().pointer);
}

struct Simulation final : b2ContactFilter, b2ContactListener, b2DestructionListener {
    explicit Simulation(Physics& physics);

    Physics& physics;
    b2World world;
    b2Body* ground; // what joints to the world hold on to
    ContactTracker contacts;

    // All in the order in which they were switched on, except that bodies below others come after them.
    std::vector<Body*> bodies;
    std::vector<Collider*> colliders;
    std::vector<HingeJoint*> joints;
    bool regroup = false; // a body came or went: colliders look anew what they move with
    bool bodiesAreUnsorted = false;
    long step = 1;

    std::uint32_t nextId = 1;
    std::vector<std::uint64_t> ignored; // pairs of colliders, sorted

    double stepTime = 0; // when the last step was
    float bounceThreshold = 1;

    // Colliders get their place in all orders when first asked.
    std::uint32_t IdOf(Collider& collider);
    void Ignore(Collider& a, Collider& b, bool ignore);
    bool MayMeet(const Collider& a, const Collider& b) const;
    b2Body& MakeStatic();

    // Brings everything that code has changed to the solver.
    void Sync();
    void BeforeSteps();
    void Step(float seconds);
    void AfterSteps();

    static void WakeAround(b2Body& body);

    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void EndContact(b2Contact* contact) override;
    void SayGoodbye(b2Joint* joint) override;
    void SayGoodbye(b2Fixture*) override {}

    template <class F> void EachIn(const b2AABB& box, const PhysicsFilter& filter, F&& visit);
    static bool Passes(const Collider& collider, const PhysicsFilter& filter);
    static const Shapes& ShapesOf(const Collider& collider) { return collider.shapes_; }

    std::vector<Collider*> candidates;
    std::vector<std::vector<RayHit>> spareHits;
    std::vector<std::vector<Collider*>> spareColliders;
};
