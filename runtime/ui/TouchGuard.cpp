#include "runtime/ui/TouchGuard.h"

#include "runtime/object/World.h"

DESCRIBE(TouchGuard, Graphic) { FIELDS(seconds); }

void TouchGuard::Renew() { renewedAt_ = TheWorld().clock.unscaledNow; }

bool TouchGuard::Catches(Vec2, const Rect&) {
    return touchable && TheWorld().clock.unscaledNow < renewedAt_ + seconds;
}
