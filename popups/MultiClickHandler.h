// Notices several quick clicks in a row:
//
//   MultiClickHandler versionClicked{8};
//   if (versionClicked.TriggersOnClick()) ...
#pragma once

#include "runtime/object/World.h"

namespace Ostrevan::Shared::Views {

class MultiClickHandler {
public:
    // `clickTimeout` is the longest time between two clicks, in real seconds.
    explicit MultiClickHandler(int clicksToTrigger, float clickTimeout = 0.5f)
        : clicksToTrigger(clicksToTrigger),
          clickTimeout(clickTimeout) {}

    // To be asked on each click. True once there are enough; then it counts anew.
    bool TriggersOnClick() {
        const double now = TheWorld().clock.unscaledNow;
        clickedCount = now > clickedAt + clickTimeout ? 1 : clickedCount + 1;
        clickedAt = now;
        if (clickedCount < clicksToTrigger) return false;
        clickedCount = 0;
        return true;
    }

private:
    int clicksToTrigger;
    float clickTimeout;
    int clickedCount = 0;
    double clickedAt = 0;
};

} // namespace Ostrevan::Shared::Views
