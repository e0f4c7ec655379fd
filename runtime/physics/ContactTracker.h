// Which colliders are in contact. Box2D reports solid colliders of which one is dynamic; all others, triggers
// above all, are found here. From both come the contact callbacks, told after each step.
#pragma once

#include "runtime/object/Ref.h"
#include "runtime/physics/Shapes.h"

#include <box2d/b2_dynamic_tree.h>

#include <vector>

class Body;
class Collider;
struct Simulation;

class ContactTracker {
public:
    explicit ContactTracker(Simulation& simulation) : simulation_(simulation) {}

    // The solver's news, during a step.
    void Began(Collider& one, Collider& other);
    void Ended(Collider& one, Collider& other);

    // A collider was moved, shaped or switched on since the last step.
    void Moved(Collider& collider);
    // It takes no part any more; whoever was in contact with it will hear of the end.
    void Forget(Collider& collider);

    // After the solver: finds what it does not look for.
    void Find();
    // Calls everybody who listens.
    void Tell();

private:
    enum Kind { Beginning, Staying, Ending };

    // What a contact looks like from collider a.
    struct Impact : Meeting {
        Vec2 velocity;
    };
    struct Pair {
        Collider *a, *b; // a is the older one
        int solverShapes = 0;
        bool overlaps = false;  // as found here
        bool hasMet = false;    // the solver saw a beginning in this step, however brief
        bool isTold = false;    // the beginning was
        bool isTrigger = false; // one of them is
        Impact impact;          // as the solver saw it begin
    };
    struct Event {
        Ref<Collider> a, b;
        Ref<Body> bodyA, bodyB;
        bool isTrigger;
        Impact impact;
    };

    static Impact ImpactOf(const Collider& a, const Collider& b);
    std::vector<Pair>::iterator PlaceOf(const Collider*& a, const Collider*& b);
    Pair* FindPair(const Collider* a, const Collider* b);
    Pair& PairOf(Collider& one, Collider& other);
    static bool AreOurs(const Collider& a, const Collider& b);
    bool DoOverlap(const Collider& a, const Collider& b) const;
    void Look(Collider& collider);
    void Sweep(Collider& collider, Vec2 way, Collider& other);
    unsigned CallbackMask(Collider& collider) const;
    bool IsHeard(const Pair& pair, Kind kind) const;
    void Gather(std::vector<Event>& events, const Pair& pair);
    void TellBoth(const Event& event, Kind kind);

    Simulation& simulation_;
    std::vector<Pair> pairs_; // by age of their colliders, which makes the order of all callbacks
    std::vector<Collider*> moved_;
    std::vector<Collider*> near_;
    b2DynamicTree triggers_;
    int triggerCount_ = 0;
    std::vector<Event> events_[3];
    std::vector<Event> endings_; // of colliders that take no part any more
};
