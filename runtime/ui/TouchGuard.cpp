#include "runtime/ui/TouchGuard.h"

#include "runtime/object/World.h"

DESCRIBE(TouchGuard, Graphic) { FIELDS(seconds); }

// Nobody sees a screen while the app is in the background.
static double SecondsInFront() { return TheWorld().clock.unscaledNow - TheWorld().clock.slept; }

void TouchGuard::Renew() { renewedAt_ = SecondsInFront(); }

bool TouchGuard::Catches(Vec2, const Rect&) {
    constexpr double rounding = 1e-5; // sums of frame times fall short by a hair
    return touchable && SecondsInFront() + rounding < renewedAt_ + seconds;
}
