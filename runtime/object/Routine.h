// Coroutines, for work that goes on over many frames:
//
//   Routine TrisController::ShowWin() {
//       stroke->Appear();
//       co_await Seconds(0.5f);
//       co_await Until([&] { return !stroke->IsMoving(); });
//       Finish();
//   }
//   ...
//   Run(ShowWin());      // runs at once up to its first wait
//
// g++ 12 destroys twice what a co_await expression captures or fills by value. So inside one: no lambda that
// captures by value, and no braces that fill something with a destructor. Parameters are safe: take objects
// as Ref, texts by value.
#pragma once

#include "runtime/base/Callback.h"
#include "runtime/base/PlatformLog.h"

#include <coroutine>
#include <exception>
#include <source_location>
#include <vector>

class Component;
class Object;
class Routine;

// A running routine; copies name the same one. Safe to keep after its end.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsRunning() const;
    // From inside the routine too: the running stretch is finished, then it never resumes.
    void Stop() const;
    bool operator==(const RoutineHandle&) const = default;

private:
    friend class Routines;
    RoutineHandle(int index, long long id) : index_(index), id_(id) {}
    int index_ = -1;
    long long id_ = 0;
};

// What a routine waits for, as a value that can be looked at.
struct Wait {
    enum class Kind { None, Frame, EndOfFrame, PhysicsStep, Seconds, RealSeconds, Until, Routine };

    Kind kind = Kind::None;
    float seconds = 0;
    Callback<bool()> condition;
    RoutineHandle routine;

    Wait() = default;
    explicit Wait(Kind kind, float seconds = 0) : kind(kind), seconds(seconds) {}
    explicit Wait(Callback<bool()> condition) : kind(Kind::Until), condition(std::move(condition)) {}
    explicit Wait(RoutineHandle routine) : kind(Kind::Routine), routine(routine) {}
};

inline Wait NextFrame() { return Wait(Wait::Kind::Frame); }
inline Wait EndOfFrame() { return Wait(Wait::Kind::EndOfFrame); }
inline Wait NextPhysicsStep() { return Wait(Wait::Kind::PhysicsStep); }
// Scaled time; 0 or less still waits a frame.
inline Wait Seconds(float seconds) { return Wait(Wait::Kind::Seconds, seconds); }
// Unscaled time. What the app sleeps doesn't count, as animations wait then too.
inline Wait RealSeconds(float seconds) { return Wait(Wait::Kind::RealSeconds, seconds); }
// Polled once a frame, first in the next one.
inline Wait Until(Callback<bool()> condition) { return Wait(std::move(condition)); }

class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine() {
        if (handle_) handle_.destroy();
    }

    // By hand, where the world does not run it: goes on to the next wait; false once it has ended. What it
    // throws comes out here, and it has ended then.
    bool Step();
    bool HasEnded() const { return !handle_ || handle_.done(); }
    // What it waits for, also inside a routine that it waits for.
    const Wait& Waiting() const;
    // The co_await at which it stands.
    std::source_location WaitsAt() const;
    // Called within the catch block of each failure in a routine that it waits for, in place of the platform
    // log.
    void OnInnerFailure(void (*tell)());

private:
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_;
};

struct Routine::promise_type {
    Wait wait;
    std::source_location waitsAt;
    Routine inner; // awaited; runs in this one's place until its end
    void (*tellInnerFailure)() = [] { LogCurrentFailure("Routine"); };
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    std::suspend_always await_transform(Wait&& next,
                                        std::source_location at = std::source_location::current()) {
        waitsAt = at;
        wait = std::move(next);
        return {};
    }
    std::suspend_always await_transform(RoutineHandle other,
                                        std::source_location at = std::source_location::current()) {
        waitsAt = at;
        wait = Wait(other);
        return {};
    }
    // Ready at once when the inner routine ends without waiting. A failure in it is logged; this one goes on.
    struct Inner {
        bool ended;
        bool await_ready() const noexcept { return ended; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}
    };
    Inner await_transform(Routine&& routine);
    // False once the inner routine has ended, by a failure or not.
    bool StepInner();

    // Coroutine frames are pooled, so that starting one in a running game allocates nothing once warm.
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);
};

// The scheduler: the running coroutines and delayed calls of a world.
class Routines {
public:
    RoutineHandle Start(Component& owner, Routine routine);
    bool IsRunning(RoutineHandle handle) const;
    void Stop(RoutineHandle handle);
    void StopAllOf(const Component& owner);
    // Those whose objects are switched off by now.
    void StopInactive();

    void CallLater(Component& owner, float seconds, Callback<void()> call);
    void CancelCalls(const Component& owner, const Callback<void()>* call);
    bool IsCallPending(const Component& owner, const Callback<void()>& call) const;

    enum class Moment { Frame, EndOfFrame, PhysicsStep };
    void Resume(Moment moment);
    void StopAll();
    // Those that have not ended, the oldest first; for dumps.
    std::vector<std::pair<const Component*, const Routine*>> AllWaiting() const;

private:
    struct Running {
        Routine routine;
        Ref<Component> owner;
        long long id = 0; // 0 where the place is free
        std::int64_t waitsSinceFrame = 0;
        double due = 0;
        long look = 0; // when it last ran: once a look is enough
        bool isResuming = false, stopped = false;
    };
    struct Call {
        Ref<Component> owner;
        Callback<void()> call;
        double due = 0;
    };

    Running* Find(RoutineHandle handle) const;
    bool IsReady(Running& running, Moment moment) const;
    void RunCalls();
    void Go(Running& running);
    void End(Running& running);
    template <class F> void StopIf(F&& which);

    std::vector<std::unique_ptr<Running>> running_; // places stay, routines may start others while they run
    std::vector<int> order_;                        // places by time of start
    std::vector<int> free_;
    std::vector<Call> calls_;
    long long nextId_ = 1;
    long look_ = 0;
};
