// What the potato shows and that changes no outcome: flames that grow with the pace of the round, and the
// mess that it leaves.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HotPotato {

class PotatoLook : public Component {
public:
    Ref<Object> flames;
    Vec2 speeds, flameSizes; // the one follows the other: degrees a second, and a scale
    Ref<Particles> steam;
    Ref<Object> splat; // with an Animator and Particles
    Ref<Shaker> shaker;

    void Heat(float rotationSpeed);
    void Burst(Vec2 thrownFrom);

private:
    Vec2 LastSeen(Vec2 thrownFrom) const;
};

} // namespace Ostrevan::Brisolas::HotPotato
