/*
 * Runs coroutines that pause over many frames, and the delayed calls beside them. Resume polls the
 * waiting routines in their order of start through IsReady; Go then runs a ready one to its next
 * wait with Step, which steps a nested routine before the one that awaits it. Each entry keeps a
 * fixed place and gets a fresh id, and a handle must match both. Ending an entry sets its id to 0,
 * but its place stays in order_ until a Frame look has gone through the list and frees it.
 */
#include "runtime/object/Routine.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/object/Component.h"
#include "runtime/object/ObjectTree.h"
#include "runtime/object/World.h"

#include <array>

// ---- Memory ----

// Frames that have ended, by size in steps of 64 bytes.
namespace {
struct SpareFrames {
    std::array<std::vector<void*>, 32> bySize;
    ~SpareFrames() {
        for (auto& frames : bySize)
            for (void* memory : frames) ::operator delete(memory);
    }
    // None for the rare large one.
    static std::vector<void*>* Of(std::size_t size) {
        static thread_local SpareFrames spare;
        // Rounds up: 200 and 250 bytes both give step 4, so either fits a block of 256. The last
        // list is step 31, for up to 1984 bytes.
        const std::size_t step = (size + 63) / 64;
        return step < spare.bySize.size() ? &spare.bySize[step] : nullptr;
    }
};
} // namespace

void* Routine::promise_type::operator new(std::size_t size) {
    std::vector<void*>* spare = SpareFrames::Of(size);
    // Allocates the whole step instead of the size asked for, since the block may later serve any
    // frame of the same step.
    if (!spare || spare->empty()) return ::operator new((size + 63) / 64 * 64);
    void* memory = spare->back();
    spare->pop_back();
    return memory;
}

void Routine::promise_type::operator delete(void* memory, std::size_t size) {
    if (std::vector<void*>* spare = SpareFrames::Of(size))
        spare->push_back(memory);
    else
        ::operator delete(memory);
}

// ---- One routine ----

bool Routine::Step() {
    if (HasEnded()) return false;
    promise_type& promise = handle_.promise();
    if (promise.StepInner()) return true;
    // Cleared before the stretch runs: if it ends or stops at an inner routine, no new wait is
    // set, and the old condition would linger with its captures.
    promise.wait = Wait();
    handle_.resume();
    // The exchange empties `failure`, so it comes out once. The coroutine stands at its final
    // suspend by now and counts as ended.
    if (promise.failure) std::rethrow_exception(std::exchange(promise.failure, nullptr));
    return !handle_.done();
}

// Follows the chain of inner routines down to the one that really waits, so the scheduler can
// treat a whole chain as one routine. The result points into a promise and goes stale with the
// next step.
const Wait& Routine::Waiting() const {
    static const Wait none;
    if (HasEnded()) return none;
    const promise_type& promise = handle_.promise();
    return promise.inner.HasEnded() ? promise.wait : promise.inner.Waiting();
}

std::source_location Routine::WaitsAt() const {
    if (HasEnded()) return {};
    const promise_type& promise = handle_.promise();
    return promise.inner.HasEnded() ? promise.waitsAt : promise.inner.WaitsAt();
}

void Routine::OnInnerFailure(void (*tell)()) {
    if (handle_) handle_.promise().tellInnerFailure = tell;
}

// Runs the first stretch of the inner routine at once. The failure callback is handed on before
// that, so that routines nested deeper inherit it too. If StepInner returns false, the outer
// routine goes on without suspending.
Routine::promise_type::Inner Routine::promise_type::await_transform(Routine&& routine) {
    inner = std::move(routine);
    inner.OnInnerFailure(tellInnerFailure);
    return {!StepInner()};
}

bool Routine::promise_type::StepInner() {
    try {
        if (inner.Step()) return true;
    } catch (...) {
        tellInnerFailure();
    }
    // Frees the ended frame here: move assignment swaps, so the temporary takes the old handle and
    // destroys it at the end of the line.
    inner = Routine();
    return false;
}

// ---- All of them ----

bool RoutineHandle::IsRunning() const { return HasWorld() && TheWorld().AllRoutines().IsRunning(*this); }
void RoutineHandle::Stop() const {
    if (HasWorld()) TheWorld().AllRoutines().Stop(*this);
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
    if (!owner.object.IsActive()) {
        PlatformLog(LogLevel::Warning,
                    "A routine cannot start on the inactive object " + owner.object.Path());
        // The routine is dropped without having run. The empty handle has index -1, which Find
        // refuses.
        return {};
    }
    if (free_.empty()) {
        free_.push_back(int(running_.size()));
        running_.push_back(std::make_unique<Running>());
    }
    const int place = free_.back();
    free_.pop_back();
    order_.push_back(place);
    Running& running = *running_[std::size_t(place)];
    running.routine = std::move(routine);
    running.owner = owner;
    running.id = nextId_++;
    running.stopped = false;
    // Taken before Go, which may run the routine to its end and set the id to 0. The caller then
    // holds a handle that simply reports not running.
    const RoutineHandle handle(place, running.id);
    Go(running);
    return handle;
}

// The index alone is not enough, as places are used again: if place 3 held id 7 and now holds id
// 12, the handle (3, 7) finds nothing.
Routines::Running* Routines::Find(RoutineHandle handle) const {
    if (handle.index_ < 0 || handle.index_ >= int(running_.size())) return nullptr;
    Running& running = *running_[std::size_t(handle.index_)];
    return running.id == handle.id_ && handle.id_ != 0 ? &running : nullptr;
}

bool Routines::IsRunning(RoutineHandle handle) const {
    const Running* running = Find(handle);
    return running && !running->stopped;
}

void Routines::Stop(RoutineHandle handle) {
    if (Running* running = Find(handle)) End(*running);
}

// Goes by index because End destroys the routine's locals, and their destructors may start
// routines that make running_ grow.
template <class F> void Routines::StopIf(F&& which) {
    for (std::size_t i = 0; i < running_.size(); ++i)
        if (running_[i]->id != 0 && which(*running_[i])) End(*running_[i]);
}

void Routines::StopAllOf(const Component& owner) {
    // Compares the bare address, as Get would give none for an owner already marked destroyed and
    // its routines would be missed.
    StopIf([&](const Running& running) { return running.owner.IsHeld() && running.owner.Raw() == &owner; });
}

void Routines::StopInactive() {
    StopIf([](const Running& running) {
        return running.owner.IsHeld() && !running.owner.Raw()->object.IsActive();
    });
}

std::vector<std::pair<const Component*, const Routine*>> Routines::AllWaiting() const {
    std::vector<std::pair<const Component*, const Routine*>> all;
    for (const int place : order_)
        if (const Running& running = *running_[std::size_t(place)]; running.id != 0 && running.owner)
            all.emplace_back(running.owner.Get(), &running.routine);
    return all;
}

void Routines::StopAll() {
    StopIf([](const Running&) { return true; });
    calls_.clear();
}

// One that is just running is only marked: its stretch is finished, then it is taken apart.
void Routines::End(Running& running) {
    running.stopped = true;
    if (running.isResuming) return;
    const Routine ended = std::move(running.routine); // its locals may start or stop others
    // Comes before `ended` is destroyed at the closing brace, so a local's destructor that stops
    // this same routine finds nothing to end twice.
    running.id = 0;
}

void Routines::Go(Running& running) {
    running.look = look_;
    running.isResuming = true;
    bool goesOn = false;
    // If the step throws, RunStep logs it and goesOn stays false, so a failed routine is ended
    // like a finished one and wakes those waiting for it.
    RunStep(*running.owner.Raw(), "Run", [&] { goesOn = running.routine.Step(); });
    running.isResuming = false;
    if (!goesOn || running.stopped) {
        const long long ended = running.id;
        End(running);
        // Whoever waits for it goes on in the same look.
        for (std::size_t i = 0; i < order_.size(); ++i) {
            Running& other = *running_[std::size_t(order_[i])];
            if (other.id != 0 && !other.isResuming && other.routine.Waiting().routine.id_ == ended) Go(other);
        }
        return;
    }

    const Clock& clock = TheWorld().clock;
    const Wait& wait = running.routine.Waiting();
    // The new wait counts from this moment: Seconds(0.5f) reached at game time 10 is due at 10.5.
    running.waitsSinceFrame = clock.frame;
    if (wait.kind == Wait::Kind::Seconds) running.due = clock.now + wait.seconds;
    if (wait.kind == Wait::Kind::RealSeconds) running.due = clock.unscaledNow - clock.slept + wait.seconds;
}

static constexpr double ROUNDING = 1e-5; // sums of frame times fall short by a hair

bool Routines::IsReady(Running& running, Moment moment) const {
    const Wait& wait = running.routine.Waiting();
    const Clock& clock = TheWorld().clock;
    if (wait.kind == Wait::Kind::EndOfFrame) return moment == Moment::EndOfFrame;
    if (wait.kind == Wait::Kind::PhysicsStep) return moment == Moment::PhysicsStep;
    if (moment != Moment::Frame) return false;
    // Stands before the frame check, so a routine whose awaited one is already over need not wait
    // for another frame.
    if (wait.kind == Wait::Kind::Routine) return !IsRunning(wait.routine);
    // This makes Seconds(0) last a frame: asked for in frame 7, it is refused while the clock
    // shows 7 and passes in frame 8.
    if (clock.frame <= running.waitsSinceFrame) return false;
    switch (wait.kind) {
    case Wait::Kind::Seconds:
        return clock.now + ROUNDING >= running.due;
    case Wait::Kind::RealSeconds:
        return clock.unscaledNow - clock.slept + ROUNDING >= running.due;
    case Wait::Kind::Until:
        return wait.condition();
    default:
        return true;
    }
}

void Routines::Resume(Moment moment) {
    if (moment == Moment::Frame) RunCalls();
    ++look_;
    for (std::size_t i = 0; i < order_.size(); ++i) {
        Running& running = *running_[std::size_t(order_[i])];
        // Go stamps the current look, so a routine started or woken during this pass is not polled
        // again in it, although it may stand further back in order_.
        if (running.id == 0 || running.isResuming || running.look == look_) continue;
        // A condition may stop its own routine, which must not be taken apart under it.
        running.isResuming = true;
        bool ready = false;
        const bool failed = !Guarded("Routine", [&] { ready = IsReady(running, moment); });
        running.isResuming = false;
        if (failed || running.stopped)
            End(running);
        else if (ready)
            Go(running);
    }
    if (moment != Moment::Frame) return;
    // Only here do places become free, when the loop over order_ is done. Until then an ended
    // place keeps its entry, so no place is listed twice.
    std::erase_if(order_, [&](int place) {
        if (running_[std::size_t(place)]->id != 0) return false;
        free_.push_back(place);
        return true;
    });
}

// ---- Delayed calls ----

void Routines::RunCalls() {
    const double now = TheWorld().clock.now + ROUNDING;
    const std::size_t count = calls_.size(); // those asked for meanwhile wait for the next frame
    for (std::size_t i = 0; i < count; ++i) {
        if (!calls_[i].call || calls_[i].due > now) continue;
        // Moved out before it runs: it runs once even if it throws, and calls_ may grow meanwhile
        // without moving the callback being executed.
        const Callback<void()> call = std::exchange(calls_[i].call, nullptr);
        Guarded("Delayed call", [&] { call(); });
    }
    std::erase_if(calls_, [](const Call& call) { return !call.call; });
}

// Due by scaled time. With 0 seconds, a call asked for in OnFrame still runs in that frame, as
// Resume comes after it.
void Routines::CallLater(Component& owner, float seconds, Callback<void()> call) {
    calls_.push_back({owner, std::move(call), TheWorld().clock.now + seconds});
}

// Without `call`, cancels all of this owner's. Entries are only emptied, so a RunCalls pass in
// progress keeps its indices; it erases them at its end.
void Routines::CancelCalls(const Component& owner, const Callback<void()>* call) {
    for (Call& pending : calls_)
        if (pending.owner.IsHeld() && pending.owner.Raw() == &owner && (!call || pending.call == *call))
            pending.call = nullptr;
}

bool Routines::IsCallPending(const Component& owner, const Callback<void()>& call) const {
    return std::any_of(calls_.begin(), calls_.end(), [&](const Call& pending) {
        return pending.call && pending.owner.IsHeld() && pending.owner.Raw() == &owner &&
               pending.call == call;
    });
}
