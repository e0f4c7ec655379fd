// Timers on the active clock: unscaled seconds since the start, less those spent in the background. Only
// `Timer` counts those too. Like all time they come from the world, which moves once a frame, but see
// `timersTimeCalls`.
#pragma once

#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

#include <concepts>
#include <cstdint>
#include <string>

namespace Ostrevan::HalvexShared {

// For a run that people play: timers also move inside a frame, and so tell what a call costs.
inline PerWorld<bool> timersTimeCalls;

// A concept and no base class, so that a timer can be a single float.
template <class T>
concept TimerI = requires(T timer) {
    { timer.Ms() } -> std::same_as<std::int64_t>;
    { timer.GetMsAndReset() } -> std::same_as<std::int64_t>;
    timer.Reset();
};

inline constexpr int USUAL_LIMIT_FOR_ERROR = 600, USUAL_LIMIT_FOR_WARNING = 200; // milliseconds

// The limits are exclusive.
void LogElapsedTime(std::string_view name, std::string_view extraPrefix, std::int64_t ms, int limitForError,
                    int limitForWarning, bool asInfo);
float ActiveSeconds();
// Truncated. Saturates, as a stored timer may hold any float.
std::int64_t WholeMs(float seconds);

// What the timers that keep a start time share. `Self` may bring its own GetTime, Reset and fnNamePrefix.
template <class Self> struct StartTimeTimer {
    float startTime = 0;

    static float GetTime() { return ActiveSeconds(); }
    float TimePassedInSeconds() const { return Me().GetTime() - startTime; }
    float Seconds() const { return TimePassedInSeconds(); }
    std::int64_t Ms() const { return WholeMs(Seconds()); }
    void SetTimePassedInSeconds(float seconds) { startTime = Me().GetTime() - seconds; }
    void SetSeconds(float seconds) { SetTimePassedInSeconds(seconds); }
    void SetMs(std::int64_t ms) { SetSeconds(float(ms) / 1000); }

    void Reset() { startTime = Me().GetTime(); }
    std::int64_t GetMsAndReset() { return WholeMs(Lap()); }
    void Subtract(float time, bool dontGoBelowZero = true) {
        startTime += time;
        if (dontGoBelowZero && Seconds() < 0) Me().Reset();
    }

    std::string ToString() const {
        if constexpr (requires { Me().IsNull(); })
            if (Me().IsNull()) return "null";
        return std::to_string(Ms()) + "ms";
    }
    // `name` follows the timer's own prefix, where it has one.
    void CheckElapsedTime(std::string_view name = {}, int limitForError = USUAL_LIMIT_FOR_ERROR,
                          int limitForWarning = USUAL_LIMIT_FOR_WARNING, bool alwaysLogTimeTaken = true,
                          bool resetTimer = false, bool /*trackInGlobalMap*/ = true,
                          bool logTimeTakenAsInfo = false) {
        const std::int64_t ms = Ms();
        if (resetTimer) Me().Reset();
        const bool asInfo = alwaysLogTimeTaken && logTimeTakenAsInfo;
        if constexpr (requires { Me().fnNamePrefix; })
            LogElapsedTime(Me().fnNamePrefix, name, ms, limitForError, limitForWarning, asInfo);
        else
            LogElapsedTime(name, {}, ms, limitForError, limitForWarning, asInfo);
    }

protected:
    // The seconds so far; starts again at the same reading.
    float Lap() {
        const float now = Me().GetTime();
        return now - std::exchange(startTime, now);
    }

private:
    Self& Me() { return static_cast<Self&>(*this); }
    const Self& Me() const { return static_cast<const Self&>(*this); }
};

struct TimerExcludingAppPauses : StartTimeTimer<TimerExcludingAppPauses> {
    explicit TimerExcludingAppPauses(std::string fnNamePrefix = {}) : fnNamePrefix(std::move(fnNamePrefix)) {
        Reset();
    }

    std::string fnNamePrefix;
};

// Allocates nothing: its name must outlive it. Without one it measures from the clock's zero.
struct TimerExcludingAppPausesS : StartTimeTimer<TimerExcludingAppPausesS> {
    TimerExcludingAppPausesS() = default;
    explicit TimerExcludingAppPausesS(std::string_view fnNamePrefix) : fnNamePrefix(fnNamePrefix) { Reset(); }
    template <std::same_as<std::string> Temporary> explicit TimerExcludingAppPausesS(Temporary&&) = delete;

    std::string_view fnNamePrefix;
};

// Not started until it is reset.
struct TimerExAppPauses : StartTimeTimer<TimerExAppPauses> {
    bool IsStarted() const { return startTime != 0; }
    bool IsNull() const { return !IsStarted(); }
    void SetNull() { startTime = 0; }
    bool IsNotStartedOrTimeSince(float seconds) const { return IsNull() || Seconds() > seconds; }
    bool IsStartedAndTimeSinceLessThan(float seconds) const { return IsStarted() && Seconds() < seconds; }
    float GetSecondsAndReset(float defaultIfNull = 99999) {
        const bool wasStarted = IsStarted();
        const float seconds = Lap();
        return wasStarted ? seconds : defaultIfNull;
    }
};

// Null until Reset; the setters and the Get...AndReset pair only move its start.
struct NullableTimerExAppPauses : StartTimeTimer<NullableTimerExAppPauses> {
    bool isInited = false;

    bool IsNull() const { return !isInited; }
    void SetNull() { isInited = false; }
    void Reset() {
        StartTimeTimer::Reset();
        isInited = true;
    }
    std::int64_t GetMs(std::int64_t defaultIfNull = 0) const { return isInited ? Ms() : defaultIfNull; }
    float GetSeconds(float defaultIfNull = 0) const { return isInited ? Seconds() : defaultIfNull; }
    float GetSecondsAndReset() { return Lap(); }
};

// Logs an error when there is no session tracker, and when it is read in the frame of its Pause.
class PausableTimerExcludingAppPauses : public StartTimeTimer<PausableTimerExcludingAppPauses> {
public:
    explicit PausableTimerExcludingAppPauses(std::string fnNamePrefix = {})
        : fnNamePrefix(std::move(fnNamePrefix)) {
        Reset();
    }

    void Pause();
    void Unpause();
    // Restarting a paused timer counts from the moment of its pause.
    void Reset() { GetMsAndReset(); }
    std::int64_t GetMsAndReset();

    std::string fnNamePrefix;

private:
    friend StartTimeTimer;
    float GetTimeInternal() const;
    float GetTime() const;

    bool isPausedNow = false;
    float pauseStartTime = 0;
};

// A stopwatch that runs on while the app is in the background.
class Timer {
public:
    explicit Timer(std::string fnNamePrefix = {}) : fnNamePrefix(std::move(fnNamePrefix)) { Reset(); }

    double Seconds() const;
    std::int64_t Ms() const { return std::int64_t(Seconds() * 1000); }
    std::int64_t GetMsAndReset();
    void Reset();
    bool BeTrueEvery(int ms);
    std::string ToString() const { return std::to_string(Ms()) + "ms"; }
    void CheckElapsedTime(std::string_view extraPrefix = {}, int limitForError = USUAL_LIMIT_FOR_ERROR,
                          int limitForWarning = USUAL_LIMIT_FOR_WARNING, bool alwaysLogTimeTaken = true,
                          bool resetTimer = false, bool trackInGlobalMap = true);

    std::string fnNamePrefix;

private:
    double startedAt_ = 0;
};

template <TimerI T> class CountdownTimer {
public:
    explicit CountdownTimer(int timeLimitMs) : timeLimitMs_(timeLimitMs) {}

    int Limit() const { return timeLimitMs_; }
    bool Finished() const { return timer_.Ms() > timeLimitMs_; }
    void Reset(int newLimit = -1) {
        if (newLimit >= 0) timeLimitMs_ = newLimit;
        timer_.Reset();
    }

private:
    T timer_;
    int timeLimitMs_;
};

// The timeout is in scaled seconds.
//
//   WaitUntilWithTimeScaledTimeout wait(3, [this] { return isLoaded; });
//   co_await wait.Await();
//   if (wait.timedOut()) ...
class WaitUntilWithTimeScaledTimeout {
public:
    WaitUntilWithTimeScaledTimeout(float timeout, Callback<bool()> predicate);

    bool keepWaiting();
    bool timedOut() const { return timedOut_; }
    Routine Await();

private:
    double waitUntil_;
    Callback<bool()> predicate_;
    bool timedOut_ = false;
};

// Profiling hooks, which a release has no use for.
struct DebugBuildOnlyTimer {
    explicit DebugBuildOnlyTimer(std::string_view /*fnNamePrefix*/ = {}) {}
    void CheckElapsedTime(std::string_view /*extraPrefix*/ = {}, int /*limitForError*/ = 500,
                          int /*limitForWarning*/ = 200, bool /*alwaysLogTimeTaken*/ = true,
                          bool /*resetTimer*/ = false, bool /*trackInGlobalMap*/ = true) {}
};
struct TimerCommon {
    static void DumpAllTimes() {}
    static void DumpAllTimesEvery(int /*ms*/) {}
    static void Track(std::string_view /*pref*/, std::int64_t /*ms*/) {}
};

} // namespace Ostrevan::HalvexShared
