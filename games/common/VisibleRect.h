// The part of the world's plane z = 0 that a camera shows now, if it looks straight at it. For a camera that
// is turned aslant, the axis-aligned rectangle around that.
#pragma once

#include "runtime/draw/Camera.h"

namespace Ostrevan::Brisolas::Game {

inline Rect VisibleRect(const Camera& camera) {
    const float distance = std::abs(camera.object.Position().z);
    const Vec3 first = camera.ViewportToWorld({0, 0, distance});
    Bounds seen = {first, first};
    for (const Vec2 corner : {Vec2(1, 0), Vec2(0, 1), Vec2(1, 1)})
        seen.Add(camera.ViewportToWorld({corner.x, corner.y, distance}));
    return {seen.min.xy(), seen.Size().xy()};
}

} // namespace Ostrevan::Brisolas::Game
