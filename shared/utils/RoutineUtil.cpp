/*
 * Steps a wrapped routine by hand, so that an exception from a step ends up in the log and in a
 * callback instead of with whoever runs the wrapper.
 */
#include "shared/utils/RoutineUtil.h"

#include "shared/log/Log.h"

namespace Ostrevan::Shared::Utils {

Routine RoutineUtil::Try(Routine routine) { return RunThrowingIterator(std::move(routine)); }

Routine RoutineUtil::RunThrowingIterator(Routine routine, Done done) {
    routine.OnInnerFailure([] { Log::Exception(); });
    std::exception_ptr failure;
    while (true) {
        bool goesOn = false;
        try {
            goesOn = routine.Step();
        } catch (...) {
            // goesOn is still false here, so a failed step also ends the loop.
            failure = std::current_exception();
            Log::Exception(failure);
        }
        if (!goesOn) break;
        Wait wait = routine.Waiting();
        co_await std::move(wait);
    }
    done(failure);
}

RoutineHandle RoutineUtil::StartThrowingRoutine(Component& host, Routine routine, Done done) {
    return host.Run(RunThrowingIterator(std::move(routine), std::move(done)));
}

} // namespace Ostrevan::Shared::Utils
