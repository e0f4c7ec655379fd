/*
 * Hands work between threads. Actions from other threads wait in a queue under a mutex, from which
 * a component on the host object takes at most 15 in a frame; delayed actions run as routines on
 * that host or on a component of the caller. Started threads stay in a list until somebody joins
 * them: the next frame when there is no window, else the end of the app or a later Run that finds
 * them ended. Initialize has to come before whatever needs the host.
 */
#include "shared/utils/ThreadUtil.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "shared/log/Log.h"
#include "shared/utils/Now.h"

#include <deque>
#include <list>
#include <pthread.h>

namespace Ostrevan::Shared::Utils {
namespace {
struct Worker {
    std::atomic<bool> hasEnded = false;
    // Declared after hasEnded and so destroyed before it: the join is over before the flag that
    // the thread writes goes away.
    std::jthread thread;
};

struct Threads {
    std::mutex mutex;
    std::deque<Callback<void()>> actions;
    std::atomic<std::thread::id> mainThread;
    std::atomic<bool> isPaused = false;
    std::atomic<DateTime> frameTime;
    Ref<Component> host;
    std::list<Worker> workers;
};
PerWorld<Threads> threads;

// The lock is free meanwhile: a thread may want to hand something over.
void WaitForThreads() {
    // Leaving the function destroys this list, which joins its threads.
    std::list<Worker> running;
    {
        const std::scoped_lock lock(threads->mutex);
        running.swap(threads->workers);
    }
}

void DemandAction(const Callback<void()>& action) {
    if (!action) throw std::invalid_argument("cannot run null!");
}

Routine RunLater(float seconds, Callback<void()> action) {
    WaitUntilWithTimeout delay(seconds, {});
    if (seconds > 0) co_await delay.Over();
    LogFailure(action);
}
} // namespace

// Runs the queue, a few actions a frame, and carries the app's own routines.
class ThreadUtilComponent : public Component {
public:
    void OnStarted() override { threads->mainThread = std::this_thread::get_id(); }
    void OnAppPaused(bool paused) override {
        threads->isPaused = paused;
        threads->frameTime = UtcNow(); // what a service tells first after a sleep comes before the next frame
    }
    void OnAppQuits() override { WaitForThreads(); }

    void OnFrame() override {
        threads->frameTime = UtcNow();
        // Comes before the queue is read, so that what these threads have handed over still runs
        // in this frame.
        if (!drawing->HasWindow()) WaitForThreads();
        bool exceeded = false;
        for (int i = 0; i < ThreadUtil::MAX_ACTIONS_PER_UPDATE - 1; ++i) {
            Callback<void()> action;
            {
                // Held only to take one action out. An action may wait for a thread that queues
                // another, which would hang if the lock were kept while it runs.
                const std::scoped_lock lock(threads->mutex);
                // Skipping the check below loses nothing: a queue of more than 128 cannot run dry
                // within 15 actions.
                if (threads->actions.empty()) return;
                exceeded |= threads->actions.size() > ThreadUtil::ACTIONS_ERROR_THRESHOLD;
                action = std::move(threads->actions.front());
                threads->actions.pop_front();
            }
            LogFailure(action);
        }
        if (exceeded && !std::exchange(errorLogged_, true))
            Log::Error("ACTIONS_ERROR_THRESHOLD of " + std::to_string(ThreadUtil::ACTIONS_ERROR_THRESHOLD) +
                       " exceeded!");
    }

private:
    bool errorLogged_ = false;
};
DESCRIBE(ThreadUtilComponent, Component) {}

void ThreadUtil::Initialize() {
    if (threads->host) throw std::logic_error("Already initialized!");
    threads->host = Object::Create("ThreadUtil").Add<ThreadUtilComponent>();
}

Component& ThreadUtil::host() {
    if (!threads->host) throw std::logic_error("Not initialized!");
    return *threads->host;
}

void ThreadUtil::RunOnMainThread(Callback<void()> action) {
    DemandAction(action);
    // Until the host has started, mainThread() is the default id, which equals that of no running
    // thread, so even the main thread queues.
    if (runningOnMainThread()) {
        LogFailure(action);
        return;
    }
    const std::scoped_lock lock(threads->mutex);
    threads->actions.push_back(std::move(action));
}

std::thread::id ThreadUtil::mainThread() { return threads->mainThread; }
bool ThreadUtil::runningOnMainThread() { return mainThread() == std::this_thread::get_id(); }

void ThreadUtil::CallLater(float seconds, Callback<void()> action, Callback<void(RoutineHandle)> onStarted) {
    // The host is looked up and the action checked only when this runs, on the main thread.
    const auto start = [=] { onStarted(CallLater(host(), seconds, action)); };
    if (runningOnMainThread())
        LogFailure(start); // without keeping it, as services ask for this all the time
    else
        RunOnMainThread(start);
}

RoutineHandle ThreadUtil::CallLater(Component& host, float seconds, Callback<void()> action) {
    DemandAction(action);
    return host.Run(RunLater(seconds, std::move(action)));
}

RoutineHandle ThreadUtil::StartRoutine(Routine routine) { return host().Run(std::move(routine)); }
void ThreadUtil::StopRoutine(RoutineHandle routine) {
    // Called for its check alone: it throws before Initialize.
    host();
    routine.Stop();
}

void ThreadUtil::Run(std::string threadName, Callback<void()> action) {
    DemandAction(action);
    // Declared before the lock and so destroyed after it, which keeps the joins out of the mutex.
    std::list<Worker> ended; // a thread keeps its stack until somebody has waited for it
    const std::scoped_lock lock(threads->mutex);
    std::list<Worker>& workers = threads->workers;
    // next has moved on before worker can be spliced away, so the loop stays in its own list.
    for (auto next = workers.begin(); next != workers.end();)
        if (const auto worker = next++; worker->hasEnded) ended.splice(ended.end(), workers, worker);
    // A list leaves its elements where they are, also in swap and splice, so the thread's
    // reference to its own entry stays good.
    Worker& own = workers.emplace_back();
    own.thread = std::jthread([&own, threadName = std::move(threadName), action = std::move(action)] {
        pthread_setname_np(pthread_self(), threadName.substr(0, 15).c_str()); // the system takes no more
        LogFailure(action);
        own.hasEnded = true;
    });
}

bool ThreadUtil::isApplicationPaused() { return threads->isPaused; }
DateTime ThreadUtil::frameTime() { return threads->frameTime; }

WaitUntilWithTimeout::WaitUntilWithTimeout(float timeout, Callback<bool()> predicate)
    : predicate_(std::move(predicate)),
      waitUntil_(TheWorld().clock.unscaledNow + timeout) {}

bool WaitUntilWithTimeout::keepWaiting() {
    if (predicate_()) return false;
    constexpr double ROUNDING = 1e-5; // sums of frame times fall short by a hair
    // A wait of 2 from 10 ends at 12; a clock that has summed up to 11.999995 counts as there.
    timedOut_ = TheWorld().clock.unscaledNow + ROUNDING >= waitUntil_;
    return !timedOut_;
}

} // namespace Ostrevan::Shared::Utils
