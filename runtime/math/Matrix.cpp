/*
 * Inverts transforms, builds camera projections, multiplies matrices and projects points. Row r of
 * column c is stored at m[c * 4 + r] throughout. Both projections look along positive z and map
 * near to -1 and far to 1; Perspective leaves the depth in w, by which Project divides.
 */
#include "runtime/math/Matrix.h"

Affine Affine::Inverse() const {
    const float volume = Determinant();
    // Rows of the inverse are the cross products of the axes. With a flat axis there is no inverse: then each
    // axis is undone on its own as far as it has a length.
    Vec3 a, b, c;
    if (std::abs(volume) > 1e-18f) {
        a = Cross(y, z) / volume;
        b = Cross(z, x) / volume;
        c = Cross(x, y) / volume;
    } else {
        const auto undone = [](Vec3 axis) {
            const float squared = axis.SquaredLength();
            return squared > 1e-12f ? axis / squared : Vec3();
        };
        a = undone(x);
        b = undone(y);
        c = undone(z);
    }
    // The rows a, b and c are laid out across the new axes. The last column makes the old origin
    // come out as zero.
    return {{a.x, b.x, c.x},
            {a.y, b.y, c.y},
            {a.z, b.z, c.z},
            {-Dot(a, origin), -Dot(b, origin), -Dot(c, origin)}};
}

// The fourth row is 0, 0, 0, 1, so a point keeps its w of 1.
Matrix4::Matrix4(const Affine& a)
    : m{a.x.x, a.x.y, a.x.z, 0, a.y.x,      a.y.y,      a.y.z,      0,
        a.z.x, a.z.y, a.z.z, 0, a.origin.x, a.origin.y, a.origin.z, 1} {}

Matrix4 Matrix4::Orthographic(float width, float height, float near, float far) {
    Matrix4 r;
    r.m[0] = 2 / width;
    r.m[5] = 2 / height;
    r.m[10] = 2 / (far - near);
    // From 0 to 10, depth 10 becomes 0.2 * 10 - 1 = 1.
    r.m[14] = -(far + near) / (far - near);
    return r;
}

Matrix4 Matrix4::Perspective(float angle, float aspect, float near, float far) {
    const float f = 1 / std::tan(angle * DEGREES_TO_RADIANS / 2);
    Matrix4 r;
    r.m[0] = f / aspect;
    r.m[5] = f;
    r.m[10] = (far + near) / (far - near);
    // Copies the depth into w. The 1 that the identity has in m[15] must be cleared below, or w
    // would be the depth plus 1.
    r.m[11] = 1;
    // With near 1 and far 3, m[10] is 2 and this is -3: depth 1 gives (2 - 3) / 1 = -1 and depth 3
    // gives (6 - 3) / 3 = 1.
    r.m[14] = -2 * far * near / (far - near);
    r.m[15] = 0;
    return r;
}

Vec4 Matrix4::operator*(Vec4 v) const {
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w,
            m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
            m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w,
            m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

Matrix4 Matrix4::operator*(const Matrix4& o) const {
    Matrix4 r;
    for (int column = 0; column < 4; column++) {
        const float* c = o.m + column * 4;
        // Each column of the other matrix goes through this one, so the product applies the other
        // first.
        const Vec4 v = *this * Vec4{c[0], c[1], c[2], c[3]};
        r.m[column * 4] = v.x, r.m[column * 4 + 1] = v.y, r.m[column * 4 + 2] = v.z,
                     r.m[column * 4 + 3] = v.w;
    }
    return r;
}

Vec3 Matrix4::Project(Vec3 p) const {
    const Vec4 v = *this * Vec4{p.x, p.y, p.z, 1};
    const float w = std::abs(v.w) > 1e-6f ? v.w : 1e-6f;
    return {v.x / w, v.y / w, v.z / w};
}

// Gauss-Jordan with pivots; a flat matrix gives the identity.
Matrix4 Matrix4::Inverse() const {
    float a[4][8] = {};
    for (int r = 0; r < 4; r++) {
        // The left half holds this matrix by rows, the right half the identity. Steps that turn
        // the left into the identity turn the right into the inverse.
        for (int c = 0; c < 4; c++) a[r][c] = m[c * 4 + r];
        a[r][4 + r] = 1;
    }
    for (int c = 0; c < 4; c++) {
        int pivot = c;
        // The largest value left in the column becomes the divisor, which keeps rounding errors
        // small.
        for (int r = c + 1; r < 4; r++)
            if (std::abs(a[r][c]) > std::abs(a[pivot][c])) pivot = r;
        if (a[pivot][c] == 0) return {};
        std::swap(a[pivot], a[c]);
        const float f = 1 / a[c][c];
        for (float& value : a[c]) value *= f;
        for (int r = 0; r < 4; r++) {
            if (r == c) continue;
            const float by = a[r][c];
            for (int k = 0; k < 8; k++) a[r][k] -= by * a[c][k];
        }
    }
    Matrix4 result;
    for (int r = 0; r < 4; r++)
        for (int c = 0; c < 4; c++) result.m[c * 4 + r] = a[r][4 + c];
    return result;
}
