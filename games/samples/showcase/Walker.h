// A figure that a joystick leads through its parent's rectangle. Running into a wall shakes the ground.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Samples {

class Walker : public Component {
public:
    float speed = 900; // units a second
    Ref<Shaker> ground;
    SoundRef bump;

    void Walk(Vec2 direction);

private:
    bool isAtWall_ = false;
};

} // namespace Ostrevan::Samples
