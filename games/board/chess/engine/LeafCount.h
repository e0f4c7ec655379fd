// Counts the ways a game can go on for some moves. Known counts prove the rules, and the time it takes is the
// speed of the board.
#pragma once

#include "games/board/chess/engine/Board.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

inline std::int64_t CountLeaves(Board& board, int depth) {
    if (depth == 0) return 1;
    const BoardState before = board.GetBoardState();
    std::int64_t leaves = 0;
    for (const MoveWord move : board.GenerateMoves()) {
        if (!board.MakeMove(move)) continue;
        leaves += CountLeaves(board, depth - 1);
        board.RestoreState(before);
    }
    return leaves;
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
