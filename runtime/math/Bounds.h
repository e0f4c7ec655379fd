// An axis-aligned bounding box (AABB), given by its two extreme corners.
#pragma once

#include "runtime/math/Matrix.h"

// Keeps a box as two corners and works out everything else from them. Each part of min must not
// exceed that of max, as nothing here sorts them. Add grows the box itself, while Through returns
// a new one.
struct Bounds {
    Vec3 min, max;

    static constexpr Bounds Around(Vec3 center, Vec3 size) { return {center - size / 2, center + size / 2}; }
    static constexpr Bounds Of(Rect rect) { return {rect.min, rect.Max()}; }

    constexpr Vec3 Center() const { return (min + max) / 2; }
    constexpr Vec3 Size() const { return max - min; }
    constexpr bool Contains(Vec3 p) const {
        return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y && p.z >= min.z && p.z <= max.z;
    }
    // Borders count, so boxes that merely touch overlap.
    constexpr bool Overlaps(const Bounds& o) const {
        return min.x <= o.max.x && o.min.x <= max.x && min.y <= o.max.y && o.min.y <= max.y &&
               min.z <= o.max.z && o.min.z <= max.z;
    }
    // Grown to hold a point or another box.
    constexpr void Add(Vec3 p) {
        min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
    }
    constexpr void Add(const Bounds& o) {
        Add(o.min);
        Add(o.max);
    }
    // The axis-aligned box around this one after a transform.
    Bounds Through(const Affine& a) const {
        const Vec3 half = Size() / 2, center = a.Point(Center());
        const auto reach = [&](float x, float y, float z) {
            return std::abs(x) * half.x + std::abs(y) * half.y + std::abs(z) * half.z;
        };
        // Signs are dropped so that the three axes' shares add up: half sizes (2, 1, 0) turned by
        // 90 degrees about z reach (1, 2, 0).
        const Vec3 grown(reach(a.x.x, a.y.x, a.z.x), reach(a.x.y, a.y.y, a.z.y), reach(a.x.z, a.y.z, a.z.z));
        return {center - grown, center + grown};
    }
};
