#pragma once

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>

namespace Ostrevan::HalvexShared {

// An IEEE 754 binary16.
struct Half {
    std::uint16_t bits = 0;

    // Rounds halves away from zero. The multiplication rebiases the exponent and needs subnormals, so no
    // fast-math.
    static Half From(float value) {
        const auto single = std::bit_cast<std::uint32_t>(value);
        const std::uint32_t magnitude = single & 0x7FFFF000, sign = single >> 16 & 0x8000;
        if (magnitude > 0x7F800000) return {std::uint16_t(0x7E00 | sign)};
        const auto rebiased = std::bit_cast<std::uint32_t>(std::bit_cast<float>(magnitude) * 0x1p-112f);
        return {std::uint16_t(std::min((rebiased + 0x1000) >> 13, 0x7C00u) | sign)};
    }

    float ToFloat() const {
        const std::uint32_t magnitude = (bits & 0x7FFFu) << 13;
        const bool isFinite = (bits & 0x7C00) != 0x7C00;
        const float value = isFinite ? std::bit_cast<float>(magnitude) * 0x1p112f
                                     : std::bit_cast<float>(magnitude | 0x7F800000);
        return bits & 0x8000 ? -value : value;
    }
};

} // namespace Ostrevan::HalvexShared
