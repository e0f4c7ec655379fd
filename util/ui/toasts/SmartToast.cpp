/*
 * Turns a stream of right and wrong inputs into decisions about showing one hint. A wrong input
 * waits briefly, then Decide drops it if a right one came close to it, and otherwise asks
 * ShouldShow and records the mistake. Idling takes the same path: the tick reports a confused
 * input once its waits are over. Right inputs clear the counts of mistakes, while the counts of
 * showings stay with the toast.
 */
#include "util/ui/toasts/SmartToast.h"

#include "runtime/input/Input.h"
#include "util/checks/DebugOptions.h"
#include "util/scene/Utils.h"

namespace Ostrevan::HalvexShared {

// One timer goes to both places, so LastTime and the entry for n = 0 agree.
void EventCounter::AddEvent() {
    lastTimes.JustAdd(LastTime.emplace());
    ++Count;
}

// With 16 entries kept, n reaches from 0 to 15 at most; anything beyond what is stored reads as
// never.
std::int64_t EventCounter::TimeMsOrMaxForNBack(int n) const {
    return n >= 0 && n < lastTimes.Count() ? lastTimes.ToArray().rbegin()[n].Ms() : NEVER_MS;
}

SmartToast::SmartToast(Component& parent, ToastModel& toastModel, std::string key, std::string message,
                       float duration, float extendHeight, float yOffset, bool landscape, float opacity,
                       bool trackNumCorrectEver, bool limitYOffsetToNotBeTooHigh)
    : toast(toastModel, std::move(key), std::move(message), duration, extendHeight, yOffset, landscape,
            opacity, limitYOffsetToNotBeTooHigh),
      parent(parent),
      trackNumCorrectEver(trackNumCorrectEver) {
    if (trackNumCorrectEver) numCorrectEver = toastModel.GetPrefInt(NumCorrectKey());
}

int SmartToast::NumCorrectEver() const {
    Enforce::True(trackNumCorrectEver);
    return numCorrectEver;
}

// A target that is null or dead leaves the previous one in force.
void SmartToast::PointAt(ObjWithSceneObject target, PointDir dir) {
    if (!Enforce::NotNullAlive(target.sceneObject)) return;
    pointAt = target.sceneObject;
    pointAtDir = dir;
}

// Skips the judgement: no mistake is recorded and no limit asked, but the toast still counts the
// showing.
bool SmartToast::JustShowToast(const std::string& textOverride, Callback<void()> onHide,
                               std::optional<float> yOffsetOverride, Callback<bool()>,
                               bool userHidingDisabled) {
    return toast.Show({}, textOverride, pointAt, pointAtDir, onHide, userHidingDisabled, yOffsetOverride);
}

void SmartToast::OnCorrectEvent() {
    correctEvents.AddEvent();
    nConfusedSinceCorrect = nTimesSinceCorrect = 0;
    if (!trackNumCorrectEver) return;
    numCorrectEver = Shared::Models::OneMore(numCorrectEver);
    toast.Model().SetPrefInt(NumCorrectKey(), numCorrectEver);
}

// ---- Confused ----

void SmartToast::OnConfusedInputEvent(Confusion confusion) {
    if (DebugOptions::IsDebugPanelVisible()) return;
    // The Ref lets the delayed step find out that this object has gone, in which case neither
    // callback runs.
    Utils::DoAfterDelay(*parent, 0.1f, [self = Ref(this), confusion] {
        if (self) self->Decide(confusion) ? confusion.onChoseToShow() : confusion.onChoseNotToShow();
    });
}

bool SmartToast::Decide(const Confusion& confusion) {
    // Measured after the delay, so this also covers a right input shortly before the wrong one.
    // Such an input is not counted as a mistake.
    if (correctEvents.LastTimeMsOrMax() < 200) return false;
    const bool isShown =
        ShouldShow(confusion) && toast.Show({}, confusion.textOverride, pointAt, pointAtDir, confusion.onHide,
                                            false, {}, confusion.preventAutoTranslate);
    // Recorded after the judgement, and also when the hint is declined: ShouldShow must see only
    // the earlier mistakes, or its thresholds would be reached one input sooner.
    confusedEvents.AddEvent();
    ++nConfusedSinceCorrect;
    return isShown;
}

bool SmartToast::ShouldShow(const Confusion& confusion) const {
    if (toast.ShowsThisGame >= confusion.maxShowsPerGame) return false;
    const int patience = confusion.waitExtraNEventsBeforeConsider,
              mistakes = nConfusedSinceCorrect - patience;
    const bool wasNeverRight = correctEvents.Count == 0;
    // With no patience the very first mistake suffices, as none came before it; with a patience of
    // 2 it takes the third.
    if (NumShows() == 0 && mistakes >= 0 && wasNeverRight) return true;

    // If the fifth latest right input is under 14 s old, one more mistake is forgiven. Without
    // patience the hint then comes at the third mistake since the last right input, not at the
    // second.
    const int forgiven = correctEvents.TimeMsOrMaxForNBack(4) < 14000 ? 1 : 0; // who is doing well may slip
    if (mistakes > forgiven && NumShows() < confusion.limitForSecondCase &&
        toast.ShowsThisGame < confusion.limitForSecondCasePerGame &&
        confusedEvents.LastTimeMsOrMax() < correctEvents.LastTimeMsOrMax())
        return true;

    // The last resort passes over the limits of the second case, but only while the toast's model
    // has not shown this key in its lifetime.
    return confusedEvents.Count > std::max(patience + 1, 0) && !toast.GetLastShow() &&
           (wasNeverRight || (mistakes >= 2 && confusion.allowFinalCaseAfterCorrectEvents));
}

void SmartToast::CallOnConfusedAfter(int n, int minNBetweenShows, Confusion confusion) {
    if (++nTimesSinceCorrect <= n) return;
    // A showing pays back part of the count. With n = 2 and 3 between shows, the third call goes
    // through and a showing takes the count from 3 to 0, so three more calls are needed. A
    // declined one leaves the count, and the next call goes through again. The wrapped callback
    // runs only after the delayed step has found this object alive.
    confusion.onChoseToShow = [this, minNBetweenShows, then = confusion.onChoseToShow] {
        nTimesSinceCorrect = std::max(nTimesSinceCorrect - minNBetweenShows, 0);
        then();
    };
    OnConfusedInputEvent(std::move(confusion));
}

void SmartToast::OnConfusedInputEventConsideringLevel(int level, bool considerLevel, int minN,
                                                      int minNBetweenShows, Confusion confusion) {
    Enforce::GreaterThan(level, -1);
    // Levels 2 to 4 raise the minimum to at least 1, and levels from 5 up to at least 2; a larger
    // minN stands.
    if (considerLevel && level >= 2) minN = std::max(minN, level >= 5 ? 2 : 1);
    if (minN >= 1)
        CallOnConfusedAfter(minN, minNBetweenShows, std::move(confusion));
    else
        OnConfusedInputEvent(std::move(confusion));
}

// ---- Stuck ----

void SmartToast::OnTickForStuckConsideration(float stucknessFactor) {
    // Both timers run even when the factor rules out a hint, so a later change of factor finds
    // them up to date.
    if (timeSinceLevelStart.IsNull()) timeSinceLevelStart.Reset();
    if (timeSinceLastTap.IsNull() || !input->AllTouches().empty()) timeSinceLastTap.Reset();
    if (stucknessFactor <= -1 || timeSinceLevelStart.Ms() <= 13500) return;

    const float shows = float(toast.ShowsThisGame);
    // At factor 0 with no showings patience is 1: 7.5 s without a touch and 16 s since the last
    // good tap. One showing, made in this game, raises it to 1.9, or 9.75 s and 23.2 s.
    const float patience = 1 - stucknessFactor + 0.35f * (float(NumShows()) + shows) + 0.2f * shows +
                           (stuckShownAlreadySinceLastInput ? 0.3f : 0);
    if (timeSinceLastTap.Seconds() <= 5 * (1 + patience / 2)) return;
    if (timeSinceLastGoodTap.GetSeconds(INFINITY) <= 8 * (1 + patience)) return;

    OnConfusedInputEvent({.onChoseToShow = [this] { stuckShownAlreadySinceLastInput = true; }});
    // Starting the waits again keeps the next frame from reporting the same idleness. A null
    // good-tap timer stays null, since no good tap has happened yet.
    if (!timeSinceLastGoodTap.IsNull()) timeSinceLastGoodTap.Reset();
    timeSinceLastTap.Reset();
}

void SmartToast::OnCorrectInputForStuckConsideration() {
    timeSinceLastGoodTap.Reset();
    stuckShownAlreadySinceLastInput = false;
}

} // namespace Ostrevan::HalvexShared
