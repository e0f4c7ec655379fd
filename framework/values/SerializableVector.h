// Vectors as plain records, for what is kept outside the running game. They turn into ordinary vectors and
// back by themselves.
#pragma once

#include "runtime/math/Vector.h"
#include "runtime/object/FieldKind.h"
#include "shared/utils/CultureInfoUtil.h"

#include <string>

namespace Detail {
// "[1.5, 2]" as the language writes numbers.
std::string VectorText(auto... parts) {
    // Asked for at each call, not kept, so the text follows the culture that is current at that
    // time.
    const Culture& culture = Ostrevan::Shared::Utils::CultureInfoUtil::current();
    // Empty text marks the first part: 1.5 gives "[1.5", then 2 adds ", 2". The fold below runs
    // from left to right, which keeps the parts in order.
    std::string text;
    const auto write = [&](auto part) {
        // `part` is taken by value, so decltype gives the plain type; for a reference the test
        // would be false even for int.
        if constexpr (std::is_integral_v<decltype(part)>)
            return culture.Write(std::int64_t(part));
        else
            return culture.Write(part);
    };
    ((text += (text.empty() ? "[" : ", ") + write(parts)), ...);
    return text + "]";
}
} // namespace Detail

struct SerializableVector2 {
    float x = 0, y = 0;

    constexpr SerializableVector2() = default;
    constexpr SerializableVector2(float x, float y) : x(x), y(y) {}
    constexpr SerializableVector2(Vec2 v) : x(v.x), y(v.y) {}
    constexpr operator Vec2() const { return {x, y}; }
    std::string ToString() const { return Detail::VectorText(x, y); }
};
RECORD_FIELDS(SerializableVector2, x, y)

struct SerializableVector3 {
    float x = 0, y = 0, z = 0;

    constexpr SerializableVector3() = default;
    constexpr SerializableVector3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr SerializableVector3(Vec3 v) : x(v.x), y(v.y), z(v.z) {}
    constexpr operator Vec3() const { return {x, y, z}; }
    std::string ToString() const { return Detail::VectorText(x, y, z); }
};
RECORD_FIELDS(SerializableVector3, x, y, z)

struct SerializableVector2Int {
    int x = 0, y = 0;

    constexpr SerializableVector2Int() = default;
    constexpr SerializableVector2Int(int x, int y) : x(x), y(y) {}
    constexpr SerializableVector2Int(Vec2Int v) : x(v.x), y(v.y) {}
    constexpr operator Vec2Int() const { return {x, y}; }
    std::string ToString() const { return Detail::VectorText(x, y); }

    // Sums wrap round; dividing by 0 gives 0.
    constexpr SerializableVector2Int operator+(SerializableVector2Int o) const {
        // Added as unsigned because overflow of int is undefined: the largest int plus 1 gives the
        // smallest.
        return {int(unsigned(x) + unsigned(o.x)), int(unsigned(y) + unsigned(o.y))};
    }
    constexpr SerializableVector2Int operator-(SerializableVector2Int o) const {
        return {int(unsigned(x) - unsigned(o.x)), int(unsigned(y) - unsigned(o.y))};
    }
    constexpr SerializableVector2Int operator/(int divisor) const {
        // Caught first, as a whole-number division by 0 is undefined.
        if (divisor == 0) return {};
        // Divided in 64 bits because the smallest int divided by -1 does not fit an int; narrowed
        // again, it gives the smallest int. Fractions are cut towards zero: -7 / 2 is -3.
        return {int(std::int64_t(x) / divisor), int(std::int64_t(y) / divisor)};
    }
    constexpr bool operator==(const SerializableVector2Int&) const = default;
    // Compares with a Vec2Int directly, as conversions exist in both directions.
    constexpr bool operator==(Vec2Int o) const { return Vec2Int(*this) == o; }
};
RECORD_FIELDS(SerializableVector2Int, x, y)

struct SerializableVector3Int {
    // Unlike SerializableVector2Int, this type has no arithmetic or comparison of its own; convert
    // it to Vec3Int for those.
    int x = 0, y = 0, z = 0;

    constexpr SerializableVector3Int() = default;
    constexpr SerializableVector3Int(int x, int y, int z) : x(x), y(y), z(z) {}
    constexpr SerializableVector3Int(Vec3Int v) : x(v.x), y(v.y), z(v.z) {}
    constexpr operator Vec3Int() const { return {x, y, z}; }
    std::string ToString() const { return Detail::VectorText(x, y, z); }
};
RECORD_FIELDS(SerializableVector3Int, x, y, z)
