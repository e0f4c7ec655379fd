// For tests and for the debugger; nothing in play needs it.
#pragma once

#include "games/board/chess/engine/Board.h"

namespace Ostrevan::Vazaziri::Chess2::Engine::TestingHelper {

// 64 digits, h8 first.
std::string BitboardToBinaryString(Bitboard set);
// Such digits as eight lines, as White sees the board. Throws std::invalid_argument unless there are 64.
std::string BinaryToBoardString(std::string_view binary);
std::string BitboardToBoardString(Bitboard set);

// Plays ten moves of an opening for each side. Throws std::logic_error if a hash comes up twice.
void MakeSomeMoves(Board& board);

} // namespace Ostrevan::Vazaziri::Chess2::Engine::TestingHelper
