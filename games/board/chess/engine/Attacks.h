// Which squares a piece attacks from where it stands. All tables are made by the compiler.
#pragma once

#include "games/board/chess/engine/Piece.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

// The first four lead to higher square numbers, the last four to lower ones.
enum RayDirection { East, NorthEast, North, NorthWest, West, SouthWest, South, SouthEast };

using SquareSets = std::array<Bitboard, 64>;

namespace Initialiser {

// A negative count moves the set down, since shifting by a negative number is undefined. Bits
// pushed off either end are lost.
constexpr Bitboard RanksUp(Bitboard set, int ranks) {
    return ranks >= 0 ? set << 8 * ranks : set >> -8 * ranks;
}

constexpr std::array<Bitboard, 8> GenerateRankMasks() {
    std::array<Bitboard, 8> masks{};
    for (int rank = 0; rank < 8; ++rank) masks[rank] = RanksUp(0xFF, rank);
    return masks;
}

// A square cuts each of its four lines into two rays.
constexpr std::array<SquareSets, 8> GenerateRayAttacks() {
    std::array<SquareSets, 8> rays{};
    for (int square = 0; square < 64; ++square) {
        const int file = square % 8, rank = square / 8;
        // Whole lines through the square, in the order of the first four directions. The diagonals
        // are the main ones moved by ranks: square 28 has file 4 and rank 3, so the main diagonal
        // goes down one rank and gives 1, 10, 19, 28, 37, 46, 55.
        const Bitboard lines[] = {RanksUp(0xFF, rank), RanksUp(Constants::MainDiagonal, rank - file),
                                  ~Constants::ClearFileAMask << file,
                                  RanksUp(Constants::MainAntiDiagonal, rank + file - 7)};
        for (int direction = East; direction < West; ++direction) {
            // What lies above the square belongs to this direction, what lies below to the
            // opposite one, four places on in the enum. Square 28 gets 29 to 31 for East and 24 to
            // 27 for West.
            rays[direction][square] =
                lines[direction] & ~BitHelper::GetMostSignificant1BitMask(BitOf(square));
            rays[direction + West][square] =
                lines[direction] & ~BitHelper::GetLeastSignificant1BitMask(BitOf(square));
        }
    }
    return rays;
}

constexpr SquareSets GenerateKnightAttacks() {
    using namespace Constants;
    SquareSets sets{};
    for (int square = 0; square < 64; ++square) {
        const Bitboard knight = BitOf(square);
        // Edge files are cleared before each sideways shift, or the bit would wrap round to the
        // other side of the board. A knight on 0 gives 1 here and 2 below, hence 17 and 10 after
        // the shifts by ranks.
        const Bitboard oneFile = (knight & ClearFileAMask) >> 1 | (knight & ClearFileHMask) << 1;
        const Bitboard twoFiles =
            (knight & ClearFileAMask & ClearFileBMask) >> 2 | (knight & ClearFileGMask & ClearFileHMask) << 2;
        sets[square] = oneFile << 16 | oneFile >> 16 | twoFiles << 8 | twoFiles >> 8;
    }
    return sets;
}

constexpr SquareSets GenerateKingAttacks() {
    SquareSets sets{};
    for (int square = 0; square < 64; ++square) {
        const Bitboard king = BitOf(square);
        // The king and its neighbours are then shifted up and down as one row, and the king's own
        // square stays out. Square 0 gives 1, 8 and 9.
        const Bitboard beside = (king & Constants::ClearFileAMask) >> 1 | (king & Constants::ClearFileHMask)
                                                                              << 1;
        sets[square] = beside | (king | beside) << 8 | (king | beside) >> 8;
    }
    return sets;
}

} // namespace Initialiser

// The part of a board that needs no position.
class Attacks {
public:
    // Takes a whole set of pawns at once. A pawn on 12 attacks 19 and 21.
    static constexpr Bitboard GetAttacksForWhitePawn(Bitboard pawns) {
        return (pawns & Constants::ClearFileAMask) << 7 | (pawns & Constants::ClearFileHMask) << 9;
    }
    // Downwards the shift by 9 is the one towards file A: a pawn on 52 attacks 43 and 45.
    static constexpr Bitboard GetAttacksForBlackPawn(Bitboard pawns) {
        return (pawns & Constants::ClearFileAMask) >> 9 | (pawns & Constants::ClearFileHMask) >> 7;
    }
    // The argument's type picks the overload: an int is one square, a Bitboard a set of them.
    static constexpr Bitboard GetAttacksForWhitePawn(int square) {
        return GetAttacksForWhitePawn(BitOf(square));
    }
    static constexpr Bitboard GetAttacksForBlackPawn(int square) {
        return GetAttacksForBlackPawn(BitOf(square));
    }

    // A ray up to and with the first occupied square. The last square of the board stands in for a blocker on
    // a free ray, since no ray goes on from there.
    static constexpr Bitboard GetPositiveRayAttacks(Bitboard occupied, RayDirection direction, int square) {
        // Taking away the blocker's own ray leaves the squares up to it: from 0 to the East with a
        // blocker on 3, 1 to 7 without 4 to 7 gives 1 to 3. The blocker's colour plays no part, so
        // own pieces are included.
        const Bitboard ray = _rayAttacks[direction][square];
        return ray ^
               _rayAttacks[direction][BitHelper::GetLeastSignificant1BitIndex2((ray & occupied) | BitOf(63))];
    }
    static constexpr Bitboard GetNegativeRayAttacks(Bitboard occupied, RayDirection direction, int square) {
        // On the way down the nearest blocker is the highest bit. From 7 to the West with a
        // blocker on 4, this leaves 4 to 6.
        const Bitboard ray = _rayAttacks[direction][square];
        return ray ^
               _rayAttacks[direction][BitHelper::GetMostSignificant1BitIndex2((ray & occupied) | BitOf(0))];
    }

    static constexpr Bitboard GetFileAttacks(Bitboard occupied, int square) {
        return GetPositiveRayAttacks(occupied, North, square) |
               GetNegativeRayAttacks(occupied, South, square);
    }
    static constexpr Bitboard GetRankAttacks(Bitboard occupied, int square) {
        return GetPositiveRayAttacks(occupied, East, square) | GetNegativeRayAttacks(occupied, West, square);
    }
    static constexpr Bitboard GetDiagonalAttacks(Bitboard occupied, int square) {
        return GetPositiveRayAttacks(occupied, NorthEast, square) |
               GetNegativeRayAttacks(occupied, SouthWest, square);
    }
    static constexpr Bitboard GetAntiDiagonalAttacks(Bitboard occupied, int square) {
        return GetPositiveRayAttacks(occupied, NorthWest, square) |
               GetNegativeRayAttacks(occupied, SouthEast, square);
    }

    static constexpr Bitboard GetRookAttacks(Bitboard occupied, int square) {
        return GetFileAttacks(occupied, square) | GetRankAttacks(occupied, square);
    }
    static constexpr Bitboard GetBishopAttacks(Bitboard occupied, int square) {
        return GetDiagonalAttacks(occupied, square) | GetAntiDiagonalAttacks(occupied, square);
    }
    static constexpr Bitboard GetQueenAttacks(Bitboard occupied, int square) {
        return GetRookAttacks(occupied, square) | GetBishopAttacks(occupied, square);
    }

protected:
    // What a rook and a bishop attack on an empty board.
    static constexpr Bitboard RookLines(int square) {
        // Blockers are ignored, so a square in this set is not yet proof of an attack.
        return _rayAttacks[North][square] | _rayAttacks[South][square] | _rayAttacks[East][square] |
               _rayAttacks[West][square];
    }
    static constexpr Bitboard BishopLines(int square) {
        return _rayAttacks[NorthEast][square] | _rayAttacks[SouthWest][square] |
               _rayAttacks[NorthWest][square] | _rayAttacks[SouthEast][square];
    }

    // The generators stand outside the class because its own member functions could not be
    // evaluated for these constants before the class is complete.
    static constexpr std::array<SquareSets, 8> _rayAttacks = Initialiser::GenerateRayAttacks();
    static constexpr std::array<Bitboard, 8> _rankMasks = Initialiser::GenerateRankMasks();
    static constexpr SquareSets _knightAttacks = Initialiser::GenerateKnightAttacks();
    static constexpr SquareSets _kingAttacks = Initialiser::GenerateKingAttacks();
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
