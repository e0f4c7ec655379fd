/*
 * Keeps a Box2D world in line with the bodies, colliders and joints of the objects and moves it
 * on. Step first hands over what code has changed, then runs the solver in sub-steps, lets the
 * bodies take the results and finally has the contacts found and told. BeforeSteps belongs before
 * a run of steps and AfterSteps behind it, where objects are shown between two poses. During a
 * sub-step the solver calls back into ShouldCollide, BeginContact and EndContact.
 */
#include "runtime/physics/Simulation.h"

// As the solver's makers advise.
static constexpr int VELOCITY_ROUNDS = 8, POSITION_ROUNDS = 3;

Simulation::Simulation(Physics& physics) : physics(physics), world({0, 0}), contacts(*this) {
    // A default b2BodyDef describes a static body, so this one never moves.
    ground = &MakeStatic();
    world.SetAutoClearForces(false); // they act through all sub-steps
    world.SetContactFilter(this);
    world.SetContactListener(this);
    world.SetDestructionListener(this);
}

b2Body& Simulation::MakeStatic() {
    const b2BodyDef definition;
    return *world.CreateBody(&definition);
}

std::uint32_t Simulation::IdOf(Collider& collider) {
    // 0 means that no id was given yet, which is why nextId starts at 1.
    if (collider.id_ == 0) collider.id_ = nextId++;
    return collider.id_;
}

static std::uint64_t KeyOf(std::uint32_t a, std::uint32_t b) {
    // The smaller id goes into the upper half, so both orders give one key: 3 and 7 as well as 7
    // and 3 become 3 * 2^32 + 7. The cast must come before the shift, which 32 bits could not
    // hold.
    return std::uint64_t(std::min(a, b)) << 32 | std::max(a, b);
}

void Simulation::Ignore(Collider& a, Collider& b, bool ignore) {
    const std::uint64_t key = KeyOf(IdOf(a), IdOf(b));
    // Finds the pair or else the place where it belongs; inserting there keeps the list sorted for
    // the binary search in MayMeet.
    const auto place = std::lower_bound(ignored.begin(), ignored.end(), key);
    const bool isIgnored = place != ignored.end() && *place == key;
    if (isIgnored == ignore) return;
    if (ignore)
        ignored.insert(place, key);
    else
        ignored.erase(place);
    for (Collider* each : {&a, &b}) each->Refilter(*this);
}

bool Simulation::MayMeet(const Collider& a, const Collider& b) const {
    // Both sides must accept the other's layer. A collider that still has the id 0 matches no
    // ignored pair, as Ignore hands out ids first.
    return a.settings_.collidesWith.Has(b.settings_.layer) &&
           b.settings_.collidesWith.Has(a.settings_.layer) &&
           (ignored.empty() || !std::binary_search(ignored.begin(), ignored.end(), KeyOf(a.id_, b.id_)));
}

void Simulation::Sync() {
    if (std::exchange(bodiesAreUnsorted, false)) {
        for (Body* body : bodies) {
            body->depth_ = 0;
            // Counts all objects above, with or without a body, as only the order matters: parents
            // come before their children.
            for (const Object* at = body->object.Parent(); at; at = at->Parent()) ++body->depth_;
        }
        std::sort(bodies.begin(), bodies.end(), [](const Body* a, const Body* b) {
            return a->depth_ != b->depth_ ? a->depth_ < b->depth_ : a->id_ < b->id_;
        });
    }
    for (Body* body : bodies) body->Sync();
    const bool isRegrouping = std::exchange(regroup, false);
    for (Collider* collider : colliders) collider->Sync(*this, isRegrouping);
    for (HingeJoint* joint : joints) joint->Sync(*this);
}

void Simulation::BeforeSteps() {
    // All poses are taken before the first is shown, so that showing one body can't change what is
    // read from another.
    for (Body* body : bodies)
        if (body->solver_) body->TakePose();
    for (Body* body : bodies) body->ShowTruth();
}

void Simulation::AfterSteps() {
    const Clock& clock = TheWorld().clock;
    // With a physicsStep of 0.02, 0.005 seconds after the last step give 0.25. The times are
    // subtracted as doubles, before precision is lost.
    const float t = Clamp01(float(clock.now - stepTime) / clock.physicsStep);
    for (Body* body : bodies) body->ShowBetween(t);
}

void Simulation::Step(float seconds) {
    stepTime = TheWorld().clock.now;
    Sync();
    if (!IsSame(physics.gravity, FromSolver(world.GetGravity()))) {
        world.SetGravity(ToSolver(physics.gravity));
        // Sleeping bodies would not notice the new gravity.
        for (Body* body : bodies) body->solver_->SetAwake(true);
    }
    if (physics.bounceThreshold != bounceThreshold) {
        bounceThreshold = physics.bounceThreshold;
        // New contacts get the threshold in BeginContact; those that exist already must be told
        // here.
        for (b2Contact* contact = world.GetContactList(); contact; contact = contact->GetNext())
            contact->SetRestitutionThreshold(bounceThreshold);
    }
    for (Body* body : bodies) body->BeforeStep(seconds);
    for (HingeJoint* joint : joints) joint->BeforeStep();
    ++step;
    const int subSteps = std::clamp(physics.subSteps, 1, 50); // more would only hold up the frame
    for (int i = 0; i < subSteps; ++i)
        world.Step(seconds / float(subSteps), VELOCITY_ROUNDS, POSITION_ROUNDS);
    world.ClearForces();
    for (Body* body : bodies) body->AfterStep(seconds);
    contacts.Find();
    contacts.Tell();
}

// What rests on a body or against it must notice when code moves it.
void Simulation::WakeAround(b2Body& body) {
    body.SetAwake(true);
    // The list also holds contacts whose boxes meet without the shapes touching, so near
    // neighbours wake up, too.
    for (b2ContactEdge* edge = body.GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
}

// ---- Asked and told by the solver ----

bool Simulation::ShouldCollide(b2Fixture* a, b2Fixture* b) {
    // A refused pair gets no contact at all, so sensors bring about no BeginContact.
    return !a->IsSensor() && !b->IsSensor() && MayMeet(ColliderOf(*a), ColliderOf(*b));
}

void Simulation::BeginContact(b2Contact* contact) {
    contact->SetRestitutionThreshold(bounceThreshold);
    contacts.Began(ColliderOf(*contact->GetFixtureA()), ColliderOf(*contact->GetFixtureB()));
}

// Box2D also calls this when it destroys a touching contact, for instance along with a fixture, so
// the colliders must still exist then.
void Simulation::EndContact(b2Contact* contact) {
    contacts.Ended(ColliderOf(*contact->GetFixtureA()), ColliderOf(*contact->GetFixtureB()));
}

// Called when a joint goes down with one of its bodies. The owner's pointer has to be cleared, or
// it would point to a freed joint.
void Simulation::SayGoodbye(b2Joint* joint) {
    auto* owner = reinterpret_cast<HingeJoint*>(joint->GetUserData().pointer);
    if (!owner) return;
    (owner->solver_ == joint ? owner->solver_ : owner->solverSpring_) = nullptr;
}
