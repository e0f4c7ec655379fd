/*
 * Sizes a camera so that a game's width fits screens of differing shape, and tells how much of the
 * world it sees.
 */
#include "frames/view/GameScaler.h"

#include "frames/view/CameraExtensions.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::GameScaler, Component) {
    FIELDS(CameraTargetWidth, MinCameraAspect, MaxCameraAspect, CameraTargetDistance);
    type.Order(-1); // before a game that sets the size itself when it is created
    type.Needs<Camera>();
}

static Vec2 Seen(const Camera& camera, float distance) {
    if (!camera.perspective) return Extensions::CameraExtensions::OrthographicWorldSpaceSize(camera);
    return Vec2(camera.Aspect(), 1) * (2 * camera.HalfHeightAt(distance));
}
float GameScaler::CameraWidth() const { return Seen(Camera(), CameraTargetDistance).x; }
float GameScaler::CameraHeigth() const { return Seen(Camera(), CameraTargetDistance).y; }

bool GameScaler::IsCameraChanged() {
    const Vec2 now = drawing->ScreenSize();
    // The new size is stored while it is compared, so a change is reported once.
    return std::exchange(screenSize_, now) != now;
}

void GameScaler::FitCamera() {
    ::Camera& camera = Camera();
    // Between the limits the width is met exactly. On a narrower screen it is cut: for a width of
    // 9, a minimum of 0.5625 and an aspect of 0.5, the half height is 8 and the width seen is 8.
    camera.halfHeight = CameraTargetWidth / std::clamp(camera.Aspect(), MinCameraAspect, MaxCameraAspect) / 2;
    if (camera.perspective)
        camera.fieldOfView = 2 * std::atan2(camera.halfHeight, CameraTargetDistance) * RADIANS_TO_DEGREES;
}

} // namespace Ostrevan::Shared::Views
