/*
 * Follows one finger from its first touch until it leaves. DragManager offers new touches to a
 * callback and makes a DragTracker for the first one accepted; from then on each Check passes on
 * the tracker's touch, until the drag ends. The tracker wants to be asked every frame, because it
 * compares the present touches with those of its last call. While their number stays the same it
 * goes by the finger's id; when the number changes it can go by position instead, as ids may have
 * moved to other fingers.
 */
#include "util/ui/input/DragManager.h"

#include "runtime/base/Text.h"
#include "util/checks/PrefixedLog.h"
#include "util/ui/input/TouchExtensions.h"

namespace Ostrevan::HalvexShared {

// ---- One drag ----

DragTracker::DragTracker(const Touch& touch, bool avoidSwitchingFingers, bool allowingStartWithNonTouchDown)
    : fingerId(touch.finger),
      lastPosition(touch.point),
      avoidSwitchingFingers(avoidSwitchingFingers),
      lastFrameCount(TheWorld().clock.frame) {
    if (!allowingStartWithNonTouchDown) Enforce::Equal(touch.phase, Touch::Phase::Began);
}

bool DragTracker::Cancel(Touch& touch) {
    // The caller gets a bare touch with nothing but the phase, not the place where the drag was.
    touch = {.phase = Touch::Phase::Canceled};
    wasCanceled = true;
    return isStillDragging = false;
}

// False if it was this finger that left.
bool DragTracker::FindFingerAgain(std::span<const Touch> touches) {
    // Needs at least one touch; IsStillDragging cancels before this if there are none.
    const Touch& nearest = *std::ranges::min_element(
        touches, {}, [&](const Touch& each) { return (each.point - lastPosition).Length(); });
    if (touches.size() < prevTouches.size()) {
        float toOwn = INFINITY, toOthers = INFINITY;
        for (const Touch& before : prevTouches) {
            float& least = before.finger == fingerId ? toOwn : toOthers;
            least = std::min(least, (before.point - nearest.point).Length());
        }
        // Say the nearest touch is 50 from where this finger was and 30 from where another was: 50
        // > 37.5, so it is the other one, and this finger has left. At 35 the drag would go on,
        // since the factor favours the own finger.
        if (toOwn > 1.25f * toOthers) return false;
    }
    fingerId = nearest.finger;
    return true;
}

bool DragTracker::IsStillDragging(Touch& touch) {
    // Read and cleared at once, so a pause cancels a single call. It comes before the frame check,
    // which a pause might otherwise upset.
    if (std::exchange(justPaused, false)) return Cancel(touch);
    const std::int64_t frame = TheWorld().clock.frame;
    Enforce::True(isStillDragging,
                  "IsStillDragging shouldn't be being called after it returned false previously!");
    // In frame 10 a last call in frame 9 or 10 passes, while one in frame 8 is reported.
    Enforce::LessThanOrEqual(frame - 1, lastFrameCount,
                             "Missed a frame - can't guarantee correct behaviour if not called every frame!");
    lastFrameCount = frame;

    touch = {};
    const std::span<const Touch> touches = input->AllTouches();
    if (avoidSwitchingFingers && !prevTouches.empty() && touches.size() != prevTouches.size()) {
        if (touches.empty()) {
            PrefixedLog("DragTracker.IsStillDragging()")
                .Error("#TOUCH_RED - No touches now, but didn't finish on previous frame?");
            return Cancel(touch);
        }
        if (!FindFingerAgain(touches)) return isStillDragging = false;
    }

    auto matching = std::views::filter(touches, [&](const Touch& each) { return each.finger == fingerId; });
    const auto whatIsThere = [&] {
        using TouchExtensions::AsString;
        return Format("No matching touches - fingerId:{0}, isStillDragging:{1}, "
                      "matchingTouches: {2}, touches: {3}, InputUtil.Touches:{3}",
                      fingerId, isStillDragging, AsString(std::vector(matching.begin(), matching.end())),
                      AsString(touches));
    };
    // No match, or more than one, ends the drag. The touch handed out is then the empty one from
    // above, while lastTouch keeps the last that was found.
    if (!Enforce::Equal(std::ranges::distance(matching), 1, whatIsThere)) return isStillDragging = false;

    touch = lastTouch = matching.front();
    wasCanceled |= touch.phase == Touch::Phase::Canceled;
    lastPosition = touch.point;
    prevTouches.assign(touches.begin(), touches.end());
    return isStillDragging = touch.IsDown();
}

// ---- One drag after the other ----

bool DragManager::GetTouch(Touch& touch, GotTouch touchIsOk) {
    bool received = false;
    CheckForTouch([&](const Touch& got) {
        touch = got;
        received = true;
        return !touchIsOk || touchIsOk(got);
    });
    return received;
}

void DragManager::Check(GotTouch gotTouch, bool allowStartWithNonTouchDown, bool endsOnLastTouch) {
    if (dragTracker) {
        Touch touch;
        const bool goesOn = dragTracker->IsStillDragging(touch);
        // On the last call the touch may be empty or cancelled; endsOnLastTouch gives the last one
        // found instead. The callback's answer counts only when a drag is to start.
        gotTouch(!goesOn && endsOnLastTouch ? Touch(dragTracker->LastTouch()) : touch);
        if (!goesOn) EndAnyDrag();
        return;
    }
    for (const Touch& touch : DragTracker::GetBeganTouches(allowStartWithNonTouchDown)) {
        // Swallows one new touch and clears itself; other touches of this frame are not offered
        // either.
        if (std::exchange(IgnoreNextTouch, false)) return;
        if (!gotTouch(touch)) continue;
        dragTracker.emplace(touch, true, allowStartWithNonTouchDown);
        return;
    }
    // Reached when no drag has started. A finger that ends now uses up the flag, so that it does
    // not swallow a later touch.
    if (std::ranges::any_of(input->AllTouches(), TouchExtensions::IsEndOrCancel)) IgnoreNextTouch = false;
}

} // namespace Ostrevan::HalvexShared
