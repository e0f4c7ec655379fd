// Follows one finger at a time, from its landing until it lifts. Poll it in every frame:
//
//   if (Touch touch; drags.GetTouch(touch)) MoveTo(touch.point);
#pragma once

#include "runtime/base/Callback.h"
#include "runtime/input/Input.h"

#include <ranges>

namespace Ostrevan::HalvexShared {

class DragTracker {
public:
    // With avoidSwitchingFingers it goes by position when the number of fingers changes, for systems that
    // number them anew then.
    DragTracker(const Touch& touch, bool avoidSwitchingFingers, bool allowingStartWithNonTouchDown = false);

    static auto GetBeganTouches(bool allowStartWithNonTouchDown) {
        return std::views::filter(input->AllTouches(), [=](const Touch& touch) {
            return allowStartWithNonTouchDown ? touch.IsDown() : touch.phase == Touch::Phase::Began;
        });
    }

    // This frame's update. A finger that was lost gives an empty touch.
    bool IsStillDragging(Touch& touch);
    bool WasStillDragging(Vec2& position) const {
        position = lastPosition;
        return isStillDragging;
    }
    bool WasStillDragging(Touch& touch) const {
        touch = lastTouch;
        return isStillDragging;
    }
    bool WasCanceled() const { return wasCanceled; }
    Vec2 LastPosition() const { return lastPosition; }
    const Touch& LastTouch() const { return lastTouch; }
    void GameIsAboutToPause() { justPaused = true; }

private:
    bool FindFingerAgain(std::span<const Touch> touches);
    bool Cancel(Touch& touch);

    int fingerId;
    Vec2 lastPosition;
    Touch lastTouch;
    bool avoidSwitchingFingers;
    std::vector<Touch> prevTouches; // empty before the first update
    bool isStillDragging = true, wasCanceled = false;
    std::int64_t lastFrameCount;
    bool justPaused = false;
};

class DragManager {
public:
    // Its answer counts for a touch that begins: true starts the drag.
    using GotTouch = const Callback<bool(const Touch&)>&;

    bool IgnoreNextTouch = false;

    bool GetTouch(Touch& touch, GotTouch touchIsOk = {});
    // A drag that is lost or paused ends on its last real touch ...
    void CheckForTouch(GotTouch gotTouch, bool allowStartWithNonTouchDown = false) {
        Check(gotTouch, allowStartWithNonTouchDown, true);
    }
    // ... or on an empty one.
    void CheckForTouch2(GotTouch gotTouch, bool allowStartWithNonTouchDown = false) {
        Check(gotTouch, allowStartWithNonTouchDown, false);
    }
    bool AlreadyDragging() const { return dragTracker.has_value(); }
    void EndAnyDrag() { dragTracker.reset(); }
    void GameIsAboutToPause() {
        if (dragTracker) dragTracker->GameIsAboutToPause();
    }

private:
    void Check(GotTouch gotTouch, bool allowStartWithNonTouchDown, bool endsOnLastTouch);

    std::optional<DragTracker> dragTracker;
};

} // namespace Ostrevan::HalvexShared
