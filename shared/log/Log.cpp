/*
 * Takes lines from any thread, writes them to the platform log on the main thread and then tells
 * the appenders. Write and Exception gather what belongs to the caller, such as the stack, before
 * OnMainThread hands the work over. The appenders live in a State per world and end with it,
 * whereas the platform log's filter outlasts the world and is reset by State's destructor.
 */
#include "shared/log/Log.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/base/StackTrace.h"
#include "runtime/object/World.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared {
namespace {
struct State {
    Multicast<Log::Type, const std::string&> messageAppender;
    Multicast<const std::exception_ptr&> exceptionAppender;
    ~State() { FilterPlatformLog(LogLevel::Debug); } // the next world starts unfiltered
};
PerWorld<State> state;

// Guarded one by one, so that a throwing appender does not keep the next from hearing the line.
template <class Appenders, class... Args> void Append(const Appenders& appenders, const Args&... args) {
    appenders.Each([&](const auto& appender) { Guarded("Log", [&] { appender(args...); }); });
}

// Tools run without a world and have only one thread to speak of.
void OnMainThread(Callback<void()> write) {
    if (HasWorld())
        Utils::ThreadUtil::RunOnMainThread(std::move(write));
    else
        Guarded("Log", write);
}

void Write(Log::Type type, LogLevel level, std::string text) {
    // Taken before the hand-over; later the stack would show the main thread's dispatcher instead
    // of the caller.
    std::string stack = level == LogLevel::Error ? StackTrace() : std::string();
    OnMainThread([type, level, text = std::move(text), stack = std::move(stack)] {
        // Info lies below the filter's Warning level, so the filter is lifted for this one line.
        // Afterwards it is on, even if it was off before.
        if (type == Log::Type::Info) Log::FilterLogging(false);
        PlatformLog(level, text, stack);
        if (type == Log::Type::Info) Log::FilterLogging(true);
        if (HasWorld()) Append(state->messageAppender, type, text);
    });
}
} // namespace

void Log::Initialize() { FilterLogging(true); }
void Log::FilterLogging(bool filter) { FilterPlatformLog(filter ? LogLevel::Warning : LogLevel::Debug); }

void Log::Debug(std::string text) { Write(Type::Debug, LogLevel::Debug, std::move(text)); }
void Log::Info(std::string text) { Write(Type::Info, LogLevel::Info, std::move(text)); }
void Log::Warning(std::string text) { Write(Type::Warning, LogLevel::Warning, std::move(text)); }
void Log::Error(std::string text) { Write(Type::Error, LogLevel::Error, std::move(text)); }

void Log::Exception(std::exception_ptr exception) {
    if (!exception) return;
    // The stack is that of the call to Exception, not of the throw.
    OnMainThread([exception, stack = StackTrace()] {
        PlatformLog(LogLevel::Exception, TextOf(exception), stack);
        if (HasWorld()) Append(state->exceptionAppender, exception);
    });
}

Multicast<Log::Type, const std::string&>& Log::MessageAppender() { return state->messageAppender; }
Multicast<const std::exception_ptr&>& Log::ExceptionAppender() { return state->exceptionAppender; }

std::string TextOf(const std::exception_ptr& exception) {
    // An exception_ptr can only be looked into by throwing it again. It must not be null.
    try {
        std::rethrow_exception(exception);
    } catch (...) {
        return CurrentFailure();
    }
}

} // namespace Ostrevan::Shared
