/*
 * Sets the hole's scale and its collider's radius separately, and gives the mask the same scale so
 * that both match.
 */
#include "games/board/cornhole/Board.h"

namespace Ostrevan::NPlayers::Cornhole {

DESCRIBE(Hole, Component) { FIELDS(collider); }
DESCRIBE(Board, Component) { FIELDS(collider, hole, holeMask); }

void Board::Init(float holeSize, float holeRadius) {
    hole->object.SetLocalScale(holeSize);
    hole->collider->radius = holeRadius;
    holeMask->SetLocalScale(hole->object.LocalScale());
}

} // namespace Ostrevan::NPlayers::Cornhole
