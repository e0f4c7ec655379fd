/*
 * Writes sets of squares as text, and plays a fixed opening on a board while it collects the
 * hashes of the positions.
 */
#include "games/board/chess/engine/TestingHelper.h"

#include <bitset>
#include <set>
#include <stdexcept>

namespace Ostrevan::Vazaziri::Chess2::Engine::TestingHelper {

std::string BitboardToBinaryString(Bitboard set) { return std::bitset<64>(set).to_string(); }

std::string BinaryToBoardString(std::string_view binary) {
    if (binary.size() != 64) throw std::invalid_argument("Binary string not 64 characters long.");
    std::string text;
    for (int rank = 7; rank >= 0; --rank) {
        // Bit 0 is the last digit, so reading backwards puts the a-file first. Rank index 7 takes
        // bits 56 to 63, the top line.
        text.append(binary.rbegin() + 8 * rank, binary.rbegin() + 8 * (rank + 1));
        if (rank > 0) text += '\n';
    }
    return text;
}

std::string BitboardToBoardString(Bitboard set) { return BinaryToBoardString(BitboardToBinaryString(set)); }

void MakeSomeMoves(Board& board) {
    // The starting hash is in the set too, so a first move that left it unchanged would be
    // noticed.
    std::set<std::uint64_t> hashes = {board.ZobristHash};
    for (const std::string_view move :
         {"e2e4", "c7c5", "g1f3", "b8c6", "d2d4", "e7e6", "c1e3", "g7g6", "d4c5", "f8g7",
          "f1c4", "g8f6", "b1c3", "b7b6", "d1d2", "c8b7", "e3f4", "d8e7", "e4e5", "d7d5"}) {
        board.MakeUserMove(move);
        if (move != "c8b7" && !hashes.insert(board.ZobristHash).second)
            throw std::logic_error("Hash Already Included!!");
    }
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine::TestingHelper
