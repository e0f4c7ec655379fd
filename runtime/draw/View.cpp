/*
 * Builds a matrix from a camera's pose and a projection, then uses it to carry points between
 * space and a rectangle of pixels. The factories all end in Seen(), so they share one rule for the
 * pose.
 */
#include "runtime/draw/View.h"

namespace {
View Seen(const Affine& camera, const Matrix4& projection, Rect pixels) {
    // Scale on a camera's object changes nothing that it sees.
    const Affine pose = {camera.x.Normalized(), camera.y.Normalized(), camera.z.Normalized(), camera.origin};
    return {projection * Matrix4(pose.Inverse()), pixels, pose.x, pose.y};
}
float Aspect(Rect pixels) { return pixels.size.x / std::max(pixels.size.y, 1.0f); }
} // namespace

View View::Orthographic(const Affine& camera, float height, Rect pixels, float near, float far) {
    return Seen(camera, Matrix4::Orthographic(height * Aspect(pixels), height, near, far), pixels);
}

View View::Perspective(const Affine& camera, float angle, Rect pixels, float near, float far) {
    return Seen(camera, Matrix4::Perspective(angle, Aspect(pixels), near, far), pixels);
}

View View::Flat(Rect pixels, float unitsPerPixel) {
    const Vec2 size = pixels.size * unitsPerPixel;
    // The camera stands in the middle of the plane, so that its corner falls on the origin: 800 by
    // 600 pixels put it at (400, 300).
    return Orthographic(Affine::At(size / 2), size.y, pixels);
}

Vec3 View::ToPixels(Vec3 point) const {
    const Vec3 p = toClip.Project(point);
    // Clip space runs from -1 to 1: x = 0.5 lands at three quarters of the width.
    return {pixels.min.x + (p.x + 1) / 2 * pixels.size.x, pixels.min.y + (p.y + 1) / 2 * pixels.size.y, p.z};
}

Vec3 View::FromPixels(Vec3 pixel) const {
    return toClip.Inverse().Project({(pixel.x - pixels.min.x) / pixels.size.x * 2 - 1,
                                     (pixel.y - pixels.min.y) / pixels.size.y * 2 - 1, pixel.z});
}

Vec2 View::Step(Vec3 point, Vec3 step) const {
    // The derivative of p / w along the step; w = 0 in the step makes it a direction. The floor
    // under |w| prevents a division by zero.
    const Vec4 p = toClip * Vec4{point.x, point.y, point.z, 1}, d = toClip * Vec4{step.x, step.y, step.z, 0};
    const float w = std::abs(p.w) > 1e-6f ? p.w : 1e-6f;
    return {(d.x - p.x / w * d.w) / w * pixels.size.x / 2, (d.y - p.y / w * d.w) / w * pixels.size.y / 2};
}
