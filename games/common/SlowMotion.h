// Slows the game down, and the physics step with it, so that bodies keep moving smoothly. Both are restored
// at the latest when its object is switched off or the game is left.
//
//   SlowMotion: {scale: 0.25}
//
//   slowMotion->Begin();
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Brisolas::Game {

class SlowMotion : public Component {
public:
    float scale = 0.3f; // of time

    void Begin();
    void End();

    void OnDisabled() override { End(); }

private:
    bool isOn_ = false;
    float normalScale_ = 1, normalStep_ = 0, slowStep_ = 0;
};

} // namespace Ostrevan::Brisolas::Game
