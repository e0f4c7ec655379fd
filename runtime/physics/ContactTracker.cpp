/*
 * Keeps a list of the collider pairs that touch and tells the components on both sides when that
 * begins, goes on and ends. Began and Ended count the solver's contacts, while Find searches for
 * pairs the solver leaves out, around the colliders that Moved has noted. Tell then reads from
 * each pair's state what has become of it, gathers the events that somebody listens to, and makes
 * the calls afterwards. A collider that leaves goes through Forget, whose endings wait for the
 * next Tell. pairs_ stays sorted by the ids of both colliders, the lower one in a.
 */
#include "runtime/physics/ContactTracker.h"

#include "runtime/object/Describe.h"
#include "runtime/object/ObjectTree.h"
#include "runtime/physics/Contact.h"
#include "runtime/physics/Simulation.h"

// ---- Pairs ----

ContactTracker::Impact ContactTracker::ImpactOf(const Collider& a, const Collider& b) {
    if (!a.host_ || !b.host_) return {};
    // Seen from a: the velocity is that of b relative to a, and the normal points from b to a.
    // TellBoth turns both round for b.
    Impact impact = {WhereTheyMeet(a.shapes_, b.shapes_),
                     FromSolver(b.host_->GetLinearVelocity() - a.host_->GetLinearVelocity())};
    if (impact.normal == Vec2())
        impact.normal = FromSolver(a.host_->GetWorldCenter() - b.host_->GetWorldCenter()).Normalized();
    return impact;
}

std::vector<ContactTracker::Pair>::iterator ContactTracker::PlaceOf(const Collider*& a, const Collider*& b) {
    // Swaps the caller's own pointers, so ids 7 and 3 are looked up as (3, 7) and the caller
    // compares in the same order.
    if (a->id_ > b->id_) std::swap(a, b);
    return std::lower_bound(
        pairs_.begin(), pairs_.end(), std::pair(a->id_, b->id_),
        [](const Pair& pair, const auto& ids) { return std::pair(pair.a->id_, pair.b->id_) < ids; });
}

ContactTracker::Pair* ContactTracker::FindPair(const Collider* a, const Collider* b) {
    const auto place = PlaceOf(a, b);
    return place != pairs_.end() && place->a == a && place->b == b ? &*place : nullptr;
}

ContactTracker::Pair& ContactTracker::PairOf(Collider& one, Collider& other) {
    const Collider *a = &one, *b = &other;
    const auto place = PlaceOf(a, b);
    if (place != pairs_.end() && place->a == a && place->b == b) return *place;
    Pair pair;
    pair.a = a == &one ? &one : &other;
    pair.b = a == &one ? &other : &one;
    // Read from settings_, which is what the fixtures were made with, not from the field that code
    // may have changed since. The reference returned lasts until pairs_ next grows or shrinks.
    pair.isTrigger = one.settings_.isTrigger || other.settings_.isTrigger;
    return *pairs_.insert(place, pair);
}

void ContactTracker::Began(Collider& one, Collider& other) {
    Pair& pair = PairOf(one, other);
    // Taken at the first meeting, before the solver answers the contact; further shapes of the
    // same two colliders leave it alone.
    if (!pair.isTold && !pair.hasMet && IsHeard(pair, Beginning)) pair.impact = ImpactOf(*pair.a, *pair.b);
    pair.hasMet = true;
    // One for each pair of shapes: a box across two pieces of a wall counts 2, and leaving one
    // piece still leaves 1 and the contact.
    ++pair.solverShapes;
}

void ContactTracker::Ended(Collider& one, Collider& other) {
    Pair* pair = FindPair(&one, &other);
    if (pair && pair->solverShapes > 0) --pair->solverShapes;
}

void ContactTracker::Moved(Collider& collider) {
    if (std::exchange(collider.moved_, true)) return;
    moved_.push_back(&collider);
}

void ContactTracker::Forget(Collider& collider) {
    if (std::exchange(collider.moved_, false)) std::erase(moved_, &collider);
    if (collider.triggerProxy_ >= 0) {
        triggers_.DestroyProxy(std::exchange(collider.triggerProxy_, -1));
        --triggerCount_;
    }
    std::erase_if(pairs_, [&](const Pair& pair) {
        if (pair.a != &collider && pair.b != &collider) return false;
        // Gathered while the collider still has its host, since Leave calls this before it
        // destroys the shapes. Without a told beginning there is no ending.
        if (pair.isTold && IsHeard(pair, Ending)) Gather(endings_, pair);
        return true;
    });
}

// ---- What the solver does not look for ----

static bool IsDynamicSolid(const b2Body& host, bool isTrigger) {
    return !isTrigger && host.GetType() == b2_dynamicBody;
}

// Triggers with all others, and solid colliders of which none is dynamic.
bool ContactTracker::AreOurs(const Collider& a, const Collider& b) {
    const bool isTrigger = a.settings_.isTrigger || b.settings_.isTrigger;
    // With a trigger in the pair both tests for a dynamic solid fail, so it is ours whatever kinds
    // the hosts are. Colliders that share a host or an object are not paired.
    return a.host_ != b.host_ && &a.object != &b.object && !IsDynamicSolid(*a.host_, isTrigger) &&
           !IsDynamicSolid(*b.host_, isTrigger);
}

bool ContactTracker::DoOverlap(const Collider& a, const Collider& b) const {
    return AreOurs(a, b) && simulation_.MayMeet(a, b) && Overlap(a.shapes_, b.shapes_);
}

void ContactTracker::Find() {
    // Among dynamic solids the solver is enough, so they only matter where there are triggers.
    for (Collider* collider : simulation_.colliders)
        if (collider->body_ && collider->body_->hasMoved_ &&
            (triggerCount_ > 0 || !IsDynamicSolid(*collider->host_, collider->settings_.isTrigger)))
            Moved(*collider);
    for (Body* body : simulation_.bodies) body->hasMoved_ = false;

    // The boxes of moved triggers are brought up to date before Look, so that two that moved in
    // the same step find each other.
    for (Collider* collider : moved_) {
        if (!collider->settings_.isTrigger) continue;
        const b2AABB box = BoxOf(collider->shapes_, *collider->host_);
        if (collider->triggerProxy_ < 0) {
            collider->triggerProxy_ = triggers_.CreateProxy(box, collider);
            ++triggerCount_;
        } else {
            triggers_.MoveProxy(collider->triggerProxy_, box, {0, 0});
        }
    }
    // Has to precede Look, which passes over pairs still marked as overlapping. The moved_ flags
    // are read here and so are cleared last.
    for (Pair& pair : pairs_)
        if (pair.overlaps && (pair.a->moved_ || pair.b->moved_)) pair.overlaps = DoOverlap(*pair.a, *pair.b);
    for (Collider* collider : moved_) Look(*collider);
    for (Collider* collider : moved_) collider->moved_ = false;
    moved_.clear();
}

void ContactTracker::Look(Collider& collider) {
    struct {
        std::vector<Collider*>& found;
        const b2DynamicTree& triggers;
        const b2BroadPhase& all;
        bool onlyTriggers;
        bool QueryCallback(int proxy) {
            Collider* collider =
                onlyTriggers ? static_cast<Collider*>(triggers.GetUserData(proxy))
                             : &ColliderOf(*static_cast<b2FixtureProxy*>(all.GetUserData(proxy))->fixture);
            // Of a long wall, many pieces are near.
            if (std::find(found.begin(), found.end(), collider) == found.end()) found.push_back(collider);
            return true;
        }
    } gather{near_, triggers_, simulation_.world.GetContactManager().m_broadPhase,
             IsDynamicSolid(*collider.host_, collider.settings_.isTrigger)};
    near_.clear();
    b2AABB box = BoxOf(collider.shapes_, *collider.host_);
    // What a continuous body has passed lies behind it, so the box is stretched back: with a way
    // of (5, 0), one from x 10 to 11 becomes 5 to 11.
    const Vec2 way = collider.body_ && collider.body_->continuous ? collider.body_->LastWay() : Vec2();
    box.Combine({box.lowerBound - ToSolver(way), box.upperBound - ToSolver(way)});
    gather.onlyTriggers ? triggers_.Query(&gather, box) : gather.all.Query(&gather, box);

    for (Collider* other : near_) {
        if (!AreOurs(collider, *other)) continue;
        const Pair* known = FindPair(&collider, other);
        if (known && known->overlaps) continue;
        if (DoOverlap(collider, *other)) {
            PairOf(collider, *other).overlaps = true;
            Simulation::WakeAround(*other->host_);
        } else if (!known && way != Vec2()) {
            // Left out if the pair is known, so that one swept in the last step can end and is not
            // begun again.
            Sweep(collider, way, *other);
        }
    }
}

// What a continuous body has passed within one step begins in this step and ends in the next.
void ContactTracker::Sweep(Collider& collider, Vec2 way, Collider& other) {
    if (!simulation_.MayMeet(collider, other)) return;
    // The way relative to the other: 5 to the right against 2 to the right leaves 3.
    if (other.body_) way -= other.body_->LastWay();
    const std::optional<CastHit> hit = WhereTheyMetOnTheWay(collider.shapes_, way, other.shapes_);
    if (!hit) return;
    Pair& pair = PairOf(collider, other);
    // Sets neither overlaps nor solverShapes, so hasMet alone gives a beginning now and, once Tell
    // has cleared it, an ending next time.
    pair.hasMet = true;
    pair.impact = ImpactOf(*pair.a, *pair.b);
    pair.impact.point = hit->point;
    pair.impact.normal = pair.a == &collider ? hit->normal : -hit->normal;
}

// ---- Callbacks ----

static constexpr struct {
    const char* name;
    void (Component::*call)(const Contact&);
} callbacks[2][3] = {{{"OnCollisionBegan", &Component::OnCollisionBegan},
                      {"OnCollisionStayed", &Component::OnCollisionStayed},
                      {"OnCollisionEnded", &Component::OnCollisionEnded}},
                     {{"OnTriggerEntered", &Component::OnTriggerEntered},
                      {"OnTriggerStayed", &Component::OnTriggerStayed},
                      {"OnTriggerLeft", &Component::OnTriggerLeft}}};

// Bits 0 to 2 are for collisions and 3 to 5 for triggers: kind 2 of a trigger is 32. The
// contactCallbacks of a type use the same bits.
static unsigned BitOf(int kind, bool isTrigger) { return 1u << (kind + 3 * isTrigger); }

static unsigned CallbacksOn(const Object& object) {
    unsigned all = 0;
    for (const auto& component : object.Components()) all |= component->Type().contactCallbacks;
    return all;
}

// Most colliders have nobody who listens, and then nothing is worked out for them.
unsigned ContactTracker::CallbackMask(Collider& collider) const {
    if (std::exchange(collider.callbackMaskStep_, simulation_.step) == simulation_.step)
        return collider.callbackMask_;
    collider.callbackMask_ = CallbacksOn(collider.object);
    if (collider.body_ && &collider.body_->object != &collider.object)
        collider.callbackMask_ |= CallbacksOn(collider.body_->object);
    return collider.callbackMask_;
}

bool ContactTracker::IsHeard(const Pair& pair, Kind kind) const {
    return (CallbackMask(*pair.a) | CallbackMask(*pair.b)) & BitOf(kind, pair.isTrigger);
}

void ContactTracker::Gather(std::vector<Event>& events, const Pair& pair) {
    Event event = {pair.a, pair.b, pair.a->body_, pair.b->body_, pair.isTrigger, pair.impact};
    // A first meeting keeps the impact noted by Began or Sweep; stays, endings and overlaps from
    // Find are measured now.
    if (!pair.hasMet || pair.isTold) event.impact = ImpactOf(*pair.a, *pair.b);
    events.push_back(event);
}

void ContactTracker::Tell() {
    for (auto& events : events_) events.clear();
    events_[Ending].swap(endings_);
    std::erase_if(pairs_, [&](Pair& pair) {
        const bool isTouching = pair.solverShapes > 0 || pair.overlaps || pair.hasMet;
        const Kind kind = !isTouching ? Ending : pair.isTold ? Staying : Beginning;
        const bool isThere = pair.a->IsAlive() && pair.b->IsAlive();
        if ((kind != Ending || pair.isTold) && IsHeard(pair, kind)) {
            if (isThere || kind == Ending) Gather(events_[kind], pair);
        } else if (isThere) {
            // Nobody listens, so it counts as told at once. If somebody does, isTold waits for the
            // call below, and a beginning that is dropped on the way brings no ending.
            pair.isTold = true;
        }
        pair.hasMet = false;
        return kind == Ending;
    });

    // Ends come first, so that a callee who steps from one ground to the next ends up standing.
    for (const Kind kind : {Ending, Beginning, Staying})
        for (std::size_t i = 0; i < events_[kind].size(); ++i) {
            const Event event = events_[kind][i];
            // An ending is told even of a collider that was destroyed, as long as its Ref still
            // holds it.
            if (!event.a.IsHeld() || !event.b.IsHeld()) continue;
            if (kind != Ending) {
                // Gone if one of them was switched off since, even if it is on again.
                Pair* pair = FindPair(event.a.Raw(), event.b.Raw());
                if (!pair || !event.a || !event.b) continue;
                // Set before the callbacks, since one of them may switch a collider off, and
                // Forget gathers an ending just for a told pair. The pointer may be stale after
                // that.
                pair->isTold = true;
            }
            TellBoth(event, kind);
        }
}

static void Call(Object& object, const Contact& contact, int kind, bool isTrigger) {
    // Goes by index with the size read afresh, since a callback may add or remove components.
    for (std::size_t i = 0; i < object.Components().size(); ++i) {
        Component& component = *object.Components()[i];
        if (!(component.Type().contactCallbacks & BitOf(kind, isTrigger)) || !component.IsActive()) continue;
        const auto& [name, call] = callbacks[isTrigger][kind];
        RunStep(component, name, [&] { (component.*call)(contact); });
    }
}

void ContactTracker::TellBoth(const Event& event, Kind kind) {
    const auto tell = [&](Collider& own, Collider& other, Body* ownBody, Body* otherBody, float side) {
        const Contact contact = {own,
                                 other,
                                 otherBody,
                                 event.impact.point,
                                 event.impact.normal * side,
                                 event.impact.velocity * side};
        Call(own.object, contact, kind, event.isTrigger);
        if (ownBody && &ownBody->object != &own.object) Call(ownBody->object, contact, kind, event.isTrigger);
    };
    Collider &a = *event.a.Raw(), &b = *event.b.Raw();
    const auto held = [](const Ref<Body>& body) { return body.IsHeld() ? body.Raw() : nullptr; };
    tell(a, b, held(event.bodyA), held(event.bodyB), 1);
    // The bodies are looked at again, since the first round of callbacks may have destroyed one.
    tell(b, a, held(event.bodyB), held(event.bodyA), -1);
}
