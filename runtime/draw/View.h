// A camera's view and projection: from points in space to pixels and back. Pixels count from the bottom left.
#pragma once

#include "runtime/math/Matrix.h"

struct View {
    Matrix4 toClip;
    Rect pixels;         // the part of the screen it fills
    Vec3 right{1, 0, 0}; // the camera's own axes in space, by which lines turn their flat side to it
    Vec3 up{0, 1, 0};

    static View Orthographic(const Affine& camera, float height, Rect pixels, float near = -1000,
                             float far = 1000);
    static View Perspective(const Affine& camera, float angle, Rect pixels, float near = 0.1f,
                            float far = 1000);
    // A plane of pixels with its origin at the bottom left: the interface's own view.
    static View Flat(Rect pixels, float unitsPerPixel = 1);

    // Without perspective a step moves the picture as far everywhere.
    bool IsFlat() const { return toClip.m[3] == 0 && toClip.m[7] == 0 && toClip.m[11] == 0; }
    // z is the depth in clip space, -1 at the near end and 1 at the far one.
    Vec3 ToPixels(Vec3 point) const;
    Vec3 FromPixels(Vec3 pixel) const;
    // How far a step in space moves the picture, in pixels, seen at that point.
    Vec2 Step(Vec3 point, Vec3 step) const;
};
