// A hint that shows when the player seems confused or stuck, and never right after they did the right thing.
//
//   isLegal ? hint.OnCorrectEvent() : hint.OnConfusedInputEvent({.maxShowsPerGame = 2});
#pragma once

#include "util/collections/RollingWindow.h"
#include "util/ui/toasts/Toast.h"
#include "util/ui/tweens/ObjWith.h"

namespace Ostrevan::HalvexShared {

// Counts events, and knows when the last 16 were.
class EventCounter {
public:
    void AddEvent();
    void Clear() { *this = {}; }
    std::int64_t LastTimeMsOrMax() const { return LastTime ? LastTime->Ms() : NEVER_MS; }
    // 0 is the latest.
    std::int64_t TimeMsOrMaxForNBack(int n) const;

    int Count = 0;
    std::optional<Timer> LastTime;

private:
    RollingWindow<Timer> lastTimes{16};
};

// How one confused input is judged.
struct Confusion {
    std::string textOverride;
    // Whether it may show as a last resort to somebody who has got it right before.
    bool allowFinalCaseAfterCorrectEvents = false;
    // Repeated mistakes show it while it has had fewer showings: in all runs, and through this object.
    int limitForSecondCase = 4, limitForSecondCasePerGame = 2;
    Callback<void()> onChoseToShow, onChoseNotToShow, onHide;
    int maxShowsPerGame = 9999;
    int waitExtraNEventsBeforeConsider = 0;
    bool preventAutoTranslate = false;
};

class SmartToast : public Referable {
public:
    // `parent` hosts its delayed work.
    SmartToast(Component& parent, ToastModel& toastModel, std::string key, std::string message,
               float duration, float extendHeight = 0, float yOffset = 0, bool landscape = false,
               float opacity = 1, bool trackNumCorrectEver = false, bool limitYOffsetToNotBeTooHigh = false);

    void OnCorrectEvent();
    // Decides 0.1 s later, as the same input may yet turn out to be correct.
    void OnConfusedInputEvent(Confusion confusion = {});
    // Only after more than n of them since the last correct one.
    void CallOnConfusedAfter(int n, int minNBetweenShows, Confusion confusion = {});
    // More patient on higher levels.
    void OnConfusedInputEventConsideringLevel(int level, bool considerLevel, int minN, int minNBetweenShows,
                                              Confusion confusion = {});

    // In every frame. The higher the factor, the sooner idling counts as confusion; from -1 down never.
    void OnTickForStuckConsideration(float stucknessFactor);
    void OnCorrectInputForStuckConsideration();
    void OnLevelStartForStuckConsideration() { timeSinceLevelStart.Reset(); }

    bool JustShowToast(const std::string& textOverride = {}, Callback<void()> onHide = {},
                       std::optional<float> yOffsetOverride = {}, Callback<bool()> shouldIgnoreTouch = {},
                       bool userHidingDisabled = false);
    void PointAt(ObjWithSceneObject target, PointDir dir);
    void DontPointAtAnything() { pointAt = nullptr; }

    HalvexShared::Toast& Toast() { return toast; }
    int NumShows() const { return toast.GetNumShows(); }
    void AddToShowCount() { toast.AddToShowCount(); }
    const std::string& Text() const { return toast.Text(); }
    int NumCorrectThisSession() const { return correctEvents.Count; }
    int NumConfusedThisSession() const { return confusedEvents.Count; }
    int NumCorrectEver() const;
    // The name of its entry in the toast's model.
    std::string NumCorrectKey() const { return toast.Key() + "_numCorrect"; }

private:
    bool Decide(const Confusion& confusion);
    bool ShouldShow(const Confusion& confusion) const;

    HalvexShared::Toast toast;
    EventCounter correctEvents, confusedEvents;
    int nConfusedSinceCorrect = 0, nTimesSinceCorrect = 0;
    Ref<Component> parent;
    Ref<Object> pointAt;
    PointDir pointAtDir = PointDir::DownRight;
    bool trackNumCorrectEver;
    int numCorrectEver = 0;
    NullableTimerExAppPauses timeSinceLastTap, timeSinceLastGoodTap, timeSinceLevelStart;
    bool stuckShownAlreadySinceLastInput = false;
};

} // namespace Ostrevan::HalvexShared
