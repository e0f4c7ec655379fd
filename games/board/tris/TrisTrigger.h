// A place of the board, for fingers. It is on only while somebody may go there, so that no finger from before
// the turn taps it.
#pragma once

#include "framework/touch/Tocco.h"
#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Tris {

class ControllerTris;

class TrisTrigger : public Component {
public:
    Ref<ControllerTris> controllerTris;
    int numeroCella = 0;

    void OnTap(ToccoRef tocco);
};

} // namespace Ostrevan::NPlayers::Tris
