/*
 * Passes a finished tap on a place to the game, as a mark of the current player.
 */
#include "games/board/tris/TrisTrigger.h"

#include "games/board/tris/ControllerTris.h"

namespace Ostrevan::NPlayers::Tris {

DESCRIBE(TrisTrigger, Component) {
    FIELDS(controllerTris, numeroCella);
    OPERATIONS(OnTap);
}

void TrisTrigger::OnTap(ToccoRef tocco) {
    ControllerTris& game = *controllerTris;
    // Keeps people from placing marks during the computer's turn.
    if (tocco->isCancellato || game.gameWon() || !game.canTap() || game.cpuIsPlaying()) return;
    game.RiempiCella(numeroCella, SegnoDi(game.currentPlayer));
}

} // namespace Ostrevan::NPlayers::Tris
