// A penguin that follows its seat's joystick.
#pragma once

#include "games/arcade/broken_tiles/BrokenTilesEntity.h"

namespace Ostrevan::Brisolas::BrokenTiles {

class BrokenTilesPlayer : public BrokenTilesEntity {
public:
    float moveVelocity = 0;
    float rotateDuration = 0; // the smooth time of its turns

    // In every frame in which the joystick is held.
    void OnButtonPress(Vec2 dir);
    void OnButtonRelease() { Halt(); }

    void Start() override;
    void Reset() override { Respawn(); }
    void Fall() override;
    void OnPhysicsStep() override;
};

} // namespace Ostrevan::Brisolas::BrokenTiles
