// 2D physics on Box2D: settings of the running game, raycasts and overlap queries. Bodies, colliders and
// joints are components; docs/physics.md tells how they play together.
//
//   if (const RayHit hit = physics->Ray(eye, {0, -1}, 5, LayerMask::Of({"Ground"}))) Land(hit.point);
//
// Queries see what code has just moved, and triggers like anything else. Results come in a fixed order.
#pragma once

#include "runtime/object/Layers.h"
#include "runtime/object/World.h"

#include <limits>
#include <utility>

class Body;
class Collider;
struct Simulation;

struct RayHit {
    Collider* collider = nullptr;
    Vec2 point, normal;
    float distance = 0;

    explicit operator bool() const { return collider; }
};

// What a query looks at; without one, all but the layer "IgnoreRays".
struct PhysicsFilter {
    LayerMask layers = {~(1ull << IGNORE_RAYS_LAYER)};
    // Leaves out the colliders on this object and below it.
    const Object* except = nullptr;
    bool triggers = true;

    PhysicsFilter() = default;
    PhysicsFilter(LayerMask layers, const Object* except = nullptr) : layers(layers), except(except) {}
    PhysicsFilter(const Object* except) : except(except) {}
};

// Several results. Their memory is pooled, so that a query in every frame allocates nothing.
template <class T> class Found {
public:
    explicit Found(std::vector<std::vector<T>>& spare) : spare_(&spare) {
        if (spare.empty()) return;
        items_.swap(spare.back());
        spare.pop_back();
        items_.clear();
    }
    Found(Found&& other) noexcept : spare_(std::exchange(other.spare_, nullptr)) {
        items_.swap(other.items_);
    }
    Found& operator=(Found&&) = delete;
    ~Found() {
        if (spare_) spare_->push_back(std::move(items_));
    }

    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }
    int size() const { return int(items_.size()); }
    bool empty() const { return items_.empty(); }
    const T& operator[](int index) const { return items_.at(std::size_t(index)); }

private:
    friend class Physics;
    std::vector<T> items_;
    std::vector<std::vector<T>>* spare_;
};

class Physics : public WorldPart {
public:
    Physics();
    ~Physics() override;

    Vec2 gravity = {0, -9.81f};
    // Slower hits do not bounce; about 0 lets slow balls bounce on cushions.
    float bounceThreshold = 1;
    // The solver cuts each step into so many. Chains of joints get stiffer, and the solver costs as many
    // times more.
    int subSteps = 1;
    void ResetSettings();

    // Lets two colliders pass through each other, or no longer.
    void Ignore(Collider& a, Collider& b, bool ignore = true);

    static constexpr float UNLIMITED = std::numeric_limits<float>::infinity();

    // Raycast: the first hit along a direction. A shape that contains the start is hit there, at distance 0.
    RayHit Ray(Vec2 from, Vec2 direction, float length = UNLIMITED, PhysicsFilter filter = {});
    // All hits, nearest first.
    Found<RayHit> RayAll(Vec2 from, Vec2 direction, float length = UNLIMITED, PhysicsFilter filter = {});
    // A shape cast: the same for something wide; `point` is the contact point.
    RayHit CastCircle(Vec2 from, float radius, Vec2 direction, float length = UNLIMITED,
                      PhysicsFilter filter = {});

    // Overlap queries: the colliders at a place, oldest first.
    Found<Collider*> AtPoint(Vec2 point, PhysicsFilter filter = {});
    Found<Collider*> InCircle(Vec2 center, float radius, PhysicsFilter filter = {});
    Found<Collider*> InBox(Vec2 center, Vec2 size, float degrees = 0, PhysicsFilter filter = {});
    // Picking: the colliders that a line through space meets as they are drawn, nearest first,
    // and of those equally near the youngest.
    Found<Collider*> Under(Vec3 from, Vec3 direction, PhysicsFilter filter = {});

    void BeforePhysicsSteps() override;
    void OnPhysicsStep(float seconds) override;
    void AfterPhysicsSteps() override;

private:
    friend class Body;
    friend class Collider;
    friend class HingeJoint;

    std::unique_ptr<Simulation> simulation_;
};

inline PerWorld<Physics> physics;
