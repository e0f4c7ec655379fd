#pragma once

#include "runtime/math/Vector.h"

#include <string_view>

namespace Ostrevan::Shared::Utils {

struct EventSystemUtil {
    // Whether a finger there, in pixels, would hit an interface element of that layer. The element's own
    // layer counts, not its parents'; buttons made from frames/templates/Button.yaml are on "UI".
    static bool IsOverUI(std::string_view uiLayerName, Vec2 position);
};

} // namespace Ostrevan::Shared::Utils
