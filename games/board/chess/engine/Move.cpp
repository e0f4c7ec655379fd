/*
 * Reads a move from text such as e2e4 into a record, which Set builds anew through the
 * constructor, and writes its squares back as text.
 */
#include "games/board/chess/engine/Move.h"

#include <stdexcept>

namespace Ostrevan::Vazaziri::Chess2::Engine {

static Piece WhitePieceOf(char letter) {
    switch (letter) {
    case 'q':
        return Piece::WhiteQueen;
    case 'r':
        return Piece::WhiteRook;
    case 'b':
        return Piece::WhiteBishop;
    case 'n':
        return Piece::WhiteKnight;
    case 'p':
        return Piece::WhitePawn;
    default:
        throw std::invalid_argument("Invalid promoted piece.");
    }
}

// Squares 12 and 28 give the key 12 * 256 + 28 = 3100.
Move::Move(int side, int start, int end, Piece promotedPiece)
    : HashKey(std::uint16_t(start * 256 + end)),
      Side(std::int8_t(side)),
      StartPosition(std::uint8_t(start)),
      EndPosition(std::uint8_t(end)),
      IsPawnPromotion(promotedPiece != Piece::None),
      PromotedPiece(promotedPiece) {}

void Move::Set(int side, std::string_view text) {
    // All parsing comes before the assignment, so a text that throws leaves the move as it was. A
    // fifth letter names White's piece, and OfSide turns it: q for side -1 gives number -2.
    const int start = Constants::AlgebraicToIntegerIndex(text.substr(0, 2));
    const int end = Constants::AlgebraicToIntegerIndex(text.substr(2, 2));
    *this = Move(side, start, end, text.size() == 5 ? OfSide(WhitePieceOf(text[4]), side) : Piece::None);
}

std::string Move::ToString() const {
    return Constants::IntegerIndexToAlgebraic(StartPosition) +
           Constants::IntegerIndexToAlgebraic(EndPosition);
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
