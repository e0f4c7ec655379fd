#include "runtime/ui/TouchGuard.h"

#include "runtime/object/World.h"

DESCRIBE(TouchGuard, Graphic) { FIELDS(seconds); }

void TouchGuard::Renew() {
    left_ = seconds;
    countedIn_ = TheWorld().clock.frame;
}

// Nobody sees a screen while the app is in the background, nor while its first frame is still being made.
void TouchGuard::CountDown() {
    constexpr float longestFrame = 0.1f;
    const Clock& clock = TheWorld().clock;
    if (std::exchange(countedIn_, clock.frame) != clock.frame)
        left_ -= std::min(clock.unscaledDelta, longestFrame);
}

bool TouchGuard::Catches(Vec2, const Rect&) {
    constexpr float rounding = 1e-5f; // sums of frame times fall short by a hair
    CountDown();
    return touchable && left_ > rounding;
}
