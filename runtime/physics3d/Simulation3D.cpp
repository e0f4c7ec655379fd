/*
 * Runs the 3D physics of a world: each step takes the poses of bodies from their objects, gathers
 * usable colliders into rigid bodies, lets the solver move them and turns the contact points into
 * callbacks. Colliders without a body are handed over as rigid bodies of their own. Pairs of the
 * last step are kept beside those of this one, and comparing the two decides what began, lasted or
 * ended. Between steps, moving bodies are drawn at a blend of their poses.
 */
#include "runtime/physics3d/Simulation3D.h"

#include "runtime/content/ContentFolder.h"
#include "runtime/object/ObjectTree.h"
#include "runtime/physics3d/Physics3D.h"

#include <algorithm>
#include <dlfcn.h>
#include <span>

// Few games need Bullet, so the app starts without it.
std::unique_ptr<Solver3D> Solver3D::Load() {
    // Static, so the library is opened once and stays, while solvers come and go with each game.
    // If it could not be opened, later calls throw again without another try.
    static void* const plugin = dlopen((ProgramFolder() + "/BulletPlugin.so").c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!plugin) throw std::runtime_error("3D physics needs BulletPlugin.so beside the program");
    // The cast must match the signature of MakeSolver3D in the plugin. The unique_ptr takes over
    // what it returns.
    return std::unique_ptr<Solver3D>(reinterpret_cast<Solver3D* (*)()>(dlsym(plugin, "MakeSolver3D"))());
}

static PerWorld<Simulation3D> simulation;
Simulation3D& Simulation3D::Get() { return simulation; }

// ---- Coming and going ----

void Simulation3D::Add(Collider3D& collider) {
    // A new id each time it is switched on, which is how IsThere notices one that was off in
    // between.
    collider.id_ = nextId_++;
    colliders_.push_back(&collider);
}

void Simulation3D::Remove(Body3D& body) {
    // Erased before Leave, which looks at both lists to decide whether this was the last one.
    std::erase(bodies_, &body);
    Leave(body.rigid_);
}

void Simulation3D::Remove(Collider3D& collider) {
    collider.id_ = 0;
    std::erase(colliders_, &collider);
    Leave(collider.rigid_);
}

// The solver goes with the last one, so that the next game finds nothing of this one in it.
void Simulation3D::Leave(Rigid3D& rigid) {
    // The rigid body has to go first, while there is still a solver to remove it from.
    if (rigid.inSolver) solver_->Remove(rigid);
    if (bodies_.empty() && colliders_.empty()) solver_.reset();
}

// ---- Steps ----

void Simulation3D::BeforePhysicsSteps() {
    // All poses are taken before any is shown, because moving one object can carry the bodies
    // below it along.
    for (Body3D* body : bodies_) body->TakePose();
    for (Body3D* body : bodies_)
        if (body->isMoving_) body->Show(body->pose_);
}

void Simulation3D::AfterPhysicsSteps() {
    const Clock& clock = TheWorld().clock;
    // The share of a step that has passed since the last one: 0.01 after it, with steps of 0.02,
    // gives 0.5.
    const float t = Clamp01(float(clock.now - stepTime_) / clock.physicsStep);
    for (Body3D* body : bodies_) body->TakePose();
    for (Body3D* body : bodies_)
        if (body->isMoving_) body->ShowBetween(t);
}

void Simulation3D::OnPhysicsStep(float seconds) {
    stepTime_ = TheWorld().clock.now;
    points_.clear();
    if (!bodies_.empty() || !colliders_.empty()) {
        if (!solver_) solver_ = Solver3D::Load();
        // The order matters: parents come first in the loops below, and the fixtures are placed
        // relative to poses just taken and set the mass before BeforeStep runs.
        SortBodies();
        for (Body3D* body : bodies_) body->TakePose();
        GatherFixtures();
        for (Body3D* body : bodies_) body->BeforeStep(seconds, physics3D->gravity);
        solver_->Step(rigids_, seconds, physics3D->bounceThreshold, points_);
        for (Body3D* body : bodies_) body->AfterStep(seconds);
    }
    // Outside the condition, so that the contacts of the last step still end when everything has
    // gone.
    FindPairs();
    TellContacts();
}

void Simulation3D::SortBodies() {
    for (Body3D* body : bodies_) {
        body->depth_ = 0;
        for (const Object* at = body->object.Parent(); at; at = at->Parent()) ++body->depth_;
    }
    // Seldom out of order, so the check usually spares the sort. Being stable, it keeps bodies of
    // equal depth in their order.
    if (!std::ranges::is_sorted(bodies_, {}, &Body3D::depth_))
        std::ranges::stable_sort(bodies_, {}, &Body3D::depth_);
}

// Equal but for the rounding that comes of moving.
static bool IsLike(const Shape3D& a, const Shape3D& b) {
    // A rotation and its negative are the same, hence the absolute value of the dot product. The
    // bound allows a turn of about 0.16 degrees.
    return a.kind == b.kind && Distance(a.halfSize, b.halfSize) < 1e-4f &&
           Distance(a.pose.position, b.pose.position) < 1e-3f &&
           std::abs(Dot(a.pose.rotation, b.pose.rotation)) > 1 - 1e-6f;
}

// Raises isReshaped if the solver has to rebuild the body; the solver's Step clears it. Bounce,
// friction, layers and triggers are copied without a rebuild, as they are read from the fixture at
// each contact.
static void SetFixtures(Rigid3D& rigid, std::span<const Fixture3D> fixtures) {
    rigid.isReshaped |= rigid.fixtures.size() != fixtures.size();
    rigid.fixtures.resize(fixtures.size());
    for (std::size_t i = 0; i < fixtures.size(); ++i) {
        // The shape the solver was built with, not that of the last step. A drift of 0.0004 per
        // step thus passes twice and triggers a rebuild at 0.0012.
        const Shape3D before = rigid.fixtures[i].shape;
        rigid.fixtures[i] = fixtures[i];
        if (rigid.isReshaped || !IsLike(before, fixtures[i].shape))
            rigid.isReshaped = true;
        else
            rigid.fixtures[i].shape = before; // as the solver has it, or a slow change would never add up
    }
}

// Without a volume, or beyond all measure, the solver cannot work with a shape.
static bool IsUsable(const Shape3D& shape) {
    // Ground has no size to check. A shape with a position that is not a number fails the last
    // comparison and is left out too.
    const Vec3 half = shape.halfSize;
    return (shape.kind == Shape3D::Ground || std::min({half.x, half.y, half.z}) >= 0.001f) &&
           half.Length() + shape.pose.position.Length() < 1e6f;
}

void Simulation3D::GatherFixtures() {
    rigids_.clear();
    for (Body3D* body : bodies_) body->gathered_.clear();
    for (Collider3D* collider : colliders_) {
        // Remembered for the pairs of this step, as a callback may move the collider to another
        // body.
        Body3D* body = collider->body_ = Body3D::Above(collider->object);
        Fixture3D fixture = {collider,
                             collider->WorldShape(),
                             collider->isTrigger,
                             collider->bounce,
                             collider->friction,
                             1ull << collider->object.Layer(),
                             collider->collidesWith.bits};
        const bool isUsable = collider->IsAlive() && IsUsable(fixture.shape);
        Pose3D& pose = fixture.shape.pose;
        if (isUsable && !body) {
            // The pose goes to the rigid body and the fixture stays at the origin. Moving the
            // object is then no change of shape, and the solver can do without a compound.
            collider->rigid_.pose = std::exchange(pose, {});
            SetFixtures(collider->rigid_, {&fixture, 1});
            rigids_.push_back(&collider->rigid_);
            continue;
        }
        // It may have stood alone in the step before. Now it has a body or is unusable, so its own
        // rigid body must go, or it would collide twice.
        Leave(collider->rigid_);
        if (!isUsable || !body->IsActive()) continue;
        const Quat back = body->object.Rotation().Inverse();
        // Relative to the body. On the body's own object the rotation is set to none exactly,
        // since rounding would fail the solver's test for a bare shape.
        pose = {back * (pose.position - body->object.Position()),
                &collider->object == &body->object ? Quat() : back * pose.rotation};
        body->gathered_.push_back(fixture);
    }
    for (Body3D* body : bodies_) {
        body->TakeMass(body->gathered_);
        SetFixtures(body->rigid_, body->gathered_);
        // Bodies without fixtures are passed as well: the solver adds none of them, but removes
        // one that has just lost its last collider.
        rigids_.push_back(&body->rigid_);
    }
}

// ---- Contacts ----

// One pair for two colliders, with the deepest of their points.
void Simulation3D::FindPairs() {
    // Keeps the pairs of the last step, with their isTold marks, for TellContacts.
    pairsBefore_.swap(pairs_);
    pairs_.clear();
    for (auto [a, b, point, normal, velocity, distance] : points_) {
        if (&a->object == &b->object) continue;
        // The lower id becomes a, so a pair has one key whichever way the solver reports it.
        // Normal and velocity are turned along with it.
        const float side = a->id_ < b->id_ ? 1 : -1;
        if (side < 0) std::swap(a, b);
        // Being part of the key, a change of isTrigger ends the collision and begins a trigger
        // contact.
        const Pair::Key key = {a->id_, b->id_, a->isTrigger || b->isTrigger};
        const Pair pair = {key, a, b, a->body_, b->body_, point, normal * side, velocity * side, distance};
        // The list stays sorted by key, which the binary searches here and in TellContacts rely
        // on.
        const auto place = std::ranges::lower_bound(pairs_, key, {}, &Pair::key);
        if (place == pairs_.end() || place->key != key)
            pairs_.insert(place, pair);
        else if (distance < place->distance)
            *place = pair;
    }
}

// Not if a callback has switched one of them off since, even if it is on again.
bool Simulation3D::Pair::IsThere() const { return a && b && a->id_ == key.a && b->id_ == key.b; }

// Ends come first, so that a callee who steps from one ground to the next ends up standing.
void Simulation3D::TellContacts() {
    const auto find = [](std::vector<Pair>& pairs, const Pair& wanted) -> Pair* {
        const auto place = std::ranges::lower_bound(pairs, wanted.key, {}, &Pair::key);
        return place != pairs.end() && place->key == wanted.key ? &*place : nullptr;
    };
    // A pair whose beginning nobody was told, because a callback switched one side off first, must
    // not end or stay either.
    std::erase_if(pairsBefore_, [](const Pair& pair) { return !pair.isTold; });
    for (const Pair& pair : pairsBefore_) {
        if (Pair* lasting = find(pairs_, pair))
            lasting->isTold = true;
        else
            Tell(pair, Ended);
    }
    for (Pair& pair : pairs_)
        if (!pair.isTold && pair.IsThere()) {
            pair.isTold = true;
            Tell(pair, Began);
        }
    // A pair that began just now is not among those of the last step, so it is not told "stayed"
    // at once.
    for (const Pair& pair : pairs_)
        if (find(pairsBefore_, pair) && pair.IsThere()) Tell(pair, Stayed);
}

void Simulation3D::Tell(const Pair& pair, Phase phase) {
    // Asks less than IsThere: a collider that has been switched off still needs its end told to
    // the other side.
    if (!pair.a.IsHeld() || !pair.b.IsHeld()) return;
    using Listener = ContactListener3D;
    static constexpr void (Listener::* callbacks[2][3])(const Contact3D&) = {
        {&Listener::OnCollisionBegan3D, &Listener::OnCollisionStayed3D, &Listener::OnCollisionEnded3D},
        {&Listener::OnTriggerEntered3D, &Listener::OnTriggerStayed3D, &Listener::OnTriggerLeft3D}};
    // Named first: with sanitizers, g++ 12 calls the wrong one when the index stands in the call.
    const auto callback = callbacks[pair.key.isTrigger][phase];
    const auto call = [&](Object& object, const Contact3D& contact) {
        // Goes by index and reads the size each time, because a callback may add or remove
        // components, which would invalidate an iterator.
        for (std::size_t i = 0; i < object.Components().size(); ++i) {
            Component& component = *object.Components()[i];
            if (auto* listener = dynamic_cast<Listener*>(&component); listener && component.IsActive())
                RunStep(component, "A 3D contact callback", [&] { (listener->*callback)(contact); });
        }
    };
    const auto tell = [&](Collider3D& own, Collider3D& other, Body3D* ownBody, Body3D* otherBody,
                          float side) {
        const Contact3D contact = {
            own, other, otherBody, pair.point, pair.normal * side, pair.velocity * side};
        call(own.object, contact);
        // The body's object hears as well, but not twice if the collider sits on it.
        if (ownBody && &ownBody->object != &own.object) call(ownBody->object, contact);
    };
    const auto held = [](const Ref<Body3D>& body) { return body.IsHeld() ? body.Raw() : nullptr; };
    tell(*pair.a, *pair.b, held(pair.bodyA), held(pair.bodyB), 1);
    // For b the normal and velocity are reversed, so that each receiver sees them from its own
    // side.
    tell(*pair.b, *pair.a, held(pair.bodyB), held(pair.bodyA), -1);
}
