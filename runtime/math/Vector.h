// Vectors of two, three and four components. Left-handed space: x right, y up, z into the screen.
#pragma once

#include <algorithm>
#include <cmath>

inline constexpr float PI = 3.14159265358979f;
inline constexpr float DEGREES_TO_RADIANS = PI / 180;
inline constexpr float RADIANS_TO_DEGREES = 180 / PI;

inline constexpr float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }
inline constexpr float Lerp(float from, float to, float t) { return from + (to - from) * t; }
// The t at which Lerp gives the value, clamped between 0 and 1; 0 for an empty range.
inline constexpr float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}
// Exponential smoothing that is the same at any frame rate: the t for one frame's Lerp, Slerp or Nlerp
// towards a target. After 1 / rate seconds 63 % of the way are done.
//
//   zoom = Lerp(zoom, wanted, Smoothing(12, clock.delta));
inline float Smoothing(float rate, float seconds) { return 1 - std::exp(-rate * seconds); }
// Draws a value to a target like a spring that is damped just enough not to swing, also alike at any frame
// rate. Whoever calls it keeps the velocity.
template <class V> void Spring(V& value, V& velocity, V target, float rate, float seconds) {
    const float decay = std::exp(-rate * seconds);
    const V offset = value - target, drift = (velocity + offset * rate) * seconds;
    velocity = (velocity - drift * rate) * decay;
    value = target + (offset + drift) * decay;
}
// To the nearest whole number; 0.5 gives 0, 1.5 and 2.5 give 2.
inline int RoundHalfToEven(float value) { return int(std::nearbyint(value)); }
// The smallest turn in degrees that brings one angle to another, from -180 to 180.
inline float DeltaAngle(float from, float to) {
    const float turn = std::fmod(to - from, 360.0f);
    return turn > 180 ? turn - 360 : turn < -180 ? turn + 360 : turn;
}
// Moves a value towards a target by at most `step`.
inline float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + (to > from ? step : -step);
}

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float f) { return *this = *this * f; }
    // Equal when they differ by rounding only.
    constexpr bool operator==(Vec2 o) const { return (*this - o).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    // Length 1 in the same direction; a vector too short to have a direction gives zero.
    Vec2 Normalized() const {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vec2();
    }
    constexpr Vec2 Perpendicular() const { return {-y, x}; }
};

inline constexpr Vec2 operator*(float f, Vec2 v) { return v * f; }
inline constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
inline constexpr Vec2 Lerp(Vec2 from, Vec2 to, float t) { return from + (to - from) * t; }
inline Vec2 MoveTowards(Vec2 from, Vec2 to, float step) {
    const float distance = Distance(from, to);
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}
// The angle from one direction to another in degrees, counter-clockwise positive, from -180 to 180.
inline float SignedAngle(Vec2 from, Vec2 to) {
    return std::atan2(Cross(from, to), Dot(from, to)) * RADIANS_TO_DEGREES;
}
// Turned counter-clockwise by an angle in degrees.
inline Vec2 Rotated(Vec2 v, float degrees) {
    const float c = std::cos(degrees * DEGREES_TO_RADIANS), s = std::sin(degrees * DEGREES_TO_RADIANS);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}
inline Vec2 RotatedAbout(Vec2 point, Vec2 pivot, float degrees) {
    return pivot + Rotated(point - pivot, degrees);
}
// Shortened to a length if it is longer.
inline Vec2 ClampLength(Vec2 v, float longest) {
    const float length = v.Length();
    return length > longest && length > 0 ? v * (longest / length) : v;
}

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    constexpr Vec2 xy() const { return {x, y}; }
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    constexpr Vec3& operator*=(float f) { return *this = *this * f; }
    constexpr bool operator==(Vec3 o) const { return (*this - o).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vec3 Normalized() const {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vec3();
    }
};

inline constexpr Vec3 operator*(float f, Vec3 v) { return v * f; }
inline constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vec3 a, Vec3 b) { return (a - b).Length(); }
inline constexpr Vec3 Lerp(Vec3 from, Vec3 to, float t) { return from + (to - from) * t; }
inline Vec3 MoveTowards(Vec3 from, Vec3 to, float step) {
    const float distance = Distance(from, to);
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}
// Shortened to a length if it is longer.
inline Vec3 ClampLength(Vec3 v, float longest) {
    const float length = v.Length();
    return length > longest && length > 0 ? v * (longest / length) : v;
}

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
};

// Places on a grid, and ranges of whole numbers.
struct Vec2Int {
    int x = 0, y = 0;

    constexpr Vec2Int operator+(Vec2Int o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2Int operator-(Vec2Int o) const { return {x - o.x, y - o.y}; }
    constexpr bool operator==(const Vec2Int&) const = default;
};
struct Vec3Int {
    int x = 0, y = 0, z = 0;

    constexpr bool operator==(const Vec3Int&) const = default;
};

// An axis-aligned rectangle from its lower left corner.
struct Rect {
    Vec2 min, size;

    constexpr Vec2 Max() const { return min + size; }
    constexpr Vec2 Center() const { return min + size / 2; }
    constexpr bool Contains(Vec2 p) const {
        return p.x >= min.x && p.y >= min.y && p.x < min.x + size.x && p.y < min.y + size.y;
    }
    constexpr bool Overlaps(Rect o) const {
        return min.x < o.Max().x && o.min.x < Max().x && min.y < o.Max().y && o.min.y < Max().y;
    }
    constexpr bool operator==(const Rect&) const = default;
};
