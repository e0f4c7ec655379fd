// Makes its object springy: what is pulled gets long, what is hit gets flat, and both swing back. Its only
// child stays upright meanwhile, so that light and shadow stay where they are.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Game {

class Jelly : public Component {
public:
    float swings = 5;       // a second
    float damping = 9;      // how fast they die away
    float greatest = 0.18f; // stretch

    // Stretches along an axis at once, or squashes when `amount` is negative.
    void Hit(Vec2 axis, float amount);
    // Stays stretched until it is let go.
    void Hold(Vec2 axis, float amount);
    void LetGo() { held_ = 0; }

    void OnLateFrame() override;

private:
    void Turn(Vec2 axis);

    float angle_ = 0, stretch_ = 0, speed_ = 0, held_ = 0;
};

} // namespace Ostrevan::Brisolas::Game
