/*
 * Passes on the touches of `input` as a span, which owns nothing.
 */
#pragma once

#include "runtime/input/Input.h"

namespace Ostrevan::Shared::Utils {

struct InputUtil {
    static std::span<const Touch> touches() { return input->AllTouches(); }
};

} // namespace Ostrevan::Shared::Utils
