// The one way for the app to say what happens.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/base/Multicast.h"

#include <exception>
#include <string>

namespace Ostrevan::Shared {

// Callable from any thread, never throws. Lines are written on the main thread: at once when called there,
// else in a later frame. Before the dispatcher's first frame they wait (see ThreadUtil).
//
// Once initialised, the platform log shows warnings, errors, exceptions and Info lines; Debug lines reach the
// appenders only. Texts are taken as they stand: "{0}" and "%s" are nothing special.
class Log {
public:
    enum class Type { Debug, Info, Warning, Error };

    static void Initialize();
    // Whether plain lines that come from elsewhere are kept out of the platform log.
    static void FilterLogging(bool filter);
    // There is no file: every line is out once it is written.
    static void EnsureLogFileFlushed() {}

    static void Debug(std::string text);
    static void Info(std::string text);
    static void Warning(std::string text);
    static void Error(std::string text);
    // Without an argument the exception that is being handled.
    static void Exception(std::exception_ptr exception = std::current_exception());

    // Called on the main thread after a line or an exception was written. A failing one is told to the
    // platform log only, so that it cannot cause the next line.
    static Multicast<Type, const std::string&>& MessageAppender();
    static Multicast<const std::exception_ptr&>& ExceptionAppender();
};

// Makes a call whose failure is logged and goes no further; false when it failed.
template <class F> bool LogFailure(F&& call) {
    try {
        call();
        return true;
    } catch (...) {
        Log::Exception();
        return false;
    }
}

// What an exception says of itself.
std::string TextOf(const std::exception_ptr& exception);

} // namespace Ostrevan::Shared
