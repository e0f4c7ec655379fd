// Whether this is the moment for a prompt of any kind.
#pragma once

#include "util/persistence/Model.h"
#include "util/time/Timers.h"

namespace Ostrevan::HalvexShared {

// Counts a prompt's chances and showings over all runs. Every change is saved.
class CustomToastCounter {
public:
    explicit CustomToastCounter(const std::string& key) : model("CustomToast_" + key) {}

    // One chance; the outcome is recorded.
    bool ShouldShow(int minTimesBeforeFirstShow, int minFurtherTimesBeforeSecondShow, int maxPerSession,
                    int maxShows, float minSecondsBetweenInSameSession);
    // With a fresh counter, which the limits of a session never hold back.
    static bool ShouldShowForKey(const std::string& key, auto... limits) {
        return CustomToastCounter(key).ShouldShow(limits...);
    }
    void ResetCounts();
    static void ResetCountsForKey(const std::string& key) { CustomToastCounter(key).ResetCounts(); }

    int NumShows() const { return model.GetInt("NumShows"); }
    int NumTimesSinceLastShow() const { return model.GetInt("NumTimesSinceLastShow"); }
    void SetNumShows(int n) { Store("NumShows", n); }
    void SetNumTimesSinceLastShow(int n) { Store("NumTimesSinceLastShow", n); }
    std::string GetStringForDebug() const;

private:
    void Store(const char* name, int value);

    TimerExAppPauses timeSinceLastShow;
    Model model;
    int numShowsThisSession = 0;
};

// Whether a finger is on the screen, or lately was. Poll it in every frame.
class UserActiveChecker {
public:
    explicit UserActiveChecker(int activityThresholdMs) : activityThresholdMs(activityThresholdMs) {}
    bool IsActive();

private:
    TimerExcludingAppPauses timeSinceLastTouch;
    bool lastTouchWasTouchEnded = false;
    int activityThresholdMs;
    bool hadAnyTouch = false;
};

} // namespace Ostrevan::HalvexShared
