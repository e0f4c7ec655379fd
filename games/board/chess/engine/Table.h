// What the search already knows about positions, shared by all its threads.
#pragma once

#include "games/board/chess/engine/Moves.h"

#include <cstddef>
#include <memory>

namespace Ostrevan::Vazaziri::Chess2::Engine {

// An entry's data word: type in bits 0 to 2, depth in 3 to 7, best move in 8 to 23, score above.
namespace TranspositionTableEntryHelper {

// Whether the position is worth the score, at least as much, or at most as much.
enum EntryType { EntryTypeExactValue = 1, EntryTypeLowerBound = 2, EntryTypeUpperBound = 3 };

inline constexpr int LengthOfEntryTypeInBits = 3, LengthOfDepthAndEntryTypeInBits = 8,
                     LengthOfMoveDepthAndEntryTypeInBits = 24;
inline constexpr std::uint64_t LeastSignificant3BitsMask = 7, LeastSignificant8BitsMask = 255,
                               LeastSignificant16BitsMask = 65535;

constexpr std::uint64_t ComposeData(int score, MoveWord bestMove, int depthSearched, int entryType) {
    return std::uint64_t(entryType) | std::uint64_t(depthSearched) << LengthOfEntryTypeInBits |
           std::uint64_t(bestMove) << LengthOfDepthAndEntryTypeInBits |
           std::uint64_t(std::int64_t(score)) << LengthOfMoveDepthAndEntryTypeInBits;
}
constexpr int GetScore(std::uint64_t data) {
    return std::int32_t(data >> LengthOfMoveDepthAndEntryTypeInBits);
}
constexpr MoveWord GetBestMove(std::uint64_t data) {
    return MoveWord(data >> LengthOfDepthAndEntryTypeInBits & LeastSignificant16BitsMask);
}
constexpr int GetDepthSearched(std::uint64_t data) {
    return int((data & LeastSignificant8BitsMask) >> LengthOfEntryTypeInBits);
}
constexpr int GetEntryType(std::uint64_t data) { return int(data & LeastSignificant3BitsMask); }

} // namespace TranspositionTableEntryHelper

struct TranspositionTableEntry {
    std::uint64_t ZobristHash, Data;

    bool IsValid() const { return Data != 0; }
};

// No locks: an entry is two words, and the first is the hash mixed with the second. Words of two different
// entries, left by threads that wrote at once, don't fit together and count as no entry.
class TranspositionTable {
public:
    static constexpr std::size_t TableSize = 4200000;
    static constexpr TranspositionTableEntry InvalidEntry{0, 0};

    TranspositionTable();

    // Before threads share it; the first time, that empties it. A page that is read before it is written
    // costs all of them a pause (a TLB shootdown), and there are 16,000 pages.
    void ClaimMemory();
    // Replaces whatever had the same place.
    void Add(const TranspositionTableEntry& entry);
    // The two words as they are stored, of which only Data is of use; or InvalidEntry.
    TranspositionTableEntry Retrieve(std::uint64_t hash) const;

private:
    struct Free {
        void operator()(TranspositionTableEntry* entries) const;
    };
    std::unique_ptr<TranspositionTableEntry[], Free> _entries;
    bool _isClaimed = false;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
