// Rotations as unit quaternions. Euler angles are in degrees and turn about z, then x, then y.
#pragma once

#include "runtime/math/Vector.h"

struct Quat {
    float x = 0, y = 0, z = 0, w = 1;

    static Quat FromEuler(Vec3 degrees);
    // A turn in the plane of the screen, counter-clockwise as seen by the player.
    static Quat AroundZ(float degrees);
    static Quat AroundAxis(Vec3 axis, float degrees);
    // The rotation that looks along `forward` with its head towards `up`.
    static Quat Looking(Vec3 forward, Vec3 up = {0, 1, 0});
    // The turn in the plane of the screen that points the up axis along a direction; none for zero.
    static Quat UpAlong(Vec2 direction);
    static Quat Between(Vec3 from, Vec3 to);

    // Each angle in [0, 360), whole angles without rounding noise.
    Vec3 Euler() const;
    Quat Inverse() const { return {-x, -y, -z, w}; }
    Quat Normalized() const;

    Quat operator*(Quat o) const {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
                w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    Vec3 operator*(Vec3 v) const {
        const Vec3 u(x, y, z);
        const Vec3 t = Cross(u, v) * 2;
        return v + t * w + Cross(u, t);
    }
};

inline float Dot(Quat a, Quat b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
// The smallest angle between two rotations in degrees.
float Angle(Quat a, Quat b);
// Turns along the shorter way; t is clamped between 0 and 1 ...
Quat Slerp(Quat from, Quat to, float t);
// ... or not, so that an easing curve can overshoot.
Quat SlerpUnclamped(Quat from, Quat to, float t);
// Normalised linear blend along the shorter way: the path of Slerp, but faster in its middle. t is clamped.
Quat Nlerp(Quat from, Quat to, float t);

inline Vec3 RotatedAbout(Vec3 point, Vec3 pivot, Quat turn) { return pivot + turn * (point - pivot); }
