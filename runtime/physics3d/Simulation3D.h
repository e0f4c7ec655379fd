// All 3D bodies and colliders of a world, their steps and their contacts. It comes with the first of them,
// and the solver with the first step. Only the files of this folder include this.
#pragma once

#include "runtime/object/World.h"
#include "runtime/physics3d/Contact3D.h"

class Simulation3D : public WorldPart {
public:
    static Simulation3D& Get();

    void Add(Body3D& body) { bodies_.push_back(&body); }
    void Add(Collider3D& collider);
    void Remove(Body3D& body);
    void Remove(Collider3D& collider);
    // The oldest first.
    const std::vector<Collider3D*>& Colliders() const { return colliders_; }

    void BeforePhysicsSteps() override;
    void OnPhysicsStep(float seconds) override;
    void AfterPhysicsSteps() override;

private:
    enum Phase { Began, Stayed, Ended };

    struct Pair {
        // Contacts are sorted by this, and are the same from step to step when it is.
        struct Key {
            std::uint32_t a, b; // a is the older one
            bool isTrigger;
            auto operator<=>(const Key&) const = default;
        } key;
        Ref<Collider3D> a, b;
        Ref<Body3D> bodyA, bodyB;
        Vec3 point, normal, velocity; // as a sees them
        float distance;
        bool isTold = false; // its beginning was

        bool IsThere() const;
    };

    void Leave(Rigid3D& rigid);
    void SortBodies();
    void GatherFixtures();
    void FindPairs();
    void TellContacts();
    static void Tell(const Pair& pair, Phase phase);

    std::unique_ptr<Solver3D> solver_;
    std::vector<Body3D*> bodies_; // parents first
    std::vector<Collider3D*> colliders_;
    std::uint32_t nextId_ = 1;
    double stepTime_ = 0; // when the last step was

    std::vector<Rigid3D*> rigids_;
    std::vector<ContactPoint3D> points_;
    std::vector<Pair> pairs_, pairsBefore_;
};
