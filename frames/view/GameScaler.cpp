#include "frames/view/GameScaler.h"

#include "runtime/draw/Camera.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::GameScaler, Component) {
    FIELDS(CameraTargetWidth, MinCameraAspect, MaxCameraAspect);
    type.Needs<Camera>();
}

float GameScaler::CameraHeigth() const { return 2 * object.Get<Camera>()->halfHeight; }
float GameScaler::CameraWidth() const { return CameraHeigth() * object.Get<Camera>()->Aspect(); }

void GameScaler::FitCamera() {
    Camera& camera = *object.Get<Camera>();
    camera.halfHeight = CameraTargetWidth / std::clamp(camera.Aspect(), MinCameraAspect, MaxCameraAspect) / 2;
}

} // namespace Ostrevan::Shared::Views
