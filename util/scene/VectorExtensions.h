/*
 * Small pure functions on vectors and colours: replacing or shifting single coordinates, ratios, a
 * rotation from a direction, blending per axis and a hex form of a colour. Arguments come by value
 * and the result is a new value, so a caller has to store what it gets back. The object helpers
 * build on these to change one coordinate of a position or to turn an object along a direction.
 */
#pragma once

#include "runtime/math/Color.h"
#include "runtime/math/Rotation.h"
#include "util/text/PlainText.h"

#include <cstdio>

namespace Ostrevan::HalvexShared {

namespace VectorExtensions {
constexpr Vec3 WithX(Vec3 v, float x) { return {x, v.y, v.z}; }
constexpr Vec3 WithY(Vec3 v, float y) { return {v.x, y, v.z}; }
constexpr Vec3 WithZ(Vec3 v, float z) { return {v.x, v.y, z}; }
constexpr Vec3 WithXY(Vec3 v, float x, float y) { return {x, y, v.z}; }
constexpr Vec3 WithXY(Vec3 v, float value) { return {value, value, v.z}; }
constexpr Vec3 AddX(Vec3 v, float x) { return {v.x + x, v.y, v.z}; }
constexpr Vec3 AddY(Vec3 v, float y) { return {v.x, v.y + y, v.z}; }
constexpr Vec3 AddZ(Vec3 v, float z) { return {v.x, v.y, v.z + z}; }

constexpr Vec2 WithX(Vec2 v, float x) { return {x, v.y}; }
constexpr Vec2 WithY(Vec2 v, float y) { return {v.x, y}; }
constexpr Vec2 AddX(Vec2 v, float x) { return {v.x + x, v.y}; }
constexpr Vec2 AddY(Vec2 v, float y) { return {v.x, v.y + y}; }
constexpr Vec2 AddXY(Vec2 v, float value) { return {v.x + value, v.y + value}; }

// (3, 5) becomes (5, 3).
constexpr Vec2Int WithSwappedXY(Vec2Int v) { return {v.y, v.x}; }
constexpr Vec2Int AddX(Vec2Int v, int x) { return {v.x + x, v.y}; }
constexpr Vec2Int AddY(Vec2Int v, int y) { return {v.x, v.y + y}; }

// (4, 2) gives 0.5 here and 2 below. The divisor must not be 0.
constexpr float RatioYOverX(Vec3 v) { return v.y / v.x; }
constexpr float RatioXOverY(Vec3 v) { return v.x / v.y; }

// About z. By default it turns the up axis along `dir`.
inline Quat GetRotation(Vec3 dir, float angleOff = -90) {
    // The angle of `dir` counts from the x axis, while the up axis stands at 90 degrees, hence the
    // -90: up gives 0, left gives 180 - 90 = 90. Pass 0 to turn the x axis along `dir` instead.
    // The z of `dir` plays no part.
    return Quat::AroundZ(std::atan2(dir.y, dir.x) * RADIANS_TO_DEGREES + angleOff);
}
constexpr Vec3 LerpXYZ(Vec3 a, Vec3 b, float x, float y, float z = 0.5f) {
    // Each axis has its own share, held between 0 and 1, so the result never leaves the box
    // between `a` and `b`: an x of 2 gives b.x. Left to its default, z lands halfway.
    return a + (b - a) * Vec3(Clamp01(x), Clamp01(y), Clamp01(z));
}

using Utils::AsString;
} // namespace VectorExtensions

namespace BoundsExtensions {
using Utils::AsString;
}

namespace ColorExtensions {
// "#FF8000"; nothing is clamped.
inline std::string ToHexString(Color color) {
    // 0.5 * 255 = 127.5 goes to the even 128, or 80 in hex.
    const auto channel = [](float value) { return unsigned(RoundHalfToEven(value * 255)); };
    // Unclamped channels can pass two digits: 2 gives 510, or 1FE. Even three channels of eight
    // digits, with the # and the end mark, take 26 characters and fit.
    char text[32];
    std::snprintf(text, sizeof text, "#%02X%02X%02X", channel(color.r), channel(color.g), channel(color.b));
    return text;
}
} // namespace ColorExtensions

} // namespace Ostrevan::HalvexShared
