/*
 * Scores a position for one side by adding up its kinds of pieces. Material is counted as a
 * difference between the sides, but the square tables count only for the side's own pieces, so the
 * scores of White and Black need not be each other's negative. Only the king's table depends on
 * the stage of the game.
 */
#include "games/board/chess/engine/Evaluation.h"

namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2 {

using namespace BitHelper;

int CalculateScoreOld_(SetBitIndexes squares, int pieceValue, const SquareTable& table) {
    int score = 0;
    for (const int square : squares) score += pieceValue + table[square];
    return score;
}

int CalculateScore(SetBitIndexes squares, int opponentPiecesCount, int pieceValue, const SquareTable& table) {
    // With two rooks against one, the rook's value counts 2 - 1 = 1 time, and the table entries of
    // both own rooks are added.
    return CalculateScoreOld_(squares, pieceValue, table) - pieceValue * opponentPiecesCount;
}

// The returned function holds the board by reference, so it must not outlive it.
static auto ScorerFor(const Board& board, int side) {
    return [&board, side](Piece kind, int value, const SquareTable& table) {
        return CalculateScore(GetSetBitIndexes2(board.PiecesOf(kind, side)),
                              GetNumberOfSetBits(board.PiecesOf(kind, -side)), value, table);
    };
}

static bool IsMiddleGame(const Board& board) { return board.GetGameStage() == Constants::GameStage_Middle; }

int EvaluateForWhite(const Board& board) {
    const auto score = ScorerFor(board, Side::White);
    return score(Piece::WhitePawn, PawnValue, WhitePawnSquareTable) +
           score(Piece::WhiteRook, RookValue, WhiteRookSquareTable) +
           score(Piece::WhiteKnight, KnightValue, WhiteKnightSquareTable) +
           score(Piece::WhiteBishop, BishopValue, WhiteBishopSquareTable) +
           score(Piece::WhiteQueen, QueenValue, WhiteQueenSquareTable) +
           score(Piece::WhiteKing, KingValue,
                 IsMiddleGame(board) ? WhiteKingMiddleGameSquareTable : WhiteKingEndGameSquareTable);
}

int EvaluateForBlack(const Board& board) {
    const auto score = ScorerFor(board, Side::Black);
    // White's pieces only name the kind here; the scorer's side selects the black ones. The tables
    // do differ by colour and must be Black's.
    return score(Piece::WhitePawn, PawnValue, BlackPawnSquareTable) +
           score(Piece::WhiteRook, RookValue, BlackRookSquareTable) +
           score(Piece::WhiteKnight, KnightValue, BlackKnightSquareTable) +
           score(Piece::WhiteBishop, BishopValue, BlackBishopSquareTable) +
           score(Piece::WhiteQueen, QueenValue, BlackQueenSquareTable) +
           score(Piece::WhiteKing, KingValue,
                 IsMiddleGame(board) ? BlackKingMiddleGameSquareTable : BlackKingEndGameSquareTable);
}

int EvaluateFromPerspectiveOf(const Board& board, int side) {
    return side == Side::White ? EvaluateForWhite(board) : EvaluateForBlack(board);
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2
