// A colour with channels from 0 to 1, not premultiplied.
#pragma once

#include "runtime/math/Vector.h"

#include <cstdint>

// Calculates with four channels alike, alpha included. Results are not clamped and may leave the
// range from 0 to 1; Lerp clamps only its t.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    // From 0xRRGGBB, as designers write it.
    static constexpr Color Hex(std::uint32_t rgb, float alpha = 1) {
        // 0xFF8000 gives 1, 128 / 255 or about 0.502, and 0. Bits above the lowest 24 are masked
        // away.
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr bool operator==(Color o) const {
        // Equal means a distance below 0.00001 over all four channels, so that rounding does not
        // make colours differ.
        const Color d = *this - o;
        return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f;
    }
};

// Blends two colours; t is clamped between 0 and 1.
inline constexpr Color Lerp(Color from, Color to, float t) { return from + (to - from) * Clamp01(t); }
