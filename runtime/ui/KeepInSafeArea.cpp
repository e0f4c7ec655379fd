#include "runtime/ui/KeepInSafeArea.h"

#include "runtime/draw/Drawing.h"
#include "runtime/services/WorldServices.h"

DESCRIBE(KeepInSafeArea, Component) {
    type.Order(-999);
    type.Needs<Element>();
}

Rect KeepInSafeArea::Pixels() {
    const DeviceFacts::Insets off = services->device->SafeInsets();
    const Vec2 screen = drawing->ScreenSize();
    return {{off.left, off.bottom}, screen - Vec2(off.left + off.right, off.bottom + off.top)};
}

void KeepInSafeArea::Fit() {
    const Vec2 screen = drawing->ScreenSize();
    const Rect safe = Pixels();
    if (screen.x <= 0 || screen.y <= 0) return;
    const Vec2 part(1 / screen.x, 1 / screen.y);
    Has<Element>(object)->anchor = {safe.min * part, safe.Max() * part};
}
