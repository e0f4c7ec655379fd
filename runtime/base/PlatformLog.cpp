#include "runtime/base/PlatformLog.h"

#include <atomic>
#include <cstdio>
#include <mutex>

namespace {
std::mutex mutex;
LogListener listener;
std::atomic<long> failures = 0;
} // namespace

void PlatformLog(LogLevel level, std::string_view text) {
    LogListener call;
    {
        const std::lock_guard lock(mutex);
        call = listener;
    }
    if (call) return call(level, text);
    const std::string_view name = NameOf(level);
    std::fprintf(stderr, "%.*s: %.*s\n", int(name.size()), name.data(), int(text.size()), text.data());
}

LogListener ListenToPlatformLog(LogListener next) {
    const std::lock_guard lock(mutex);
    std::swap(listener, next);
    return next;
}

std::string CurrentFailure() {
    try {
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
    ++failures;
    PlatformLog(LogLevel::Error, std::string(where) + ": " + CurrentFailure());
}

FailureWatch::FailureWatch() : failuresBefore_(failures) {}
bool FailureWatch::HasFailed() const { return failures != failuresBefore_; }
