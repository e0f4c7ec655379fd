#include "frames/view/GameScaler.h"

#include "frames/view/CameraExtensions.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::GameScaler, Component) {
    FIELDS(CameraTargetWidth, MinCameraAspect, MaxCameraAspect);
    type.Needs<Camera>();
}

static Vec2 Seen(const Object& object) {
    return Extensions::CameraExtensions::OrthographicWorldSpaceSize(*object.Get<Camera>());
}
float GameScaler::CameraWidth() const { return Seen(object).x; }
float GameScaler::CameraHeigth() const { return Seen(object).y; }

void GameScaler::FitCamera() {
    Camera& camera = *object.Get<Camera>();
    camera.halfHeight = CameraTargetWidth / std::clamp(camera.Aspect(), MinCameraAspect, MaxCameraAspect) / 2;
}

} // namespace Ostrevan::Shared::Views
