#include "games/board/tris/TrisTrigger.h"

#include "games/board/tris/ControllerTris.h"

namespace Ostrevan::NPlayers::Tris {

DESCRIBE(TrisTrigger, Component) {
    FIELDS(controllerTris, numeroCella);
    OPERATIONS(OnTap);
}

void TrisTrigger::OnTap() {
    ControllerTris& game = *controllerTris;
    if (game.gameWon() || !game.canTap() || game.cpuIsPlaying()) return;
    game.RiempiCella(numeroCella, SegnoDi(game.currentPlayer));
}

} // namespace Ostrevan::NPlayers::Tris
