// A place of the board, for fingers.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Tris {

class ControllerTris;

class TrisTrigger : public Component {
public:
    Ref<ControllerTris> controllerTris;
    int numeroCella = 0;

    void OnTap();
};

} // namespace Ostrevan::NPlayers::Tris
