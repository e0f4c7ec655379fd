// Loggers with a fixed prefix, and timers that complain when a scope took too long:
//
//   Scoped<PrefixedLogWithTimer> log("LoadLevels()");
//   log.Warning("no levels");                            LoadLevels() - no levels
#pragma once

#include "util/checks/Enforce.h"
#include "util/checks/Scoped.h"
#include "util/time/Timers.h"

namespace Ostrevan::HalvexShared {

// A flag, a text or a function for a first line. That is a debug line, and those write nothing.
struct InitialLog {
    InitialLog() = default;
    template <class T>
        requires(std::same_as<T, bool> || Text<T> || std::is_invocable_v<T>)
    InitialLog(const T&) {}
};

struct PrefixedLog {
    explicit PrefixedLog(std::string prefix, InitialLog = {}) : prefix(std::move(prefix)) {}

    void Info(const std::string& message) const { Shared::Log::Info(prefix + " - " + message); }
    void Warning(const std::string& message) const { Shared::Log::Warning(prefix + " - " + message); }
    void Error(const std::string& message) const { Shared::Log::Error(prefix + " - " + message); }

    void Debug(const LazyMessage&) const {}
    void DebugIf(bool, const LazyMessage&) const {}
    void DebugOncePerSecond(const LazyMessage&, Caller = {}) const {}
    void DebugOncePer(int /*ms*/, const LazyMessage&, Caller = {}) const {}
    static void DebugEverySecond(const LazyMessage&, Caller = {}) {}
    static void DebugEvery(int /*ms*/, const LazyMessage&, Caller = {}) {}

    std::string prefix;
};

// Limits are milliseconds; -1 leaves the one that held before: the timer's own, or else 600 and 200.
class DisposableTimer {
public:
    explicit DisposableTimer(std::string prefix, int limitForError = -1, int limitForWarning = -1,
                             bool logTimeTakenAlways = true, bool logTimeTakenAsInfo = false)
        : log(std::move(prefix)),
          limitForError_(limitForError),
          limitForWarning_(limitForWarning),
          logTimeTakenAlways_(logTimeTakenAlways),
          logTimeTakenAsInfo_(logTimeTakenAsInfo) {}

    std::int64_t Ms() const { return timer.Ms(); }
    std::int64_t GetMsAndReset() { return timer.GetMsAndReset(); }
    void Reset() { timer.Reset(); }
    void CheckElapsedTime(std::string_view extraPrefix = {}, int limitForError = -1, int limitForWarning = -1,
                          bool resetTimer = false, bool trackInGlobalMap = true);
    void Dispose() {
        if (!timeTakenWasChecked) CheckElapsedTime();
    }

protected:
    PrefixedLog log;
    TimerExcludingAppPausesS timer{""};
    bool timeTakenWasChecked = false;

private:
    int limitForError_, limitForWarning_;
    bool logTimeTakenAlways_, logTimeTakenAsInfo_;
};

// Warns when it is destroyed unchecked: hold it in a Scoped.
class PrefixedLogWithTimer : public DisposableTimer {
public:
    explicit PrefixedLogWithTimer(std::string prefix, InitialLog = {}, int limitForError = -1,
                                  int limitForWarning = -1, bool logTimeTakenAlways = true,
                                  bool logTimeTakenAsInfo = false)
        : DisposableTimer(std::move(prefix), limitForError, limitForWarning, logTimeTakenAlways,
                          logTimeTakenAsInfo) {}
    PrefixedLogWithTimer(PrefixedLogWithTimer&& other) : DisposableTimer(other) {
        other.timeTakenWasChecked = true;
    }
    ~PrefixedLogWithTimer();

    static PrefixedLogWithTimer DoStartupProfiling(std::string prefix) {
        return PrefixedLogWithTimer(std::move(prefix), false, 14000, 7000, true, true);
    }

    float Seconds() const { return timer.Seconds(); }
    void Debug(const LazyMessage&) const {}
    void Info(const std::string& message) const { log.Info(message); }
    void Warning(const std::string& message) const { log.Warning(message); }
    void Error(const std::string& message) const { log.Error(message); }
};

} // namespace Ostrevan::HalvexShared
