/*
 * Turns the bodies of the wrestlers into a camera position and a zoom. Spawned wrestlers join
 * followed_, and while it holds any, a spring draws aim_ towards their middle in each late frame.
 * The end of a round empties that list, so aim_ rests while the zoom changes halfHeight.
 * originCameraOrtographicSize is the size to which the zoom returns, so it is read after the
 * camera has been fitted.
 */
#include "games/arcade/wrestle/WrestleCameraController.h"

#include "frames/view/GameScaler.h"
#include "games/arcade/wrestle/WrestleArenaManager.h"
#include "games/arcade/wrestle/WrestleController.h"
#include "games/arcade/wrestle/WrestlerEntity.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleCameraController, Subscriber) {
    FIELDS(myCamera, rollBetweenPlayers, widthAgainstComputer, loweredAgainstComputer);
}

void WrestleCameraController::OnEnabled() {
    Subscribe(*WrestlerEntity::OnPlayerSpawn, {this, &WrestleCameraController::OnPlayerSpawned});
    Subscribe(*WrestleController::OnRoundEnd, {this, &WrestleCameraController::OnRoundEnd});
    Subscribe(*WrestleArenaManager::OnArenaInstantiated,
              {this, &WrestleCameraController::OnArenaInstantiated});
}

void WrestleCameraController::OnStarted() {
    auto& scaler = *myCamera->object.Get<Shared::Views::GameScaler>();
    if (GameView::instance->playingAgainstBot()) {
        scaler.CameraTargetWidth = widthAgainstComputer;
        scaler.FitCamera();
        lowered_ = loweredAgainstComputer;
    } else {
        object.SetLocalEuler({0, 0, rollBetweenPlayers});
    }
    const auto readSize = [this] { originCameraOrtographicSize = myCamera->halfHeight; };
    readSize();
    // A new fit can change halfHeight, so the zoom's resting size is read again.
    scaler.onFitted.Add(readSize);
    aim_ = object.Position().xy();
}

void WrestleCameraController::OnArenaInstantiated() {
    myCamera->background = WrestleArenaManager::instance->currentArenaInfo.cameraBackgroundColor;
}

// By the frame, like the interpolated bodies: a camera that moved with the physics step would judder.
void WrestleCameraController::OnLateFrame() {
    // Destroyed bodies go first, since Follow divides by the number that is left.
    std::erase(followed_, nullptr);
    if (!followed_.empty()) Follow();
    // The camera rises so that the wrestlers lie lower: 0.4 of a half height of 5 is 2 units up,
    // and the lift shrinks as the view zooms in.
    const Vec2 above{0, lowered_ * myCamera->halfHeight};
    object.SetPosition(Vec3(aim_ + above, object.Position().z));
}

void WrestleCameraController::Follow() {
    Vec2 target;
    for (const Ref<Body>& body : followed_) target += body->object.Position().xy() / float(followed_.size());
    Spring(aim_, velocity, target, 10, TheWorld().clock.delta);
}

void WrestleCameraController::OnRoundEnd() {
    followed_.clear();
    Run(ZoomInAndOutRoutine());
}

Routine WrestleCameraController::ZoomInAndOutRoutine() {
    constexpr float inShare = 0.7f;
    const float seconds = Settings().newRoundDelay;
    // With a delay of 2 the way in takes 1.4 and the way out 0.6.
    co_await Zoom(0, 1, inShare * seconds);
    co_await Zoom(1, 0, (1 - inShare) * seconds);
}

// By shares of the way, since a phone may be folded meanwhile.
Routine WrestleCameraController::Zoom(float from, float to, float seconds) {
    const auto show = [&](float share) {
        myCamera->halfHeight = Lerp(originCameraOrtographicSize, Settings().ortographicSizeOnZoomIn, share);
    };
    co_await OverTime(seconds, [&](float part) {
        show(Lerp(from, to, Clamp01(Settings().zoomInAnimationCurve.At(part))));
    });
    show(to);
}

} // namespace Ostrevan::Brisolas::Wrestle
