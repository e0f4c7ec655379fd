// The four ways to castle, and what a position remembers about its past moves.
#pragma once

#include "games/board/chess/engine/Piece.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

struct Castling {
    char letter; // in Forsyth-Edwards Notation
    int side, king, rook;

    // One square from the king towards its rook.
    constexpr int Step() const { return rook > king ? 1 : -1; }
    constexpr int KingTarget() const { return king + 2 * Step(); }
    constexpr Bitboard Between() const {
        Bitboard set = 0;
        for (int square = king + Step(); square != rook; square += Step()) set |= BitOf(square);
        return set;
    }
};

// The place in this list is the number of the right.
inline constexpr std::array<Castling, 4> Castlings = {{
    {'k', Side::Black, 60, 63},
    {'q', Side::Black, 60, 56},
    {'K', Side::White, 4, 7},
    {'Q', Side::White, 4, 0},
}};

struct CastlingAndEnPassantRights {
    static constexpr int InvalidEnPassantSquare = -1;

    // One bit for each of `Castlings`, set until its king or rook moves or the rook is captured.
    std::uint8_t castlingRights = 0;
    // The square that a pawn has just passed over with a double step.
    std::int8_t enPassantSquare = InvalidEnPassantSquare;

    bool HasEnPassantSquare() const { return enPassantSquare != InvalidEnPassantSquare; }
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
