// Turns one finger's stroke, or its tap, into a direction. Poll it in every frame:
//
//   if (swipes->GetSwipe(SwipeDetector::AllowedPlanes::Horizontal).x < 0) NextPage();
//
// Distances are virtual units, 1242 across the screen's shorter side. Times are seconds of the world's
// monotonic clock. A stroke must be the longer the more diagonal it is and the sooner it follows another.
#pragma once

#include "framework/values/WeightedAverage.h"
#include "util/checks/DebugOptions.h"
#include "util/time/Timers.h"
#include "util/ui/input/DragManager.h"

namespace Ostrevan::HalvexShared {

enum class SwipeType { Swipe, Tap, SwipeOrTap };
ENUM_NAMES(SwipeType, Swipe, Tap, SwipeOrTap)

class SwipeDetector : public Component {
public:
    enum class AllowedPlanes { Horizontal, Vertical, Both };
    struct PosAndTime {
        Vec2 pos;
        double time = 0;

        bool operator==(const PosAndTime&) const = default;
        std::string ToString() const;
    };
    struct TouchInf {
        Vec2 position;
        Touch::Phase phase;
        float deltaTime;
    };

    bool detectSwipeOnlyAfterRelease = false;
    SwipeType swipeType = SwipeType::Swipe;
    bool requireFingerUpBetweenSwipes = true;
    bool beforeFingerUpIncreaseThresholdIfAllowing = false;
    bool tapControlsAlwaysLeadToChangeInDirection = true; // with one plane, by the half of the screen
    bool verbose = false;
    DragManager dragManager;
    float swipeDistanceThreshold = 40;
    float swipeTimeThreshold = 0.3f;
    float increaseThresholdAsNotTouchUpAmount = 1.25f;
    std::optional<DebugOptions> debugOptions;

    // Zero for none. The planes only bear on taps; the two directions need a longer stroke.
    Vec2Int GetSwipe(AllowedPlanes allowedPlanes, bool lowerThreshold = false,
                     std::optional<Vec2Int> incThreshForDir1 = {},
                     std::optional<Vec2Int> incThreshForDir2 = {}, Callback<void()> onDiagonalSwipe = {});
    void EndAnyDrag() { dragManager.EndAnyDrag(); }
    // "hh:mm:ss.fff"
    static std::string TimeToString(double seconds);

    void OnStarted() override { debugOptions.emplace(); }
    void OnAppPaused(bool) override { dragManager.GameIsAboutToPause(); }

private:
    TouchInf Translate(const Touch& touch);
    Vec2Int Detect(AllowedPlanes allowedPlanes, bool lowerThreshold);
    float Threshold(Touch::Phase phase, bool lowerThreshold) const;
    Vec2Int CheckSwipe(PosAndTime from, Touch::Phase phase, bool lowerThreshold) const;
    Vec2Int NoteSwipe(Vec2Int swipe);
    Vec2Int CheckTap(AllowedPlanes allowedPlanes) const;
    bool LooksLikeFailedSwipe(Vec2Int tap) const;
    bool IsHarder(Vec2Int direction) const {
        return direction == incThreshDir1 || direction == incThreshDir2;
    }
    float TapShare() const { return 1 - recentSwipeRatio.Average(); }

    static constexpr double never = -1e9;
    PosAndTime fingerDown, fingerUp;
    int alreadySwipedN = 0; // results during this touch
    Vec2 prevFingerDown, prevFingerUp;
    double previousSwipeFromSwipeTime = never, prevPrevSwipeFromSwipeTime = never;
    WeightedAverage recentSwipeRatio{0.82f, 0.5f, 16}; // swipes among swipes and taps
    std::vector<PosAndTime> touchPositions;
    std::optional<Vec2Int> incThreshDir1, incThreshDir2;
    Callback<void()> onDiagonalSwipe;
    Vec2 virtualScreen{1242, 2688};
};

// Finds short, still touches of the first finger. Poll it in every frame.
class TapDetector {
public:
    // Where a tap has just ended. In pixels and seconds.
    std::optional<Vec2> CheckForTap(bool ignoreIfOnUIElement, float maxMove, float maxTime);

private:
    std::optional<int> firstFinger; // while it is down
    TimerExcludingAppPauses timeSinceTapStart;
    bool ignoringThisTap = true;
    Vec2 tapStartPos;
};

} // namespace Ostrevan::HalvexShared
