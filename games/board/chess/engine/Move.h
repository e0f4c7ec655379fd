// A move written out, for records and diagnostics. The board and the search use the MoveWord of Moves.h.
#pragma once

#include "games/board/chess/engine/Piece.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

struct Move {
    std::uint16_t HashKey = 0; // of the two squares
    std::int8_t Side = 0;
    std::uint8_t StartPosition = 0, EndPosition = 0;
    bool IsPawnPromotion = false;
    Piece PromotedPiece;

    Move(int side, std::string_view text) { Set(side, text); }
    Move(int side, int start, int end, Piece promotedPiece = Piece::None);

    // From "e2e4" or "e7e8q". Throws std::out_of_range for a square and std::invalid_argument for a piece
    // that is none.
    void Set(int side, std::string_view text);
    // The two squares only.
    std::string ToString() const;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
