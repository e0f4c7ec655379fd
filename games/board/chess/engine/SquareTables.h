// What each square adds to the worth of a piece on it.
#pragma once

#include <array>

namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2 {

using SquareTable = std::array<int, 64>; // by square

// Flips a table top to bottom and leaves each file where it is. The lists below are printed with
// a8 at index 0, while the finished White tables have a1 there. A second flip restores the printed
// order.
constexpr SquareTable MirrorRanks(const SquareTable& table) {
    SquareTable mirrored{};
    // 56 is 111000 in binary, so the XOR turns the rank around and keeps the three file bits. A
    // White pawn on e2 is square 12 and reads printed entry 52, which is -20. On e4 it is square
    // 28 and reads entry 36, which is 20, so the double step gains 40.
    for (int square = 0; square < 64; ++square) mirrored[square] = table[square ^ 56];
    return mirrored;
}

// Printed as White sees the board, with rank 8 first.
// clang-format off
inline constexpr SquareTable WhitePawnSquareTable = MirrorRanks({
     0,   0,   0,   0,   0,   0,   0,   0,
    50,  50,  50,  50,  50,  50,  50,  50,
    10,  10,  20,  30,  30,  20,  10,  10,
     5,   5,  10,  25,  25,  10,   5,   5,
     0,   0,   0,  20,  20,   0,   0,   0,
     5,  -5, -10,   0,   0, -10,  -5,   5,
     5,  10,  10, -20, -20,  10,  10,   5,
     0,   0,   0,   0,   0,   0,   0,   0,
});
// Worth grows from the corners to the centre: a knight that goes from g1 (-40) to f3 (10) gains
// 50.
inline constexpr SquareTable WhiteKnightSquareTable = MirrorRanks({
   -50, -40, -30, -30, -30, -30, -40, -50,
   -40, -20,   0,   0,   0,   0, -20, -40,
   -30,   0,  10,  15,  15,  10,   0, -30,
   -30,   5,  15,  20,  20,  15,   5, -30,
   -30,   0,  15,  20,  20,  15,   0, -30,
   -30,   5,  10,  15,  15,  10,   5, -30,
   -40, -20,   0,   5,   5,   0, -20, -40,
   -50, -40, -30, -30, -30, -30, -40, -50,
});
// The two 5s in the second row from the bottom belong to b2 and g2.
inline constexpr SquareTable WhiteBishopSquareTable = MirrorRanks({
   -20, -10, -10, -10, -10, -10, -10, -20,
   -10,   0,   0,   0,   0,   0,   0, -10,
   -10,   0,   5,  10,  10,   5,   0, -10,
   -10,   5,   5,  10,  10,   5,   5, -10,
   -10,   0,  10,  10,  10,  10,   0, -10,
   -10,  10,  10,  10,  10,  10,  10, -10,
   -10,   5,   0,   0,   0,   0,   5, -10,
   -20, -10, -10, -10, -10, -10, -10, -20,
});
inline constexpr SquareTable WhiteRookSquareTable = MirrorRanks({
     0,   0,   0,   0,   0,   0,   0,   0,
     5,  10,  10,  10,  10,  10,  10,   5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
    -5,   0,   0,   0,   0,   0,   0,  -5,
     0,   0,   0,   5,   5,   0,   0,   0,
});
// Unlike the others, this table differs from left to right: c2 has 5 but f2 has 0, and a4 has 0
// but h4 has -5. It can't be rebuilt from one half.
inline constexpr SquareTable WhiteQueenSquareTable = MirrorRanks({
   -20, -10, -10,  -5,  -5, -10, -10, -20,
   -10,   0,   0,   0,   0,   0,   0, -10,
   -10,   0,   5,   5,   5,   5,   0, -10,
    -5,   0,   5,   5,   5,   5,   0,  -5,
     0,   0,   5,   5,   5,   5,   0,  -5,
   -10,   5,   5,   5,   5,   5,   0, -10,
   -10,   0,   5,   0,   0,   0,   0, -10,
   -20, -10, -10,  -5,  -5, -10, -10, -20,
});
// The two king tables pull in opposite directions, so the choice between them matters: on g1 a
// king gets 30 here and -30 in the end game, on e4 -40 here and 40 there.
inline constexpr SquareTable WhiteKingMiddleGameSquareTable = MirrorRanks({
   -30, -40, -40, -50, -50, -40, -40, -30,
   -30, -40, -40, -50, -50, -40, -40, -30,
   -30, -40, -40, -50, -50, -40, -40, -30,
   -30, -40, -40, -50, -50, -40, -40, -30,
   -20, -30, -30, -40, -40, -30, -30, -20,
   -10, -20, -20, -20, -20, -20, -20, -10,
    20,  20,   0,   0,   0,   0,  20,  20,
    20,  30,  10,   0,   0,  10,  30,  20,
});
inline constexpr SquareTable WhiteKingEndGameSquareTable = MirrorRanks({
   -50, -40, -30, -20, -20, -30, -40, -50,
   -30, -20, -10,   0,   0, -10, -20, -30,
   -30, -10,  20,  30,  30,  20, -10, -30,
   -30, -10,  30,  40,  40,  30, -10, -30,
   -30, -10,  30,  40,  40,  30, -10, -30,
   -30, -10,  20,  30,  30,  20, -10, -30,
   -30, -30,   0,   0,   0,   0, -30, -30,
   -50, -30, -30, -30, -30, -30, -30, -50,
});
// clang-format on

inline constexpr SquareTable BlackPawnSquareTable = MirrorRanks(WhitePawnSquareTable);
// Derived from White's table, so a change there reaches both sides. A knight on g8, square 62,
// reads White's entry for g1.
inline constexpr SquareTable BlackKnightSquareTable = MirrorRanks(WhiteKnightSquareTable);
inline constexpr SquareTable BlackBishopSquareTable = MirrorRanks(WhiteBishopSquareTable);
inline constexpr SquareTable BlackRookSquareTable = MirrorRanks(WhiteRookSquareTable);
// Files are not swapped, so the uneven 5 on c2 turns up on c7 for Black, not on f7.
inline constexpr SquareTable BlackQueenSquareTable = MirrorRanks(WhiteQueenSquareTable);
inline constexpr SquareTable BlackKingMiddleGameSquareTable = MirrorRanks(WhiteKingMiddleGameSquareTable);
inline constexpr SquareTable BlackKingEndGameSquareTable = MirrorRanks(WhiteKingEndGameSquareTable);

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Evaluation2
