#include "runtime/math/Rotation.h"

Quat Quat::AroundAxis(Vec3 axis, float degrees) {
    const float half = degrees * DEGREES_TO_RADIANS / 2;
    const Vec3 v = axis.Normalized() * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

Quat Quat::AroundZ(float degrees) {
    const float half = degrees * DEGREES_TO_RADIANS / 2;
    return {0, 0, std::sin(half), std::cos(half)};
}

Quat Quat::FromEuler(Vec3 degrees) {
    if (degrees.x == 0 && degrees.y == 0) return AroundZ(degrees.z);
    return AroundAxis({0, 1, 0}, degrees.y) * AroundAxis({1, 0, 0}, degrees.x) * AroundZ(degrees.z);
}

Quat Quat::UpAlong(Vec2 direction) {
    return direction.SquaredLength() > 0 ? AroundZ(SignedAngle({0, 1}, direction)) : Quat();
}

Quat Quat::Between(Vec3 from, Vec3 to) {
    from = from.Normalized();
    to = to.Normalized();
    const float cosine = Dot(from, to);
    if (cosine > 0.999999f) return {};
    if (cosine < -0.999999f) {
        // Opposite directions: any axis at a right angle will do.
        const Vec3 side = std::abs(from.x) < 0.9f ? Vec3(1, 0, 0) : Vec3(0, 1, 0);
        return AroundAxis(Cross(from, side), 180);
    }
    const Vec3 axis = Cross(from, to);
    return Quat{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
}

Quat Quat::Looking(Vec3 forward, Vec3 up) {
    const Vec3 f = forward.Normalized();
    Vec3 r = Cross(up, f).Normalized();
    if (f == Vec3()) return {};
    if (r == Vec3()) return Between({0, 0, 1}, f);
    const Vec3 u = Cross(f, r);
    // The columns r, u, f of a rotation matrix, turned into a quaternion by its largest part.
    const float trace = r.x + u.y + f.z;
    Quat q;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        q = {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    } else if (r.x > u.y && r.x > f.z) {
        const float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
        q = {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    } else if (u.y > f.z) {
        const float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
        q = {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
    } else {
        const float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
        q = {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
    }
    return q.Normalized();
}

Quat Quat::Normalized() const {
    const float length = std::sqrt(Dot(*this, *this));
    return length > 1e-8f ? Quat{x / length, y / length, z / length, w / length} : Quat{};
}

// An angle read back from a rotation carries noise in the last digits; what is a whole angle to within it
// is given as one, so that code may compare.
static float CleanAngle(float degrees) {
    const float whole = std::round(degrees);
    if (std::abs(degrees - whole) < 2e-4f) degrees = whole;
    degrees = std::fmod(degrees, 360.0f);
    if (degrees < 0) degrees += 360;
    return degrees >= 360 ? 0 : degrees + 0.0f;
}

Vec3 Quat::Euler() const {
    const float sinX = 2 * (w * x - y * z);
    float ax, ay, az;
    if (std::abs(sinX) > 0.999999f) {
        // Looking straight up or down, y and z turn about the same axis: all of the turn is given to y.
        ax = std::copysign(90.0f, sinX);
        ay = 2 * std::atan2(y, w) * RADIANS_TO_DEGREES;
        az = 0;
    } else {
        ax = std::asin(sinX) * RADIANS_TO_DEGREES;
        ay = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * RADIANS_TO_DEGREES;
        az = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * RADIANS_TO_DEGREES;
    }
    return {CleanAngle(ax), CleanAngle(ay), CleanAngle(az)};
}

float Angle(Quat a, Quat b) {
    const float cosine = std::min(std::abs(Dot(a, b)), 1.0f);
    return cosine > 0.999999f ? 0 : 2 * std::acos(cosine) * RADIANS_TO_DEGREES;
}

// A rotation and its negative are the same; the one nearer to `from` gives the shorter way.
static Quat Blend(Quat from, float a, Quat to, float b) {
    if (Dot(from, to) < 0) b = -b;
    return Quat{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b}
        .Normalized();
}

Quat SlerpUnclamped(Quat from, Quat to, float t) {
    const float cosine = std::abs(Dot(from, to));
    if (cosine >= 0.9995f) return Blend(from, 1 - t, to, t);
    const float angle = std::acos(cosine), sine = std::sin(angle);
    return Blend(from, std::sin((1 - t) * angle) / sine, to, std::sin(t * angle) / sine);
}

Quat Slerp(Quat from, Quat to, float t) { return SlerpUnclamped(from, to, Clamp01(t)); }

Quat Nlerp(Quat from, Quat to, float t) { return Blend(from, 1 - Clamp01(t), to, Clamp01(t)); }
