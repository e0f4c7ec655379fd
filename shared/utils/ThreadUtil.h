// How work reaches the main thread, on which all of the game, the interface and the services run.
#pragma once

#include "runtime/base/DateTime.h"
#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

#include <thread>

namespace Ostrevan::Shared::Utils {

class ThreadUtil {
public:
    // Actions run in a frame while others wait.
    static constexpr int MAX_ACTIONS_PER_UPDATE = 16; // one less, in fact
    static constexpr int ACTIONS_ERROR_THRESHOLD = 128;

    // Makes the object that runs the queue and the routines below. Once in a world, at start-up.
    static void Initialize();
    // Throws before Initialize.
    static Component& host();

    // At once when called on the main thread, else in a later frame, oldest first. Safe from any thread. The
    // main thread is known from the host's first frame on; until then everything waits. A failing action is
    // logged.
    static void RunOnMainThread(Callback<void()> action);
    static std::thread::id mainThread();
    static bool runningOnMainThread();

    // In unscaled time, which also passes while the app sleeps; 0 is at once. Safe from any thread.
    static void CallLater(float seconds, Callback<void()> action,
                          Callback<void(RoutineHandle)> onStarted = {});
    // The same on a component of the caller, with which the wait ends. Main thread only.
    static RoutineHandle CallLater(Component& host, float seconds, Callback<void()> action);

    static RoutineHandle StartRoutine(Routine routine);
    static void StopRoutine(RoutineHandle routine);

    // A thread of its own. The world waits for it at its end; when headless already in the next frame, so
    // that a run is deterministic.
    static void Run(std::string threadName, Callback<void()> action);

    // These two are safe from any thread.
    static bool isApplicationPaused();
    static DateTime frameTime(); // UTC; of the last frame, or of waking up since
};

// A wait with a deadline in unscaled time, which may also pass while the app sleeps:
//   WaitUntilWithTimeout ready(2, isReady);
//   co_await ready.Over();
class WaitUntilWithTimeout {
public:
    WaitUntilWithTimeout(float timeout, Callback<bool()> predicate);
    WaitUntilWithTimeout(const WaitUntilWithTimeout&) = delete;

    // The condition is asked before the clock: what holds at the deadline has come in time.
    bool keepWaiting();
    bool timedOut() const { return timedOut_; }
    Wait Over() {
        return Until([this] { return !keepWaiting(); });
    }

private:
    Callback<bool()> predicate_;
    double waitUntil_;
    bool timedOut_ = false;
};

} // namespace Ostrevan::Shared::Utils
