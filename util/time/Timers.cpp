/*
 * Takes the timers' readings from one stopwatch and turns them into milliseconds, log lines and
 * waits. ActiveSeconds takes the paused time off that reading, and the pausable timer freezes the
 * result; Timer uses the stopwatch directly and so runs on in the background. The wait at the end
 * follows the world's scaled clock instead.
 */
#include "util/time/Timers.h"

#include "runtime/base/Text.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/utils/Now.h"
#include "util/checks/Enforce.h"

#include <chrono>

namespace Ostrevan::HalvexShared {

using Shared::Log;
using Shared::Trackings::SessionTracking;
using Shared::Utils::RealtimeSinceStartup;

// The world's time, and how long ago it was first asked for.
static double StopwatchSeconds() {
    using Clock = std::chrono::steady_clock;
    struct Look {
        double time = -1;
        Clock::time_point at;
    };
    static const PerWorld<Look> first;
    const double now = RealtimeSinceStartup();
    if (!*timersTimeCalls) return now;
    // A new world time restarts the stopwatch, so the part added below covers only the current
    // frame. If the time stays 10 and the second call comes 3 ms after the first, it gives 10.003.
    if (std::exchange(first->time, now) != now) first->at = Clock::now();
    return now + std::chrono::duration<double>(Clock::now() - first->at).count();
}

float ActiveSeconds() {
    const SessionTracking* session = *SessionTracking::instance;
    return float(StopwatchSeconds() - (session ? session->pausedSecondsSinceStartup() : 0));
}

// NaN is sorted out first because clamp would let it through. The bounds lie just inside the range
// of int64, beyond which the conversion is undefined.
std::int64_t WholeMs(float seconds) {
    return std::isnan(seconds) ? 0 : std::int64_t(std::clamp(seconds * 1000, -9e18f, 9e18f));
}

void LogElapsedTime(std::string_view name, std::string_view extraPrefix, std::int64_t ms, int limitForError,
                    int limitForWarning, bool asInfo) {
    const auto line = [&](const char* finding) {
        return Format("{0}{1}{2} - {3}:{4}ms", name, extraPrefix.empty() ? "" : ":", extraPrefix, finding,
                      ms);
    };
    if (asInfo) Log::Info(line("Time taken"));
    if (ms > limitForError)
        Log::Error(line("Function took way too long! - time taken"));
    else if (ms > limitForWarning)
        Log::Warning(line("Function took too long! - time taken"));
}

float PausableTimerExcludingAppPauses::GetTimeInternal() const {
    Enforce::NotNull(*SessionTracking::instance);
    return ActiveSeconds();
}

float PausableTimerExcludingAppPauses::GetTime() const {
    const float live = GetTimeInternal();
    if (!isPausedNow) return live;
    Enforce::GreaterThan(live, pauseStartTime);
    return pauseStartTime;
}

void PausableTimerExcludingAppPauses::Pause() {
    Enforce::False(isPausedNow);
    // Read before the flag is set, since a paused GetTime would return the old pauseStartTime.
    pauseStartTime = GetTime();
    isPausedNow = true;
}

void PausableTimerExcludingAppPauses::Unpause() {
    Enforce::True(isPausedNow);
    isPausedNow = false;
    // Moves the start by the length of the pause. Started at 10, paused at 15 and resumed at 25,
    // it now starts at 20 and still shows 5 seconds.
    startTime += GetTimeInternal() - pauseStartTime;
}

std::int64_t PausableTimerExcludingAppPauses::GetMsAndReset() {
    const float seconds = Lap();
    isPausedNow = false;
    return WholeMs(seconds);
}

double Timer::Seconds() const { return StopwatchSeconds() - startedAt_; }
void Timer::Reset() { startedAt_ = StopwatchSeconds(); }

std::int64_t Timer::GetMsAndReset() {
    const std::int64_t ms = Ms();
    Reset();
    return ms;
}

bool Timer::BeTrueEvery(int ms) {
    if (Ms() < ms) return false;
    Reset();
    return true;
}

void Timer::CheckElapsedTime(std::string_view extraPrefix, int limitForError, int limitForWarning, bool,
                             bool resetTimer, bool) {
    LogElapsedTime(fnNamePrefix, extraPrefix, resetTimer ? GetMsAndReset() : Ms(), limitForError,
                   limitForWarning, false);
}

WaitUntilWithTimeScaledTimeout::WaitUntilWithTimeScaledTimeout(float timeout, Callback<bool()> predicate)
    : waitUntil_(TheWorld().clock.now + timeout),
      predicate_(std::move(predicate)) {}

bool WaitUntilWithTimeScaledTimeout::keepWaiting() {
    // Asked before the clock, so a condition met in the very frame of the timeout counts as met.
    if (predicate_()) return false;
    timedOut_ = TheWorld().clock.now >= waitUntil_;
    return !timedOut_;
}

// The routine works on this object, which must outlive it. A condition that already holds ends it
// without waiting a frame.
Routine WaitUntilWithTimeScaledTimeout::Await() {
    while (keepWaiting()) co_await NextFrame();
}

} // namespace Ostrevan::HalvexShared
