// Moves the ball's pattern in pictures that explain the game: an animation sets the two numbers.
#pragma once

#include "games/common/Game.h"
#include "runtime/draw/Material.h"

namespace Ostrevan::Brisolas::ZezuziDuviz::Tutorial {

class BallMovementScript : public Component {
public:
    MaterialRef BallTexture;
    float BallX = 0, BallY = 0;

    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz::Tutorial
