/*
 * Asks the platform for the usable part of the screen and for the refresh rate of the display,
 * with 60 in place of a rate that makes no sense.
 */
#include "shared/utils/ScreenUtil.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"
#include "runtime/draw/Drawing.h"
#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"

#include <cmath>

namespace Ostrevan::Shared::Utils {

Rect ScreenUtil::safeArea() {
    const DeviceFacts::Insets insets = services->device->SafeInsets();
    const Vec2 corner{insets.left, insets.bottom};
    // On a screen 2340 high with insets of 100 at the top and 40 at the bottom, the area is 2200
    // high.
    return {corner, drawing->ScreenSize() - corner - Vec2(insets.right, insets.top)};
}

int ScreenUtil::refreshRate() {
    double rate = -1;
    try {
        rate = services->device->RefreshRate();
        // Put as a negation so that NaN is turned away too.
        if (!(rate > 0 && rate < 10000)) throw std::range_error("no rate of a display");
        Log::Info(Format("ScreenUtil: refreshRate={0}", rate));
        return int(std::nearbyint(rate)); // halves go to the even neighbour
    } catch (...) {
        Log::Error(Format("ScreenUtil: Assuming 60 Hz due to error detecting refresh rate from {0}: {1}",
                          rate, CurrentFailure()));
        return 60;
    }
}

} // namespace Ostrevan::Shared::Utils
