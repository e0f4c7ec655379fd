// What a position remembers about its past moves, and the four ways to castle.
#pragma once

#include "games/board/chess/engine/Piece.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

class CastlingAndEnPassantRights {
public:
    enum Mask {
        CastleBlackKingSideMask = 1,
        CastleBlackQueenSideMask = 2,
        CastleWhiteKingSideMask = 4,
        CastleWhiteQueenSideMask = 8,
        AllCastlingMask = 15,
    };

    // A right is held until its king or rook moves or the rook is captured.
    int CastlingRights() const { return _castlingRights; }
    void EnableCastlingRights(int mask) { _castlingRights |= mask & AllCastlingMask; }
    void DisableCastlingRights(int mask) { _castlingRights &= ~mask; }

    bool CanWhiteCastleKingSide() const { return _castlingRights & CastleWhiteKingSideMask; }
    bool CanWhiteCastleQueenSide() const { return _castlingRights & CastleWhiteQueenSideMask; }
    bool CanBlackCastleKingSide() const { return _castlingRights & CastleBlackKingSideMask; }
    bool CanBlackCastleQueenSide() const { return _castlingRights & CastleBlackQueenSideMask; }

    void EnableWhiteKingSideCastling() { EnableCastlingRights(CastleWhiteKingSideMask); }
    void EnableWhiteQueenSideCastling() { EnableCastlingRights(CastleWhiteQueenSideMask); }
    void EnableBlackKingSideCastling() { EnableCastlingRights(CastleBlackKingSideMask); }
    void EnableBlackQueenSideCastling() { EnableCastlingRights(CastleBlackQueenSideMask); }

    void DisableWhiteKingSideCastling() { DisableCastlingRights(CastleWhiteKingSideMask); }
    void DisableWhiteQueenSideCastling() { DisableCastlingRights(CastleWhiteQueenSideMask); }
    void DisableBlackKingSideCastling() { DisableCastlingRights(CastleBlackKingSideMask); }
    void DisableBlackQueenSideCastling() { DisableCastlingRights(CastleBlackQueenSideMask); }

    // The square that a pawn has just passed over with a double step.
    int EnPassantSquare() const { return _enPassantSquare; }
    bool HasEnPassantSquare() const { return _enPassantSquare != Constants::InvalidEnPassantSquare; }
    void SetEnPassantSquare(int square) { _enPassantSquare = std::int16_t(square); }
    void ResetEnPassantSquare() { SetEnPassantSquare(Constants::InvalidEnPassantSquare); }

private:
    std::uint8_t _castlingRights = AllCastlingMask;
    std::int16_t _enPassantSquare = Constants::InvalidEnPassantSquare;
};

struct Castling {
    char letter; // in Forsyth-Edwards Notation
    int side, king, rook;
    Bitboard kingTarget;
    int zobristIndex;

    // The squares that must be empty.
    constexpr Bitboard Between() const {
        return rook > king ? BitOf(rook) - BitOf(king + 1) : BitOf(king) - BitOf(rook + 1);
    }
    // The squares that must not be attacked: where the king starts, passes and arrives.
    constexpr Bitboard KingPath() const {
        return BitOf(king) | BitOf(rook > king ? king + 1 : king - 1) | kingTarget;
    }
};

// The place in this list is the bit of the right.
inline constexpr std::array<Castling, 4> Castlings = {{
    {'k', Side::Black, 60, 63, Constants::G8Square, Constants::ZobristBlackKingSideCastlingIndex},
    {'q', Side::Black, 60, 56, Constants::C8Square, Constants::ZobristBlackQueenSideCastlingIndex},
    {'K', Side::White, 4, 7, Constants::G1Square, Constants::ZobristWhiteKingSideCastlingIndex},
    {'Q', Side::White, 4, 0, Constants::C1Square, Constants::ZobristWhiteQueenSideCastlingIndex},
}};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
