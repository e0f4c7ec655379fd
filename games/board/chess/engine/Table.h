// What the search already knows about positions, shared by all its threads.
#pragma once

#include "games/board/chess/engine/Moves.h"

#include <cstddef>
#include <memory>

namespace Ostrevan::Vazaziri::Chess2::Engine {

struct TranspositionTableEntry {
    // Whether the position is worth the score, at least as much, or at most as much.
    enum Type { None, ExactValue, LowerBound, UpperBound };

    int score = 0;
    MoveWord bestMove = InvalidMove;
    int depthSearched = 0; // 0 to 31
    Type type = None;

    bool IsValid() const { return type != None; }
    bool operator==(const TranspositionTableEntry&) const = default;
};

// No locks: an entry is two words, and the first is the hash mixed with the second. Words of two different
// entries, left by threads that wrote at once, don't fit together and count as no entry.
class TranspositionTable {
public:
    static constexpr std::size_t TableSize = 4200000;

    TranspositionTable();

    // Replaces whatever had the same place.
    void Add(std::uint64_t hash, const TranspositionTableEntry& entry);
    // An invalid entry if there is none.
    TranspositionTableEntry Retrieve(std::uint64_t hash) const;

private:
    struct Slot {
        std::uint64_t hashAndData, data;
    };
    struct Free {
        void operator()(Slot* slots) const;
    };
    std::unique_ptr<Slot[], Free> slots_;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
