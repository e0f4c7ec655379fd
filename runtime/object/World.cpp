/*
 * Holds the one living world and drives it frame by frame. Frame moves the clock, then runs input,
 * starts, physics steps, component steps, routines and drawing, and buries what was destroyed only
 * at the end. Components wait in toStart_ until OnStarted has run and then join the step lists,
 * which are sorted by kind and by the order of their type. Removal leaves gaps there, so that
 * callbacks may switch components off during a pass. Buried pieces keep their memory until
 * ForgetDestroyed.
 */
#include "runtime/object/World.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/object/Describe.h"
#include "runtime/object/ObjectTree.h"
#include "runtime/object/Routine.h"

// A hitch moves the game on by no more than this, or it would run hundreds of physics steps to catch up.
static constexpr float LONGEST_GAME_FRAME = 0.1f;

static World* current = nullptr;

World& TheWorld() {
    if (!current) throw std::logic_error("There is no world");
    return *current;
}
bool HasWorld() { return current; }

// Hands out each index once per process and never takes one back, so the limit counts all claims,
// not those of one world.
int ClaimWorldSlot() {
    static int count = 0;
    if (count == World::MAX_SLOTS) throw std::length_error("Too many PerWorld variables");
    return count++;
}

// Needs a living world. Parts are called in the order in which they were constructed.
WorldPart::WorldPart() { TheWorld().parts_.push_back(this); }

World::World(std::uint64_t seed) : random(seed), routines_(std::make_unique<Routines>()) {
    if (current) throw std::logic_error("One world lives at a time");
    current = this;
    root_ = ObjectTree::Make("");
    // Set by hand, as the root has no live parent below which it could be brought to life.
    root_->isWorldRoot_ = root_->isLive_ = root_->activeInTree_ = true;
}

World::~World() {
    for (Component* component : All<Component>(Include::Inactive))
        if (component->created_) Guarded("On quitting", [&] { component->OnAppQuits(); });
    while (root_->ChildCount() > 0) root_->Child(0).DestroyNow();
    // The order matters from here: destructors of routine locals may still touch destroyed pieces,
    // so the routines go before ForgetDestroyed frees that memory. `current` is cleared last, so
    // TheWorld() works throughout.
    DestroyDoomed();
    routines_->StopAll();
    ForgetDestroyed();
    parts_.clear();
    while (!slotOwners_.empty()) {
        void* value = slotOwners_.back().get();
        // The slot is emptied before its value dies, so a look-up from within the destructor
        // doesn't meet a half-destroyed value.
        for (auto& slot : slots_)
            if (slot == value) slot = nullptr;
        slotOwners_.pop_back();
    }
    root_.reset();
    current = nullptr;
}

// ---- Lists of steps ----

void World::AddToSteps(Component& component) {
    // StartPending calls this again once OnStarted has run; only then does the component enter the
    // step lists.
    if (!component.started_) {
        toStart_.push_back(component);
        return;
    }
    const ComponentType& type = component.Type();
    const bool has[] = {type.hasPhysicsStep, type.hasFrame, type.hasLateFrame};
    for (int kind = 0; kind < 3; ++kind) {
        // A place of 0 or more means it is already listed. Without this check, a component
        // switched off and on within OnStarted would be entered twice.
        if (!has[kind] || component.places_[kind] >= 0) continue;
        auto& list = steps_[kind][type.order].components;
        component.places_[kind] = int(list.size());
        list.push_back(&component);
    }
}

void World::RemoveFromSteps(Component& component) {
    for (int kind = 0; kind < 3; ++kind) {
        if (component.places_[kind] < 0) continue;
        StepList& list = steps_[kind][component.Type().order];
        // Emptied instead of erased, as EachStep may be walking this list and the places of the
        // others must stay right.
        list.components[std::size_t(component.places_[kind])] = nullptr;
        list.hasGaps = true;
        component.places_[kind] = -1;
    }
}

// What is enabled during a pass joins at the next one.
template <class F> void World::EachStep(StepKind kind, F&& call) {
    static constexpr const char* names[] = {"OnPhysicsStep", "OnFrame", "OnLateFrame"};
    for (auto& [order, list] : steps_[kind]) {
        const std::size_t count = list.components.size();
        for (std::size_t i = 0; i < count; ++i) {
            if (Component* component = list.components[i])
                RunStep(*component, names[kind], [&] { call(*component); });
        }
        if (!std::exchange(list.hasGaps, false)) continue;
        // Closes the gaps and keeps the order: [A, none, B] becomes [A, B], and B's place changes
        // from 2 to 1. RemoveFromSteps relies on that number.
        std::size_t to = 0;
        for (Component* component : list.components)
            if (component) {
                component->places_[kind] = int(to);
                list.components[to++] = component;
            }
        list.components.resize(to);
    }
}

void World::StartPending() {
    static thread_local std::vector<Ref<Component>> batch;
    // Repeats until nothing is queued, since OnStarted may bring further components to life. They
    // form a batch of their own, sorted separately.
    while (!toStart_.empty()) {
        batch.clear();
        batch.swap(toStart_);
        // Stable, so components of equal order start in the order in which they were queued.
        // Forgotten ones count as 0 and are skipped below.
        std::stable_sort(batch.begin(), batch.end(), [](const auto& a, const auto& b) {
            return (a.IsHeld() ? a.Raw()->Type().order : 0) < (b.IsHeld() ? b.Raw()->Type().order : 0);
        });
        for (std::size_t i = 0; i < batch.size(); ++i) {
            if (!batch[i] || !batch[i]->active_ || batch[i]->started_) continue;
            Component& component = *batch[i];
            component.started_ = true;
            RunStep(component, "OnStarted", [&] { component.OnStarted(); });
            // OnStarted may have switched the component off, and then it must not get steps.
            if (component.active_) AddToSteps(component);
        }
    }
}

// ---- A frame ----

void World::RunPhysicsSteps() {
    const float frameDelta = clock.delta, frameUnscaledDelta = clock.unscaledDelta;
    const double frameNow = clock.now;
    for (WorldPart* part : parts_) part->BeforePhysicsSteps();
    // Catches up in fixed steps: with a step of 0.02 and both times at 0, a frame of 0.05 runs two
    // steps. The remaining 0.01 carries over to the next frame.
    while (clock.physicsNow + clock.physicsStep <= frameNow + 1e-9) {
        const float step = clock.physicsStep;
        clock.physicsNow += step;
        // During a step the clock shows physics time, so callbacks read the fixed step as their
        // delta. The frame's own values are put back after the loop.
        clock.delta = step;
        clock.unscaledDelta = step / clock.scale;
        clock.now = clock.physicsNow;
        EachStep(PhysicsStep, [](Component& component) { component.OnPhysicsStep(); });
        for (std::size_t i = 0; i < parts_.size(); ++i)
            Guarded("Physics step", [&] { parts_[i]->OnPhysicsStep(step); });
        routines_->Resume(Routines::Moment::PhysicsStep);
        // Leaving here also keeps the next step from dividing by a scale of 0.
        if (clock.scale == 0) break; // frozen by one of its callbacks
    }
    clock.delta = frameDelta;
    clock.unscaledDelta = frameUnscaledDelta;
    clock.now = frameNow;
    for (WorldPart* part : parts_) part->AfterPhysicsSteps();
}

void World::Frame(float seconds) {
    ++clock.frame;
    clock.unscaledDelta = seconds;
    clock.unscaledNow += seconds;
    // The limit applies before scaling and to game time only. A hitch of 0.5 s at scale 2 moves
    // the game on by 0.2 s, but unscaled time by the full 0.5 s.
    clock.delta = std::min(seconds, LONGEST_GAME_FRAME) * clock.scale;
    clock.now += clock.delta;

    for (std::size_t i = 0; i < parts_.size(); ++i) Guarded("Input", [&] { parts_[i]->OnInput(); });
    StartPending();
    if (clock.scale > 0) RunPhysicsSteps();
    // Once more, so that what the physics steps brought to life has started before its first
    // OnFrame.
    StartPending();
    EachStep(FrameStep, [](Component& component) { component.OnFrame(); });
    routines_->Resume(Routines::Moment::Frame);
    EachStep(LateFrameStep, [](Component& component) { component.OnLateFrame(); });
    for (std::size_t i = 0; i < parts_.size(); ++i) Guarded("Drawing", [&] { parts_[i]->OnDraw(); });
    routines_->Resume(Routines::Moment::EndOfFrame);
    DestroyDoomed();
}

void World::RunFor(float seconds, float frame) {
    // Rounded, as a quotient just below a whole number would lose a frame if cut off. One second
    // in frames of 0.3 gives 3 frames.
    const int frames = int(std::round(seconds / frame));
    for (int i = 0; i < frames; ++i) Frame(frame);
}

void World::DestroyDoomed() {
    std::erase_if(doomedLater_, [&](const DoomedLater& later) {
        if (later.at > clock.now && later.object) return false;
        if (later.object) later.object->Destroy();
        return true;
    });
    for (std::size_t i = 0; i < doomed_.size(); ++i) {
        // A copy and an index, since the callbacks below may doom more and make the list grow.
        // Those are handled in this same loop.
        const Doomed doomed = doomed_[i];
        // An object already buried with a tree above it is no longer live and is passed over.
        if (doomed.object.IsHeld() && doomed.object.Raw()->isLive_)
            buriedObjects_.push_back(ObjectTree::Bury(*doomed.object.Raw()));
        if (doomed.component.IsHeld() && doomed.component.Raw()->object.isLive_) {
            Component& component = *doomed.component.Raw();
            ObjectTree::RunDestroyed(component);
            auto& siblings = component.object.components_;
            // Searched for only after RunDestroyed, whose callback may have changed the list of
            // siblings.
            const auto place = std::find_if(siblings.begin(), siblings.end(),
                                            [&](const auto& owned) { return owned.get() == &component; });
            buriedComponents_.push_back(std::move(*place));
            siblings.erase(place);
        }
    }
    doomed_.clear();
}

void World::ForgetDestroyed() {
    // From here on references to these pieces throw when used, as the destructors raise the
    // generation of their life records.
    buriedComponents_.clear();
    buriedObjects_.clear();
}

void World::SetPaused(bool paused) {
    // Asking for the present state again calls nobody. The new value is already in place when the
    // callbacks run.
    if (std::exchange(paused_, paused) == paused) return;
    for (Component* component : All<Component>())
        if (component->active_) Guarded("On pausing", [&] { component->OnAppPaused(paused); });
    for (std::size_t i = 0; i < parts_.size(); ++i)
        Guarded("On pausing", [&] { parts_[i]->OnAppPaused(paused); });
}

// ---- Look-ups ----

// The nearest one comes first.
static Object* FindActive(Object& from, std::string_view path) {
    const std::size_t slash = std::min(path.find('/'), path.size());
    std::vector<Object*> level = {&from}, below;
    for (; !level.empty(); level = std::exchange(below, {}))
        for (Object* object : level)
            for (Object& child : object->Children()) {
                if (!child.IsActiveSelf()) continue;
                below.push_back(&child);
                if (child.name != path.substr(0, slash)) continue;
                if (slash == path.size()) return &child;
                const std::string_view rest = path.substr(slash + 1);
                if (Object* direct = child.Find(rest); direct && direct->IsActive()) return direct;
                if (Object* found = FindActive(child, rest)) return found;
            }
    return nullptr;
}

Maybe<Object> World::FindObject(std::string_view path) {
    // An exact path from the root wins and is taken without asking whether the object is active;
    // the wider search accepts active ones only.
    Object* exact = root_->Find(path);
    return exact ? exact : FindActive(*root_, path);
}

// Hashes names, local poses, own active flags and component fields in tree order. Poses are local,
// so moving a parent changes its own share and not that of its children.
std::uint64_t World::StateHash() {
    ::StateHash hash;
    root_->EachInTree([&](Object& object) {
        const Vec3 position = object.LocalPosition(), scale = object.LocalScale();
        const Quat rotation = object.LocalRotation();
        const bool active = object.IsActiveSelf();
        hash.Add(object.name.data(), object.name.size());
        hash.Add(&position, sizeof position);
        hash.Add(&scale, sizeof scale);
        hash.Add(&rotation, sizeof rotation);
        hash.Add(&active, sizeof active);
        for (const auto& component : object.Components())
            component->Type().EachField(
                [&](const Field& field) { field.kind->hash(field.in(*component), hash); });
    });
    return hash.Value();
}
