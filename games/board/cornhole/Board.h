// What the bags are thrown at.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Cornhole {

class Hole : public Component {
public:
    Ref<CircleCollider> collider;
};

class Board : public Component {
public:
    Ref<BoxCollider> collider;
    Ref<Hole> hole;
    Ref<Object> holeMask; // cuts the hole out of the relief that bags fold over

    void Init(float holeSize, float holeRadius);
};

} // namespace Ostrevan::NPlayers::Cornhole
