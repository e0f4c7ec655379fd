// What a flat game's camera sees.
#pragma once

#include "runtime/draw/Camera.h"

namespace Ostrevan::Shared::Extensions {

struct CameraExtensions {
    // Width and height, in world units.
    static Vec2 OrthographicWorldSpaceSize(const Camera& camera) {
        return Vec2(camera.Aspect(), 1) * (2 * camera.halfHeight);
    }
};

} // namespace Ostrevan::Shared::Extensions
