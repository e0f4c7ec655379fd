// Which squares a piece reaches from where it stands. All tables are made by the compiler.
#pragma once

#include "games/board/chess/engine/Piece.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

// The first four lead to higher square numbers, the last four to lower ones.
enum RayDirection { East, NorthEast, North, NorthWest, West, SouthWest, South, SouthEast };

using SquareSets = std::array<Bitboard, 64>;

// The squares that single steps reach from each square without leaving the board.
constexpr SquareSets StepAttacks(std::initializer_list<std::array<int, 2>> steps, bool repeated = false) {
    SquareSets sets{};
    for (int square = 0; square < 64; ++square) {
        for (const auto [right, up] : steps) {
            int file = square % 8 + right, rank = square / 8 + up;
            while (file >= 0 && file < 8 && rank >= 0 && rank < 8) {
                sets[square] |= BitOf(file + 8 * rank);
                if (!repeated) break;
                file += right;
                rank += up;
            }
        }
    }
    return sets;
}

inline constexpr std::array<SquareSets, 8> RayAttacks = {
    StepAttacks({{1, 0}}, true),  StepAttacks({{1, 1}}, true),  StepAttacks({{0, 1}}, true),
    StepAttacks({{-1, 1}}, true), StepAttacks({{-1, 0}}, true), StepAttacks({{-1, -1}}, true),
    StepAttacks({{0, -1}}, true), StepAttacks({{1, -1}}, true),
};
inline constexpr SquareSets KnightAttacks =
    StepAttacks({{1, 2}, {2, 1}, {2, -1}, {1, -2}, {-1, -2}, {-2, -1}, {-2, 1}, {-1, 2}});
inline constexpr SquareSets KingAttacks =
    StepAttacks({{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}});
inline constexpr SquareSets WhitePawnAttacks = StepAttacks({{-1, 1}, {1, 1}});
inline constexpr SquareSets BlackPawnAttacks = StepAttacks({{-1, -1}, {1, -1}});

constexpr Bitboard GetPawnAttacks(int side, int square) {
    return side == Side::White ? WhitePawnAttacks[square] : BlackPawnAttacks[square];
}

// A ray up to and with the first occupied square. The last square of the board stands in for a blocker on a
// free ray, since no ray goes on from there.
constexpr Bitboard GetPositiveRayAttacks(Bitboard occupied, RayDirection direction, int square) {
    const Bitboard ray = RayAttacks[direction][square];
    return ray ^ RayAttacks[direction][std::countr_zero((ray & occupied) | BitOf(63))];
}
constexpr Bitboard GetNegativeRayAttacks(Bitboard occupied, RayDirection direction, int square) {
    const Bitboard ray = RayAttacks[direction][square];
    return ray ^ RayAttacks[direction][63 - std::countl_zero((ray & occupied) | BitOf(0))];
}

constexpr Bitboard GetRookAttacks(Bitboard occupied, int square) {
    return GetPositiveRayAttacks(occupied, North, square) | GetPositiveRayAttacks(occupied, East, square) |
           GetNegativeRayAttacks(occupied, South, square) | GetNegativeRayAttacks(occupied, West, square);
}
constexpr Bitboard GetBishopAttacks(Bitboard occupied, int square) {
    return GetPositiveRayAttacks(occupied, NorthEast, square) |
           GetPositiveRayAttacks(occupied, NorthWest, square) |
           GetNegativeRayAttacks(occupied, SouthWest, square) |
           GetNegativeRayAttacks(occupied, SouthEast, square);
}
constexpr Bitboard GetQueenAttacks(Bitboard occupied, int square) {
    return GetRookAttacks(occupied, square) | GetBishopAttacks(occupied, square);
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
