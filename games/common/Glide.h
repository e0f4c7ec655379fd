// For what is seen of a body, below it: where the body leaps, as when it is squeezed out from between two
// others, this glides after it.
//
//   - {object: Look, Glide: {fastest: 40}}
#pragma once

#include "games/common/Game.h"

#include <optional>

namespace Ostrevan::Brisolas::Game {

class Glide : public Component {
public:
    float fastest = 10; // units a second, which the body reaches by itself; only beyond it this falls behind
    float pace = 14;    // how quickly it catches up

    void OnCreated() override;
    void OnLateFrame() override;

private:
    Vec3 rest_;
    std::optional<Vec2> place_; // where the body was in the last frame
    Vec2 behind_;               // in the world, as that
};

} // namespace Ostrevan::Brisolas::Game
