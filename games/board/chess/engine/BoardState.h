// A chess position: all that a move changes.
#pragma once

#include "games/board/chess/engine/Castling.h"
#include "games/board/chess/engine/Piece.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

// A move is taken back by restoring the state from before, so this is kept small.
struct BoardState {
    using Position = std::array<Piece, 64>;
    using Bitboards = std::array<Bitboard, 13>; // one for each Piece::Index()

    Position CurrentBoardPosition{};
    Bitboards PieceToBitboard{};
    CastlingAndEnPassantRights CastlingAndEnPassant;
    int SideToMove = Side::White;
    std::uint64_t ZobristHash = 0;

    BoardState(const Position& position, const Bitboards& bitboards, CastlingAndEnPassantRights rights,
               int side, std::uint64_t hash)
        : CurrentBoardPosition(position),
          PieceToBitboard(bitboards),
          CastlingAndEnPassant(rights),
          SideToMove(side),
          ZobristHash(hash) {}
    // Reads Forsyth-Edwards Notation; move counters may be missing. Throws std::logic_error for any other
    // text.
    explicit BoardState(const std::string& fen);
    // Writes the placement of the pieces; the fields after it are the same for every position.
    std::string ToFenString() const;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
