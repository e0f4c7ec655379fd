/*
 * Follows one finger and turns its path, or its tap, into a unit direction, and separately finds
 * short, still taps. GetSwipe stores the options of the call, then Detect converts the touch to
 * virtual units, tries a swipe, and on the lift falls back to a tap. The share of swipes among
 * recent results links the two: it shifts the limits of both and can dismiss a tap as a failed
 * swipe. The checks read stroke ends and times from members, so Detect updates these first.
 */
#include "util/ui/input/SwipeDetector.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "util/checks/Enforce.h"
#include "util/ui/input/TouchExtensions.h"

namespace Ostrevan::HalvexShared {

using Phase = Touch::Phase;

DESCRIBE(Ostrevan::HalvexShared::SwipeDetector, Component) {
    FIELDS(detectSwipeOnlyAfterRelease, swipeType, requireFingerUpBetweenSwipes,
           beforeFingerUpIncreaseThresholdIfAllowing, tapControlsAlwaysLeadToChangeInDirection, verbose,
           swipeDistanceThreshold, swipeTimeThreshold, increaseThresholdAsNotTouchUpAmount);
}

static constexpr Vec2Int NONE{0, 0};
static Vec2Int Sideways(float x) { return {x < 0 ? -1 : 1, 0}; }
static Vec2Int Upright(float y) { return {0, y < 0 ? -1 : 1}; }

std::string SwipeDetector::TimeToString(double seconds) {
    // Whole milliseconds come first, so that rounding carries into the seconds. The hour runs from
    // 1 to 12: 3661.5 seconds give 01:01:01.500, and 0 gives 12:00:00.000.
    const long long ms = std::llround(seconds * 1000);
    char text[48];
    std::snprintf(text, sizeof text, "%02lld:%02lld:%02lld.%03lld", (ms / 3600000 + 11) % 12 + 1,
                  ms / 60000 % 60, ms / 1000 % 60, ms % 1000);
    return text;
}

std::string SwipeDetector::PosAndTime::ToString() const {
    return "PosAndTime { pos = " + PlainText(pos) + ", time = " + TimeToString(time) + " }";
}

// ---- A frame ----

Vec2Int SwipeDetector::GetSwipe(AllowedPlanes allowedPlanes, bool lowerThreshold,
                                std::optional<Vec2Int> incThreshForDir1,
                                std::optional<Vec2Int> incThreshForDir2, Callback<void()> onDiagonal) {
    incThreshDir1 = incThreshForDir1;
    incThreshDir2 = incThreshForDir2;
    onDiagonalSwipe = onDiagonal;
    const Vec2Int result = Detect(allowedPlanes, lowerThreshold);
    // Counted after Detect, so a result does not raise its own threshold. Taps count too.
    if (result != NONE) ++alreadySwipedN;
    return result;
}

SwipeDetector::TouchInf SwipeDetector::Translate(const Touch& touch) {
    const Vec2 screen = drawing->ScreenSize();
    // On 1080 by 1920 pixels the ratio is 1.15 and the virtual screen 1242 by 2208. Both are
    // worked out anew for each touch, so a resized screen is followed, and CheckTap relies on the
    // stored size.
    const float ratio = 1242 / std::min(screen.x, screen.y);
    virtualScreen = screen * ratio;
    const Vec2 position = touch.point * ratio;
    const auto warn = [&](const char* axis, const char* side, float Vec2::* along) {
        if (position.*along <= virtualScreen.*along) return;
        Shared::Log::Warning(Format(
            "{0} out of bounds!? t.pos:{2}, ti.pos:{3}, screen{1}:{4}, virtualScreen{1}:{5}, ratio:{6}", axis,
            side, PlainText(touch.point), PlainText(position), screen.*along, virtualScreen.*along, ratio));
    };
    warn("x", "W", &Vec2::x);
    warn("y", "H", &Vec2::y);
    return {position, touch.phase, TheWorld().clock.unscaledDelta};
}

Vec2Int SwipeDetector::Detect(AllowedPlanes allowedPlanes, bool lowerThreshold) {
    Touch raw;
    if (!dragManager.GetTouch(raw)) return NONE;
    const TouchInf touch = Translate(raw);
    const PosAndTime here{touch.position, TheWorld().clock.unscaledNow};
    if (touch.phase == Phase::Began) {
        // The ends of the last stroke are saved before they are overwritten, as
        // LooksLikeFailedSwipe measures from their midpoint.
        prevFingerDown = fingerDown.pos;
        prevFingerUp = fingerUp.pos;
        fingerDown = fingerUp = here;
        alreadySwipedN = 0;
        touchPositions.clear();
        return swipeType == SwipeType::Tap ? CheckTap(allowedPlanes) : NONE;
    }
    if (swipeType == SwipeType::Tap) return NONE;
    if (touch.phase != Phase::Ended && (touch.phase != Phase::Moved || detectSwipeOnlyAfterRelease))
        return NONE;
    fingerUp = here;

    if (!requireFingerUpBetweenSwipes) {
        // Goes from the newest point back, so the shortest recent piece that passes wins. The
        // points lie in time order, so the first one that is too old ends the search.
        for (const PosAndTime& from : std::views::reverse(touchPositions)) {
            if (here.time - from.time > swipeTimeThreshold) break;
            const Vec2Int swipe = CheckSwipe(from, touch.phase, lowerThreshold);
            if (swipe == NONE) continue;
            fingerDown = from;
            return NoteSwipe(swipe);
        }
        touchPositions.push_back(here);
        // The landing point is not in the list, so it is tried below, but only until the first
        // result. Later strokes must start from points recorded after the last swipe.
        if (alreadySwipedN > 0) return NONE;
    }
    if (const Vec2Int swipe = CheckSwipe(fingerDown, touch.phase, lowerThreshold); swipe != NONE)
        return NoteSwipe(swipe);

    const Vec2Int tap = touch.phase == Phase::Ended ? CheckTap(allowedPlanes) : NONE;
    if (tap == NONE) return NONE;
    // Judged before this tap enters the average. A dismissed tap enters it as well, so repeated
    // tapping lowers the swipe share until taps count again.
    const bool isDoubtful = LooksLikeFailedSwipe(tap);
    recentSwipeRatio.Add(0);
    return isDoubtful ? NONE : tap;
}

// ---- Swipes ----

float SwipeDetector::Threshold(Phase phase, bool lowerThreshold) const {
    float threshold = swipeDistanceThreshold * 1.04f;
    if (swipeType == SwipeType::SwipeOrTap) threshold *= 1 + 0.2f * TapShare();
    if (alreadySwipedN > 0) threshold *= 1.25f;
    if (phase == Phase::Moved && beforeFingerUpIncreaseThresholdIfAllowing)
        threshold *= increaseThresholdAsNotTouchUpAmount;
    if (lowerThreshold) threshold *= 0.67f;

    const float sinceLast = float(fingerUp.time - previousSwipeFromSwipeTime);
    const float sinceLastButOne = float(fingerUp.time - prevPrevSwipeFromSwipeTime);
    // More than one result is possible here only when swipes may follow without a lift. With 0.1
    // seconds since the last swipe and 0.3 since the one before, the factors are 1.25 above,
    // 1.3825 and 1.223 here, and 1.168 below, which turns 41.6 units into about 103.
    if (alreadySwipedN > 1) {
        if (sinceLastButOne < 0.5f && sinceLast < 0.25f) threshold *= 1 + 2.55f * (0.25f - sinceLast);
        if (sinceLastButOne < 0.3333f && sinceLast < 0.17f) threshold *= 1.02f + 2.9f * (0.17f - sinceLast);
    }
    // This one applies across touches too. Before the first swipe the stored times lie so far back
    // that it adds nothing.
    if (sinceLast < 0.17f) threshold *= 1 + 2.4f * (0.17f - sinceLast);
    return threshold;
}

// `straightness` is the way along an axis over the way across it.
static bool IsLongEnough(float distance, float straightness, float threshold, bool isRepeated) {
    // Each row trades straightness for length. With a threshold of 41.6, a straightness of 1.5
    // passes the row that asks for 1.45, so the stroke must exceed about 54.9 units. At 1.35 or
    // less no length is enough.
    static constexpr std::pair<float, float> rows[] = {{1, 2.3f},     {1.07f, 2.1f},  {1.14f, 1.85f},
                                                       {1.24f, 1.6f}, {1.32f, 1.45f}, {1.47f, 1.4f},
                                                       {1.7f, 1.35f}};
    return std::ranges::any_of(rows, [&](const auto& row) {
        const auto [factor, leastStraightness] = row;
        const float longer = isRepeated && factor > 1 ? (factor - 1) * 1.2f + 1.005f : factor;
        return std::abs(distance) > threshold * longer && straightness > leastStraightness;
    });
}

Vec2Int SwipeDetector::CheckSwipe(PosAndTime from, Phase phase, bool lowerThreshold) const {
    const bool isRepeated = alreadySwipedN > 0;
    if (isRepeated && requireFingerUpBetweenSwipes) return NONE;
    if (fingerUp.time - from.time > swipeTimeThreshold) return NONE;

    const Vec2 way = fingerUp.pos - from.pos;
    // 10000 stands for a perfectly straight stroke and avoids a division by zero. Otherwise the
    // two ratios are inverses, so at most one axis can pass.
    float h = way.y == 0 ? 10000 : std::abs(way.x / way.y), v = way.x == 0 ? 10000 : std::abs(way.y / way.x);
    const Vec2Int candidate = h > 1.1f ? Sideways(way.x) : v > 1.1f ? Upright(way.y) : NONE;
    const float threshold = Threshold(phase, lowerThreshold) * (IsHarder(candidate) ? 1.36f : 1);
    for (float* ratio : {&h, &v})
        if (isRepeated && *ratio > 1) *ratio = (*ratio - 1) * 0.95f + 0.975f;

    if (IsLongEnough(way.x, h, threshold, isRepeated)) return Sideways(way.x);
    if (IsLongEnough(way.y, v, threshold, isRepeated)) return Upright(way.y);
    if (h < 1.2f && v < 1.2f && phase == Phase::Ended) onDiagonalSwipe();
    return NONE;
}

Vec2Int SwipeDetector::NoteSwipe(Vec2Int swipe) {
    recentSwipeRatio.Add(1);
    touchPositions.clear();
    prevPrevSwipeFromSwipeTime = std::exchange(previousSwipeFromSwipeTime, fingerUp.time);
    return swipe;
}

// ---- Taps ----

Vec2Int SwipeDetector::CheckTap(AllowedPlanes allowedPlanes) const {
    if (swipeType == SwipeType::Swipe || fingerUp.time - previousSwipeFromSwipeTime < 0.15) return NONE;
    if (swipeType == SwipeType::SwipeOrTap) {
        const Vec2 way = fingerUp.pos - fingerDown.pos;
        // With a tap share of 0.5 a tap must move less than 44 units and, below, last less than
        // 0.325 seconds. The more taps there were lately, the more room they get.
        if (std::max(std::abs(way.x), std::abs(way.y)) >= swipeDistanceThreshold * (0.9f + 0.4f * TapShare()))
            return NONE;
        if (fingerUp.time - fingerDown.time >= 0.25f * (1 + 0.6f * TapShare())) return NONE;
    }
    const Vec2 offset = (fingerDown.pos * 2 + fingerUp.pos) / 3 - virtualScreen / 2;
    if (tapControlsAlwaysLeadToChangeInDirection && allowedPlanes != AllowedPlanes::Both)
        return allowedPlanes == AllowedPlanes::Vertical ? Upright(offset.y) : Sideways(offset.x);

    // On 1242 by 2688 the mean is 1965, so a tap 500 right of the middle and 700 above it gives
    // 0.403 against 0.356 and goes right. Within a tenth on both axes there is no answer.
    const float mean = (virtualScreen.x + virtualScreen.y) / 2; // stands for the longer side
    const float x = std::abs(offset.x) / std::min(virtualScreen.x, mean);
    const float y = std::abs(offset.y) / std::min(virtualScreen.y, mean);
    if (x < 0.1f && y < 0.1f) return NONE;
    return x > y ? Sideways(offset.x) : Upright(offset.y);
}

// Who nearly always swipes, and taps where the last stroke was, has hardly meant it.
bool SwipeDetector::LooksLikeFailedSwipe(Vec2Int tap) const {
    static constexpr std::pair<float, float> bounds[] = {
        {0.88f, 80}, {0.9f, 90}, {0.92f, 100}, {0.94f, 110}, {0.955f, 120}, {0.97f, 130}, {0.98f, 140}};
    const float ratio = recentSwipeRatio.Average();
    if (ratio > 0.85f && IsHarder(tap)) return true;
    // With a swipe share of 0.95 the rows up to 0.94 apply, so a scaled distance under 110, or
    // about 147 virtual units, dismisses the tap.
    const float distance = 0.75f * (fingerUp.pos - (prevFingerDown + prevFingerUp) / 2).Length();
    return std::ranges::any_of(bounds,
                               [&](const auto& row) { return ratio > row.first && distance < row.second; });
}

std::optional<Vec2> TapDetector::CheckForTap(bool ignoreIfOnUIElement, float maxMove, float maxTime) {
    // Fingers have any numbers here: the first is the one that lands while none is followed.
    if (firstFinger && std::ranges::count(input->AllTouches(), *firstFinger, &Touch::finger) == 0)
        firstFinger.reset();
    for (const Touch& touch : input->AllTouches()) {
        // While no finger is followed, value_or matches whichever lands. Otherwise a second finger
        // is passed over until the followed one has left the list.
        if (touch.phase == Phase::Began && firstFinger.value_or(touch.finger) == touch.finger) {
            firstFinger = touch.finger;
            timeSinceTapStart.Reset();
            ignoringThisTap = false;
            tapStartPos = touch.point;
        }
        if (touch.finger != firstFinger || touch.phase == Phase::Began || touch.phase == Phase::Resting)
            continue;
        // This holds until the next landing: a finger that strays too far and comes back stays
        // ignored.
        ignoringThisTap = ignoringThisTap || touch.phase == Phase::Canceled ||
                          (touch.point - tapStartPos).Length() > maxMove ||
                          timeSinceTapStart.Seconds() > maxTime ||
                          (ignoreIfOnUIElement && TouchExtensions::IsOverUI(touch));
        // The exchange closes the tap, so a lift that is still listed in a later frame is not
        // reported twice.
        if (touch.phase == Phase::Ended && !std::exchange(ignoringThisTap, true)) return touch.point;
    }
    return {};
}

} // namespace Ostrevan::HalvexShared
