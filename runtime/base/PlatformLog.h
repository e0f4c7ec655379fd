// The log of the platform: the last place a line can go, and the one that everything else ends in.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/base/Multicast.h"

#include <functional>
#include <string>

// An exception is one that somebody has caught and lived on.
enum class LogLevel { Debug, Info, Warning, Error, Exception };
ENUM_NAMES(LogLevel, Debug, Info, Warning, Error, Exception)

// May be called from any thread. Errors and exceptions also note the stack they come from, unless one is
// given.
void PlatformLog(LogLevel level, std::string_view text, std::string stack = {});

// Lines below this level are dropped; at first none are.
void FilterPlatformLog(LogLevel least);

// Hears every line that passes the filter, on the thread that wrote it, with the stack where there is one.
Multicast<LogLevel, const std::string&, const std::string&>& PlatformLogWatchers();

// Where lines go: standard error unless somebody listens. Gives back who listened before.
using LogListener = std::function<void(LogLevel, std::string_view)>;
LogListener ListenToPlatformLog(LogListener listener);

// The text of the exception being handled, for a catch (...) block.
std::string CurrentFailure();

// Runs a call whose failure must not stop the caller: it is logged behind the words of `where`.
// Gives false when the call failed.
void LogCurrentFailure(std::string_view where);
template <class F> bool Guarded(std::string_view where, F&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogCurrentFailure(where);
        return false;
    }
}

// Sees whether anything that ran while it stood has failed in a guarded call.
class FailureWatch {
public:
    FailureWatch();
    bool HasFailed() const;

private:
    long failuresBefore_;
};
