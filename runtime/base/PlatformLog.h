// The log of the platform: the last place a line can go, and the one that everything else ends in.
#pragma once

#include "runtime/base/EnumNames.h"

#include <functional>
#include <string>

enum class LogLevel { Debug, Info, Warning, Error };
ENUM_NAMES(LogLevel, Debug, Info, Warning, Error)

// May be called from any thread.
void PlatformLog(LogLevel level, std::string_view text);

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
