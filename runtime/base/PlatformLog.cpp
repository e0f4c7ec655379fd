/*
 * Sends a line through the mute switch and the level filter to one outlet, the listener or else
 * standard error, and then to the watchers. A failing watcher is reported through Write alone,
 * which the watchers don't hear, so one failure can't set off another round. Calls that fail under
 * Guarded end in LogCurrentFailure, which also raises the counter that FailureWatch compares.
 */
#include "runtime/base/PlatformLog.h"

#include "runtime/base/LogOutput.h"
#include "runtime/base/StackTrace.h"

#include <atomic>
#include <cstdio>
#include <mutex>

namespace {
std::mutex mutex;
LogListener listener;
std::atomic<long> failures = 0;
std::atomic<LogLevel> leastLevel = LogLevel::Debug;
std::atomic<LogLevel> leastOnTerminal = LogLevel::Debug;
std::atomic<bool> muted = false;

void Write(LogLevel level, std::string_view text, std::string_view stack) {
    LogListener call;
    {
        // The listener is copied under the lock but called after its release, as one that logs or
        // swaps listeners would otherwise wait for itself.
        const std::lock_guard lock(mutex);
        call = listener;
    }
    if (call) return call(level, text);
    if (level < leastOnTerminal) return;
    const std::string_view name = NameOf(level);
    std::fprintf(stderr, "%.*s: %.*s\n", int(name.size()), name.data(), int(text.size()), text.data());
    if (!stack.empty()) std::fprintf(stderr, "%.*s\n", int(stack.size()), stack.data());
}
} // namespace

void PlatformLog(LogLevel level, std::string_view text, std::string stack) {
    if (muted || level < leastLevel) return;
    if (level >= LogLevel::Error && stack.empty()) stack = StackTrace();
    Write(level, text, stack);
    if (PlatformLogWatchers().IsEmpty()) return;
    PlatformLogWatchers().Each([&, line = std::string(text)](const auto& watcher) {
        try {
            watcher(level, line, stack);
        } catch (...) {
            Write(LogLevel::Exception, CurrentFailure(), {}); // never back to the watchers
        }
    });
}

void FilterPlatformLog(LogLevel least) { leastLevel = least; }
void MutePlatformLog(bool isMuted) { muted = isMuted; }

Multicast<LogLevel, const std::string&, const std::string&>& PlatformLogWatchers() {
    static Multicast<LogLevel, const std::string&, const std::string&> watchers;
    return watchers;
}

LogListener ListenToPlatformLog(LogListener next) {
    const std::lock_guard lock(mutex);
    std::swap(listener, next);
    return next;
}

void KeepTerminalQuiet(LogLevel least) { leastOnTerminal = least; }

std::string CurrentFailure() {
    try {
        // Needs an exception being handled: outside a catch block this ends the program.
        throw;
    } catch (const std::exception& failure) {
        return failure.what();
    } catch (const std::string& failure) {
        return failure;
    } catch (...) {
        return "unknown failure";
    }
}

void LogCurrentFailure(std::string_view where) {
    // Counted ahead of the filter, so that a FailureWatch sees the failure even when the log is
    // muted.
    ++failures;
    PlatformLog(LogLevel::Exception, std::string(where) + ": " + CurrentFailure());
}

// The counter is shared by all threads, so failures elsewhere count too.
FailureWatch::FailureWatch() : failuresBefore_(failures) {}
bool FailureWatch::HasFailed() const { return failures != failuresBefore_; }
