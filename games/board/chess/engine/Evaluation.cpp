#include "games/board/chess/engine/Evaluation.h"

namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2 {

namespace {

// What each square adds to a White piece on it, printed as White sees the board: a8 first, h1 last.
using SquareTable = std::array<int, 64>;

// clang-format off
constexpr SquareTable PawnSquareTable = {
     0,   0,   0,   0,   0,   0,   0,   0,
    50,  50,  50,  50,  50,  50,  50,  50,
    10,  10,  20,  30,  30,  20,  10,  10,
     5,   5,  10,  25,  25,  10,   5,   5,
     0,   0,   0,  20,  20,   0,   0,   0,
     5,  -5, -10,   0,   0, -10,  -5,   5,
     5,  10,  10, -20, -20,  10,  10,   5,
     0,   0,   0,   0,   0,   0,   0,   0,
};
constexpr SquareTable KnightSquareTable = {
   -50, -40, -30, -30, -30, -30, -40, -50,
   -40, -20,   0,   0,   0,   0, -20, -40,
   -30,   0,  10,  15,  15,  10,   0, -30,
   -30,   5,  15,  20,  20,  15,   5, -30,
   -30,   0,  15,  20,  20,  15,   0, -30,
   -30,   5,  10,  15,  15,  10,   5, -30,
   -40, -20,   0,   5,   5,   0, -20, -40,
   -50, -40, -30, -30, -30, -30, -40, -50,
};
constexpr SquareTable BishopSquareTable = {
   -20, -10, -10, -10, -10, -10, -10, -20,
   -10,   0,   0,   0,   0,   0,   0, -10,
   -10,   0,   5,  10,  10,   5,   0, -10,
   -10,   5,   5,  10,  10,   5,   5, -10,
   -10,   0,  10,  10,  10,  10,   0, -10,
   -10,  10,  10,  10,  10,  10,  10, -10,
   -10,   5,   0,   0,   0,   0,   5, -10,
   -20, -10, -10, -10, -10, -10, -10, -20,
};
constexpr SquareTable RookSquareTable = {
     0,   0,   0,   0,   0,   0,   0,   0,
     5,  10,  10,  10,  10,  10,  10,   5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
     0,   0,   0,   5,   5,   0,   0,   0,
};
constexpr SquareTable QueenSquareTable = {
   -20, -10, -10,  -5,  -5, -10, -10, -20,
   -10,   0,   0,   0,   0,   0,   0, -10,
   -10,   0,   5,   5,   5,   5,   0, -10,
    -5,   0,   5,   5,   5,   5,   0,  -5,
     0,   0,   5,   5,   5,   5,   0,  -5,
   -10,   5,   5,   5,   5,   5,   0, -10,
   -10,   0,   5,   0,   0,   0,   0, -10,
   -20, -10, -10,  -5,  -5, -10, -10, -20,
};
constexpr SquareTable KingMiddleGameSquareTable = {
   -30, -40, -40, -50, -50, -40, -40, -30,
   -30, -40, -40, -50, -50, -40, -40, -30,
   -30, -40, -40, -50, -50, -40, -40, -30,
   -30, -40, -40, -50, -50, -40, -40, -30,
   -20, -30, -30, -40, -40, -30, -30, -20,
   -10, -20, -20, -20, -20, -20, -20, -10,
    20,  20,   0,   0,   0,   0,  20,  20,
    20,  30,  10,   0,   0,  10,  30,  20,
};
constexpr SquareTable KingEndGameSquareTable = {
   -50, -40, -30, -20, -20, -30, -40, -50,
   -30, -20, -10,   0,   0, -10, -20, -30,
   -30, -10,  20,  30,  30,  20, -10, -30,
   -30, -10,  30,  40,  40,  30, -10, -30,
   -30, -10,  30,  40,  40,  30, -10, -30,
   -30, -10,  20,  30,  30,  20, -10, -30,
   -30, -30,   0,   0,   0,   0, -30, -30,
   -50, -30, -30, -30, -30, -30, -30, -50,
};
// clang-format on

} // namespace

int EvaluateFromPerspectiveOf(const Board& board, int side) {
    const bool isMiddleGame = board.GetGameStage() == Board::GameStage_Middle;
    const struct {
        Piece white;
        int value;
        const SquareTable& places;
    } kinds[] = {
        {Piece::WhitePawn, 100, PawnSquareTable},
        {Piece::WhiteRook, 500, RookSquareTable},
        {Piece::WhiteKnight, 320, KnightSquareTable},
        {Piece::WhiteBishop, 330, BishopSquareTable},
        {Piece::WhiteQueen, 900, QueenSquareTable},
        {Piece::WhiteKing, 20000, isMiddleGame ? KingMiddleGameSquareTable : KingEndGameSquareTable},
    };
    // The tables start at rank 8. Black sees the same board from the other side, ranks mirrored.
    const int mirror = side == Side::White ? 56 : 0;
    int score = 0;
    for (const auto& [white, value, places] : kinds) {
        for (const int square : Squares(board.PieceToBitboard[OfSide(white, side).Index()]))
            score += value + places[square ^ mirror];
        score -= value * std::popcount(board.PieceToBitboard[OfSide(white, -side).Index()]);
    }
    return score;
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2
