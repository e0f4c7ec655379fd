// How good a position is, without looking ahead. 100 is the worth of a pawn.
#pragma once

#include "games/board/chess/engine/Board.h"

namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2 {

// The balance of material, and how well the pieces of `side` stand. The other side's places don't count, so
// the two sides' scores of one position are not each other's negation.
int EvaluateFromPerspectiveOf(const Board& board, int side);

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2
