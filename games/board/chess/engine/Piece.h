// The words that the whole engine speaks: sides, squares, sets of squares, pieces.
#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <string>
#include <string_view>

namespace Ostrevan::Vazaziri::Chess2::Engine {

// A side is one of these two numbers, and its negation the other side.
struct Side {
    static constexpr int White = 1, Black = -1;
};

// Squares count from 0 to 63, file + 8 * rank: a1 is 0, h1 is 7, h8 is 63.
// Throws std::out_of_range unless `name` is one of "a1" to "h8".
int AlgebraicToIntegerIndex(std::string_view name);
std::string IntegerIndexToAlgebraic(int square);

// A set of squares: bit n stands for square n.
using Bitboard = std::uint64_t;

constexpr Bitboard BitOf(int square) { return Bitboard(1) << square; }

// Walks the squares of a set, lowest first: `for (int square : Squares(rooks))`.
class Squares {
public:
    explicit constexpr Squares(Bitboard set) : rest_(set) {}

    constexpr Squares begin() const { return *this; }
    constexpr Squares end() const { return Squares(0); }
    constexpr int operator*() const { return std::countr_zero(rest_); }
    constexpr Squares& operator++() {
        rest_ &= rest_ - 1;
        return *this;
    }
    constexpr bool operator!=(Squares other) const { return rest_ != other.rest_; }

private:
    Bitboard rest_;
};

struct Piece {
    // King 1, queen 2, rook 3, bishop 4, knight 5, pawn 6; Black's are negative, and 0 is no piece.
    std::int8_t Number = 0;

    // Where the piece stands in arrays by piece, 0 to 12.
    constexpr int Index() const { return Number + 6; }
    // The first of the 64 hash keys of this piece, one a square.
    constexpr int ZobristStartingIndex() const { return 64 * (Number < 0 ? Number + 6 : 12 - Number); }
    constexpr bool operator==(const Piece&) const = default;

    static const Piece None;
    static const Piece WhiteKing, WhiteQueen, WhiteRook, WhiteBishop, WhiteKnight, WhitePawn;
    static const Piece BlackKing, BlackQueen, BlackRook, BlackBishop, BlackKnight, BlackPawn;
};

inline constexpr Piece Piece::None{0};
inline constexpr Piece Piece::WhiteKing{1}, Piece::WhiteQueen{2}, Piece::WhiteRook{3}, Piece::WhiteBishop{4},
    Piece::WhiteKnight{5}, Piece::WhitePawn{6};
inline constexpr Piece Piece::BlackKing{-1}, Piece::BlackQueen{-2}, Piece::BlackRook{-3},
    Piece::BlackBishop{-4}, Piece::BlackKnight{-5}, Piece::BlackPawn{-6};

// The same kind of piece in the colour of `side`.
constexpr Piece OfSide(Piece white, int side) { return {std::int8_t(white.Number * side)}; }

} // namespace Ostrevan::Vazaziri::Chess2::Engine
