#pragma once

#include "runtime/math/Vector.h"

#include <string_view>

namespace Ostrevan::Shared::Utils {

struct EventSystemUtil {
    // Whether a finger there, in pixels, would hit an interface element of that layer.
    static bool IsOverUI(std::string_view uiLayerName, Vec2 position);
};

} // namespace Ostrevan::Shared::Utils
