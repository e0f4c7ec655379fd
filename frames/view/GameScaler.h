// Fits a flat game's camera to every screen: the same width of the world is always seen, and on screens wider
// than `MaxCameraAspect` the height of that one.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Shared::Views {

class GameScaler : public Component {
public:
    float CameraTargetWidth = 5; // world units
    float MinCameraAspect = 0, MaxCameraAspect = 1;

    // Of what the camera sees, in world units.
    float CameraWidth() const;
    float CameraHeigth() const;
    void FitCamera();

    void OnCreated() override { FitCamera(); }
    void OnFrame() override { FitCamera(); }
};

} // namespace Ostrevan::Shared::Views
