// Fits a game's camera to every screen: the same width of the world is always seen, and on screens wider than
// `MaxCameraAspect` the height of that one. It acts at creation and when the screen changes; in between a
// game may zoom as it likes.
#pragma once

#include "runtime/draw/Camera.h"
#include "runtime/object/Event.h"

namespace Ostrevan::Shared::Views {

class GameScaler : public Component {
public:
    float CameraTargetWidth = 5; // world units
    float MinCameraAspect = 0, MaxCameraAspect = 1;
    float CameraTargetDistance = 10; // at which a perspective camera sees that width
    // The screen has changed in the middle of a game, as when a phone is folded, and the camera fits again.
    Event<> onFitted;

    ::Camera& Camera() const { return *object.Get<::Camera>(); }
    // Of what the camera sees, in world units.
    float CameraWidth() const;
    float CameraHeigth() const;
    // Whether the screen has another size than when last asked.
    bool IsCameraChanged();
    void FitCamera();

    void OnCreated() override { OnFrame(); }
    void OnFrame() override {
        if (!IsCameraChanged()) return;
        FitCamera();
        onFitted.Invoke();
    }

private:
    Vec2 screenSize_ = {-1, -1};
};

} // namespace Ostrevan::Shared::Views
