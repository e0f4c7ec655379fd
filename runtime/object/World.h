// Everything that runs: the tree of objects, the clock, random numbers, and the order of a frame. One world
// lives at a time; tests and the driver start many after each other in one process.
//
// A frame: input; starts; as many fixed physics steps as are due (step hooks, solver, contacts, routines);
// frame hooks; routines; late hooks; drawing; end-of-frame routines; destruction.
#pragma once

#include "runtime/math/Random.h"
#include "runtime/object/Clock.h"
#include "runtime/object/Object.h"

#include <atomic>
#include <map>
#include <memory>
#include <mutex>

class Routines;

// A subsystem with a place in every frame (input, physics, sound, drawing). Keep one in a PerWorld.
class WorldPart {
public:
    WorldPart();
    virtual ~WorldPart() = default;

    virtual void OnInput() {}
    virtual void BeforePhysicsSteps() {}
    virtual void OnPhysicsStep(float /*seconds*/) {}
    virtual void AfterPhysicsSteps() {}
    virtual void OnDraw() {}
    virtual void OnAppPaused(bool /*paused*/) {}
};

class World {
public:
    explicit World(std::uint64_t seed = 1);
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    Clock clock;
    Random random;

    // Runs one frame that took this many seconds of unscaled time.
    void Frame(float seconds);
    // Time passes without a frame: the app is in the background.
    void Sleep(float seconds) {
        clock.unscaledNow += seconds;
        clock.slept += seconds;
    }
    // Runs frames until some seconds have passed; for tests.
    void RunFor(float seconds, float frame = 1.0f / 60);

    // The parent of all objects that have none.
    Object& Root() { return *root_; }
    template <class T> Maybe<T> Find(Include include = Include::ActiveOnly) {
        return root_->GetInChildren<T>(include);
    }
    template <class T> std::vector<T*> All(Include include = Include::ActiveOnly) {
        return root_->AllInChildren<T>(include);
    }
    // By its whole path, or else the first active object to which the names lead, whatever lies between them:
    // "Home/TwoPlayers" is a TwoPlayers anywhere below a Home.
    Maybe<Object> FindObject(std::string_view path);

    // Gives back the memory of all that was destroyed. Between two games, when nobody looks back.
    void ForgetDestroyed();

    // The app goes to the background and comes back.
    void SetPaused(bool paused);
    bool IsPaused() const { return paused_; }

    // A hash of the state of all objects: two runs are alike when it is.
    std::uint64_t StateHash();

    Routines& AllRoutines() { return *routines_; }

private:
    friend class Object;
    friend class Component;
    friend class ObjectTree;
    friend class WorldPart;
    template <class T> friend class PerWorld;
    friend int ClaimWorldSlot();

    enum StepKind { PhysicsStep, FrameStep, LateFrameStep };
    // Components in the order in which they were enabled; gaps are closed after a pass.
    struct StepList {
        std::vector<Component*> components;
        bool hasGaps = false;
    };

    void AddToSteps(Component& component);
    void RemoveFromSteps(Component& component);
    template <class F> void EachStep(StepKind kind, F&& call);
    void StartPending();
    void RunPhysicsSteps();
    void DestroyDoomed();

    std::unique_ptr<Object> root_;
    int objects_ = 0;
    std::unique_ptr<Routines> routines_;
    std::map<int, StepList> steps_[3]; // by the order of the component types
    std::vector<Ref<Component>> toStart_;
    std::vector<WorldPart*> parts_;

    struct Doomed {
        Ref<Object> object;
        Ref<Component> component;
    };
    struct DoomedLater {
        Ref<Object> object;
        double at;
    };
    std::vector<Doomed> doomed_;
    std::vector<DoomedLater> doomedLater_;
    std::vector<std::unique_ptr<Object>> buriedObjects_;
    std::vector<std::unique_ptr<Component>> buriedComponents_;

    bool paused_ = false;

    // What PerWorld keeps, made at first use, also from other threads, and destroyed in reverse order.
    static constexpr int MAX_SLOTS = 1024;
    std::atomic<void*> slots_[MAX_SLOTS] = {};
    std::vector<std::shared_ptr<void>> slotOwners_;
    std::recursive_mutex slotMutex_;
};

World& TheWorld();
bool HasWorld();
int ClaimWorldSlot();

// A variable that belongs to the world and not to the process, for the singletons of a running app:
//
//   static inline PerWorld<Ref<GameView>> instance;
//
// Nothing survives into the next world. Nobody clears it either: a Ref is none once its target is destroyed.
template <class T> class PerWorld {
public:
    PerWorld() : slot_(ClaimWorldSlot()) {}

    T& operator*() const {
        World& world = TheWorld();
        void* value = world.slots_[slot_].load(std::memory_order_acquire);
        return value ? *static_cast<T*>(value) : Make(world);
    }
    // Through a reference or pointer inside, as if it stood here itself.
    auto operator->() const {
        if constexpr (requires(T& t) { t.operator->(); })
            return **this;
        else if constexpr (std::is_pointer_v<T>)
            return **this;
        else
            return &**this;
    }
    operator T&() const { return **this; }
    template <class V> T& operator=(V&& value) const { return **this = std::forward<V>(value); }
    bool operator==(std::nullptr_t) const { return **this == nullptr; }

private:
    T& Make(World& world) const {
        const std::lock_guard lock(world.slotMutex_);
        if (void* made = world.slots_[slot_].load(std::memory_order_acquire)) return *static_cast<T*>(made);
        auto value = std::make_shared<T>();
        world.slotOwners_.push_back(value);
        world.slots_[slot_].store(value.get(), std::memory_order_release);
        return *value;
    }

    int slot_;
};
