// Fits the table to the screen: seven columns across, and the top row near the top edge.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Solitaire {

class CameraAdjuster : public Component {
public:
    Ref<Camera> myCamera;
    float horizontalUnits1080 = 0, horizontalUnits2048 = 0; // seen across a screen of so many pixels
    float yOffsetFor4d9 = 0, yOffsetFor3 = 0;               // the camera's y at these half heights

    void UpdateCamConfig();
    void OnStarted() override { UpdateCamConfig(); }
    void OnFrame() override { UpdateCamConfig(); } // a window may change
};

} // namespace Ostrevan::Brisolas::Solitaire
