// How good a position is, without looking ahead.
#pragma once

#include "games/board/chess/engine/Board.h"
#include "games/board/chess/engine/SquareTables.h"

namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2 {

inline constexpr int PawnValue = 100, KnightValue = 320, BishopValue = 330, RookValue = 500, QueenValue = 900,
                     KingValue = 20000;

// Nothing is left to do: the compiler fills the tables.
inline void Initialise() {}

// The balance of material, and how well the pieces of one side stand. The other side's places don't count, so
// the two sides' scores of one position are not each other's negation.
int EvaluateForWhite(const Board& board);
int EvaluateForBlack(const Board& board);
int EvaluateFromPerspectiveOf(const Board& board, int side);

// The share of one kind of piece in that.
int CalculateScore(BitHelper::SetBitIndexes squares, int opponentPiecesCount, int pieceValue,
                   const SquareTable& table);
// The same without the opponent.
int CalculateScoreOld_(BitHelper::SetBitIndexes squares, int pieceValue, const SquareTable& table);

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2
