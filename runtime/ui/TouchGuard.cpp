#include "runtime/ui/TouchGuard.h"

#include "runtime/object/World.h"

DESCRIBE(TouchGuard, Graphic) { FIELDS(seconds); }

// Nobody sees a screen while the app is in the background.
static double SecondsInFront() { return TheWorld().clock.unscaledNow - TheWorld().clock.slept; }

void TouchGuard::Renew() { renewedAt_ = SecondsInFront(); }

bool TouchGuard::Catches(Vec2, const Rect&) { return touchable && SecondsInFront() < renewedAt_ + seconds; }
