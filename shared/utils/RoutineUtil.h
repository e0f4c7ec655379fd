// Guards coroutines against exceptions.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

#include <exception>

namespace Ostrevan::Shared::Utils {

struct RoutineUtil {
    using Done = Callback<void(std::exception_ptr failure)>;

    // Goes the routine's way; when a step fails, logs it and ends quietly. A failure in a routine that it
    // waits for ends only that one.
    static Routine Try(Routine routine);
    // Also tells how it ended: with no exception, or with the one that ended it.
    static Routine RunThrowingIterator(Routine routine, Done done = {});
    static RoutineHandle StartThrowingRoutine(Component& host, Routine routine, Done done = {});
};

} // namespace Ostrevan::Shared::Utils
