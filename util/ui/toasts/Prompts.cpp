/*
 * Judges moments by counts and timers: one class decides whether a prompt is due, the other
 * whether the player is active. ShouldShow weighs two saved counts against its limits and writes
 * the outcome back, so asking twice uses up two chances. The session's count and timer live in the
 * object and end with it.
 */
#include "util/ui/toasts/Prompts.h"

#include "runtime/base/Text.h"
#include "runtime/input/Input.h"
#include "util/checks/Enforce.h"

namespace Ostrevan::HalvexShared {

using Shared::Log;
using Shared::Models::OneMore;

bool CustomToastCounter::ShouldShow(int minTimesBeforeFirstShow, int minFurtherTimesBeforeSecondShow,
                                    int maxPerSession, int maxShows, float minSecondsBetweenInSameSession) {
    const int shows = NumShows(), chances = NumTimesSinceLastShow();
    const bool isSound = Enforce::GreaterThanOrEqual(shows, 0);
    if (isSound && maxShows <= 0) Log::Error(Format("ShouldShow() - maxShows of {0} is pointless", maxShows));

    // The count leaves out the present call. With minimums of 3 and 5, a count from 0 gives the
    // first showing at the fourth call, when it reads 3; the next needs 9, the tenth call after
    // that. The sum is 64 bits wide so that large limits cannot overflow it.
    const bool isFirstDue = shows == 0 && chances >= minTimesBeforeFirstShow;
    const bool isFurtherDue =
        maxShows > 1 && shows < maxShows &&
        chances > std::int64_t(minTimesBeforeFirstShow) + minFurtherTimesBeforeSecondShow;
    // Asked only for further showings. A null timer, as after ResetCounts, passes although
    // numShowsThisSession is kept.
    const bool sessionAllows =
        timeSinceLastShow.IsNull() ||
        (numShowsThisSession < maxPerSession && timeSinceLastShow.Seconds() > minSecondsBetweenInSameSession);
    const bool yes = isSound && maxShows > 0 && (isFirstDue || (isFurtherDue && sessionAllows));
    if (yes) {
        ++numShowsThisSession;
        SetNumShows(shows + 1);
        timeSinceLastShow.Reset();
    }
    SetNumTimesSinceLastShow(yes ? 0 : OneMore(chances));
    return yes;
}

void CustomToastCounter::ResetCounts() {
    SetNumShows(0);
    SetNumTimesSinceLastShow(0);
    timeSinceLastShow.SetNull();
}

void CustomToastCounter::Store(const char* name, int value) {
    model.SetInt(name, value);
    model.Save();
}

std::string CustomToastCounter::GetStringForDebug() const {
    return Format("[numShows:{0}, numTimesSinceLastShow:{1}]", NumShows(), NumTimesSinceLastShow());
}

bool UserActiveChecker::IsActive() {
    if (const std::span<const Touch> touches = input->AllTouches(); !touches.empty()) {
        hadAnyTouch = true;
        timeSinceLastTouch.Reset();
        lastTouchWasTouchEnded = touches.back().phase == Touch::Phase::Ended;
        return true;
    }
    // A touch that vanished without an Ended phase counts as held, for 40 s at most. The call that
    // notices this still returns true; later ones go by the threshold.
    const bool seemsHeld = hadAnyTouch && !lastTouchWasTouchEnded;
    if (seemsHeld && timeSinceLastTouch.Seconds() > 40) {
        Log::Warning(
            "UserActiveChecker #INTERSTITIAL- >40s since last touch, but lastTouchWasTouchEnded false - "
            "setting it to true...");
        lastTouchWasTouchEnded = true;
    }
    return seemsHeld || timeSinceLastTouch.Ms() <= activityThresholdMs;
}

} // namespace Ostrevan::HalvexShared
