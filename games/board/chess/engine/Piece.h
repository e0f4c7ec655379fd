// The two sides and their pieces.
#pragma once

#include "games/board/chess/engine/Constants.h"

#include <limits>

namespace Ostrevan::Vazaziri::Chess2::Engine {

// A side is one of these two numbers, and its negation the other side.
struct Side {
    static constexpr int White = 1, Black = -1;
};

// One byte, since a search copies all 64 squares for every move that it tries.
struct Piece {
    // King 1, queen 2, rook 3, bishop 4, knight 5, pawn 6; Black's are negative, and 0 is no piece.
    std::int8_t Number = Constants::NoPieceNumber;

    // Where the piece stands in arrays by piece, 0 to 12.
    constexpr int Index() const { return Number + 6; }
    // The first of the 64 hash keys of this piece, one a square.
    constexpr int ZobristStartingIndex() const { return ZobristStarts[Index()]; }
    constexpr bool operator==(const Piece&) const = default;

    static const Piece None;
    static const Piece WhiteKing, WhiteQueen, WhiteRook, WhiteBishop, WhiteKnight, WhitePawn;
    static const Piece BlackKing, BlackQueen, BlackRook, BlackBishop, BlackKnight, BlackPawn;

private:
    static constexpr std::array<int, 13> ZobristStarts = {
        Constants::ZobristBlackPawnStartingIndex,
        Constants::ZobristBlackKnightStartingIndex,
        Constants::ZobristBlackBishopStartingIndex,
        Constants::ZobristBlackRookStartingIndex,
        Constants::ZobristBlackQueenStartingIndex,
        Constants::ZobristBlackKingStartingIndex,
        std::numeric_limits<int>::min(),
        Constants::ZobristWhiteKingStartingIndex,
        Constants::ZobristWhiteQueenStartingIndex,
        Constants::ZobristWhiteRookStartingIndex,
        Constants::ZobristWhiteBishopStartingIndex,
        Constants::ZobristWhiteKnightStartingIndex,
        Constants::ZobristWhitePawnStartingIndex,
    };
};

inline constexpr Piece Piece::None{};
inline constexpr Piece Piece::WhiteKing{Constants::WhiteKingNumber};
inline constexpr Piece Piece::WhiteQueen{Constants::WhiteQueenNumber};
inline constexpr Piece Piece::WhiteRook{Constants::WhiteRookNumber};
inline constexpr Piece Piece::WhiteBishop{Constants::WhiteBishopNumber};
inline constexpr Piece Piece::WhiteKnight{Constants::WhiteKnightNumber};
inline constexpr Piece Piece::WhitePawn{Constants::WhitePawnNumber};
inline constexpr Piece Piece::BlackKing{Constants::BlackKingNumber};
inline constexpr Piece Piece::BlackQueen{Constants::BlackQueenNumber};
inline constexpr Piece Piece::BlackRook{Constants::BlackRookNumber};
inline constexpr Piece Piece::BlackBishop{Constants::BlackBishopNumber};
inline constexpr Piece Piece::BlackKnight{Constants::BlackKnightNumber};
inline constexpr Piece Piece::BlackPawn{Constants::BlackPawnNumber};

namespace Constants {
// In the order in which moves are generated.
inline constexpr std::array<Piece, 12> AllPieces = {
    Piece::BlackPawn,   Piece::BlackKnight, Piece::BlackBishop, Piece::BlackRook,
    Piece::BlackQueen,  Piece::BlackKing,   Piece::WhitePawn,   Piece::WhiteKnight,
    Piece::WhiteBishop, Piece::WhiteRook,   Piece::WhiteQueen,  Piece::WhiteKing,
};
} // namespace Constants

// The same kind of piece in the colour of `side`.
constexpr Piece OfSide(Piece white, int side) { return {std::int8_t(white.Number * side)}; }

} // namespace Ostrevan::Vazaziri::Chess2::Engine
