#pragma once

#include "runtime/math/Vector.h"

namespace Ostrevan::Shared::Utils {

struct ScreenUtil {
    // The part of the screen that no notch and no rounded corner takes, in pixels from the bottom left.
    static Rect safeArea();
    // Of the display, in whole hertz; 60 when it does not say.
    static int refreshRate();
};

} // namespace Ostrevan::Shared::Utils
