/*
 * Refits the camera on each frame to the part of the screen that the banner leaves free. It starts
 * from the scaler's limits and home_ each time, so no shift adds up.
 */
#include "games/common/AboveBanner.h"

#include "frames/seats/GameNavigation.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(AboveBanner, Component) { type.Needs<Shared::Views::GameScaler>(); }

void AboveBanner::OnFrame() {
    const GameNavigation* navigation = (*GameNavigation::instance).Get();
    const float room = navigation ? 1 - navigation->BannerPart() : 1;
    const auto& scaler = *object.Get<Shared::Views::GameScaler>();
    Camera& camera = scaler.Camera();
    // As the scaler would fit a screen that ends at the banner.
    const float aspect = std::clamp(camera.Aspect() / room, scaler.MinCameraAspect, scaler.MaxCameraAspect);
    const float height = scaler.CameraTargetWidth / aspect / 2;
    // With room 0.5 the view becomes twice as high and its centre sinks by one height: the top
    // edge stays, and the added part lies under the banner.
    camera.halfHeight = height / room;
    object.SetLocalPosition(home_ + object.LocalRotation() * Vec3(0, height - camera.halfHeight, 0));
}

} // namespace Ostrevan::Brisolas::Game
