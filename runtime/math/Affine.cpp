/*
 * Inverts an affine pose through the cross products of its axes, with a fallback for squeezed
 * ones.
 */
#include "runtime/math/Affine.h"

Affine Affine::Inverse() const {
    const Vec3 yz = Cross(y, z), zx = Cross(z, x), xy = Cross(x, y);
    const float volume = Dot(x, yz);
    Vec3 rows[3];
    if (std::abs(volume) > 1e-18f) {
        rows[0] = yz / volume;
        rows[1] = zx / volume;
        rows[2] = xy / volume;
    } else {
        // Flat: each axis is undone on its own as far as it has a length.
        const Vec3* axes[3] = {&x, &y, &z};
        for (int i = 0; i < 3; ++i) {
            const float squared = axes[i]->SquaredLength();
            rows[i] = squared > 1e-12f ? *axes[i] / squared : Vec3();
        }
    }
    // The rows of the inverse are written out as its axes, with no place yet. Turning the old
    // place by them and negating it brings that place back to zero.
    const Affine turned = {{rows[0].x, rows[1].x, rows[2].x},
                           {rows[0].y, rows[1].y, rows[2].y},
                           {rows[0].z, rows[1].z, rows[2].z},
                           {}};
    return {turned.x, turned.y, turned.z, -turned.Direction(place)};
}
