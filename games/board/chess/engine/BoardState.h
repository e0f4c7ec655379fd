// A chess position: all that a move changes.
#pragma once

#include "games/board/chess/engine/Castling.h"
#include "games/board/chess/engine/Piece.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

// A move is taken back by restoring the state from before, so this is kept small.
struct BoardState {
    std::array<Bitboard, 13> PieceToBitboard{}; // one set of squares for each Piece::Index()
    std::array<Piece, 64> squareToPiece{};
    std::uint64_t ZobristHash = 0;
    CastlingAndEnPassantRights castlingAndEnPassant;
    std::int8_t sideToMove = Side::White;

    BoardState() = default;
    // Reads Forsyth-Edwards Notation; move counters may be missing. Throws std::logic_error for any other
    // text.
    explicit BoardState(const std::string& fen);
    // Writes the placement of the pieces; the fields after it are the same for every position.
    std::string ToFenString() const;

    void PutPiece(Piece piece, int square) {
        squareToPiece[square] = piece;
        PieceToBitboard[piece.Index()] |= BitOf(square);
    }
    void TakePiece(int square) {
        PieceToBitboard[squareToPiece[square].Index()] ^= BitOf(square);
        squareToPiece[square] = Piece::None;
    }
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
