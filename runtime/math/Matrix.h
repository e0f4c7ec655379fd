// Transforms of space. Affine places things in the world; Matrix4 also holds a camera's perspective.
#pragma once

#include "runtime/math/Rotation.h"
#include "runtime/math/Vector.h"

// Three axes and an origin: what moving, turning, scaling and any chain of these amount to.
struct Affine {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    static Affine At(Vec3 position, Quat rotation = {}, Vec3 scale = {1, 1, 1}) {
        return {rotation * Vec3(scale.x, 0, 0), rotation * Vec3(0, scale.y, 0),
                rotation * Vec3(0, 0, scale.z), position};
    }

    constexpr Vec3 Point(Vec3 p) const { return x * p.x + y * p.y + z * p.z + origin; }
    constexpr Vec3 Direction(Vec3 d) const { return x * d.x + y * d.y + z * d.z; }
    // First the other transform, then this one.
    constexpr Affine operator*(const Affine& o) const {
        return {Direction(o.x), Direction(o.y), Direction(o.z), Point(o.origin)};
    }
    constexpr Affine Moved(Vec3 by) const { return {x, y, z, Point(by)}; }
    constexpr Affine Scaled(float by) const { return {x * by, y * by, z * by, origin}; }
    // Volume of the unit cube; 0 where an axis is flat.
    constexpr float Determinant() const { return Dot(Cross(x, y), z); }
    // Flat axes give a flat inverse, never NaN.
    Affine Inverse() const;
};

struct Matrix4 {
    // Column-major, as OpenGL reads it.
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    Matrix4() = default;
    Matrix4(const Affine& a);
    // Maps a box that is centred on the axis of view, from depth `near` to `far`.
    static Matrix4 Orthographic(float width, float height, float near, float far);
    // The field of view is vertical and in degrees; `aspect` is width by height.
    static Matrix4 Perspective(float angle, float aspect, float near, float far);

    Vec4 operator*(Vec4 v) const;
    Matrix4 operator*(const Matrix4& o) const;
    // Divided by the perspective; points on the camera's own plane give a far one, never NaN.
    Vec3 Project(Vec3 p) const;
    Matrix4 Inverse() const;
};
