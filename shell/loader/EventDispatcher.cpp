/*
 * Turns a drag threshold in pixels into a share of the screen's shorter side, anew in each frame.
 */
#include "shell/loader/EventDispatcher.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Pointers.h"

namespace Ostrevan::Shared::Loader {

DESCRIBE(Ostrevan::Shared::Loader::EventDispatcher, Component) { FIELDS(dragThreshold); }

void EventDispatcher::ScaleDragThreshold(float dpi) {
    constexpr float USUAL_DPI = 160;
    // At 320 dpi 10 pixels become 20; at 120 dpi they would become 7, so 10 stays.
    dragThreshold = std::max(dragThreshold, int(dpi * float(dragThreshold) / USUAL_DPI));
    Apply();
}

// The screen may have changed its size.
void EventDispatcher::Apply() const {
    const Vec2 screen = drawing->ScreenSize();
    pointers->dragThreshold = float(dragThreshold) / std::max(1.0f, std::min(screen.x, screen.y));
}

} // namespace Ostrevan::Shared::Loader
