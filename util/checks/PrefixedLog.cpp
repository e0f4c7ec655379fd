/*
 * Hands a scope's elapsed time to its timer with the limits that apply, and has a timed log warn
 * on destruction if nobody checked it.
 */
#include "util/checks/PrefixedLog.h"

namespace Ostrevan::HalvexShared {

void DisposableTimer::CheckElapsedTime(std::string_view extraPrefix, int limitForError, int limitForWarning,
                                       bool resetTimer, bool trackInGlobalMap) {
    // With 300 given and 900 of the timer's own, 300 wins; 0 also counts as given.
    const auto firstSet = [](int given, int own, int usual) {
        return given != -1 ? given : own != -1 ? own : usual;
    };
    timer.fnNamePrefix = log.prefix; // only now, as the timer holds a view and we may have been copied
    timer.CheckElapsedTime(extraPrefix, firstSet(limitForError, limitForError_, USUAL_LIMIT_FOR_ERROR),
                           firstSet(limitForWarning, limitForWarning_, USUAL_LIMIT_FOR_WARNING),
                           logTimeTakenAlways_, resetTimer, trackInGlobalMap, logTimeTakenAsInfo_);
    // Dispose skips its own check after this, so a manual one isn't repeated.
    timeTakenWasChecked = true;
}

PrefixedLogWithTimer::~PrefixedLogWithTimer() {
    if (!timeTakenWasChecked)
        Warning("~PrefixedLogWithTimer() - Time taken was never checked - use 'using'! (or call "
                "CheckElapsedTime())");
}

} // namespace Ostrevan::HalvexShared
