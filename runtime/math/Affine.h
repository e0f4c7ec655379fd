// A pose as a matrix: three axes and a place.
#pragma once

#include "runtime/math/Rotation.h"

struct Affine {
    Vec3 x = {1, 0, 0}, y = {0, 1, 0}, z = {0, 0, 1}, place;

    static Affine From(Vec3 position, Quat rotation, Vec3 scale) {
        return {rotation * Vec3(scale.x, 0, 0), rotation * Vec3(0, scale.y, 0), rotation * Vec3(0, 0, scale.z),
                position};
    }

    Vec3 Direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    Vec3 Point(Vec3 v) const { return Direction(v) + place; }
    Affine operator*(const Affine& o) const {
        return {Direction(o.x), Direction(o.y), Direction(o.z), Point(o.place)};
    }
    // An axis squeezed to nothing cannot be undone and gives 0, never a number that is none.
    Affine Inverse() const;
};
