#include "games/board/chess/engine/Table.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <new>
#include <utility>

namespace Ostrevan::Vazaziri::Chess2::Engine {

namespace {

// The order of the words does not matter, since words that don't belong together are found out.
std::uint64_t Read(std::uint64_t& word) { return std::atomic_ref(word).load(std::memory_order_relaxed); }
void Write(std::uint64_t& word, std::uint64_t value) {
    std::atomic_ref(word).store(value, std::memory_order_relaxed);
}

} // namespace

void TranspositionTable::Free::operator()(TranspositionTableEntry* entries) const { std::free(entries); }

// 64 MiB: calloc leaves it to the system to clear each page when it is first used, so a game starts at once.
TranspositionTable::TranspositionTable()
    : _entries(
          static_cast<TranspositionTableEntry*>(std::calloc(TableSize, sizeof(TranspositionTableEntry)))) {
    if (!_entries) throw std::bad_alloc();
}

void TranspositionTable::ClaimMemory() {
    if (!std::exchange(_isClaimed, true)) std::fill_n(_entries.get(), TableSize, InvalidEntry);
}

void TranspositionTable::Add(const TranspositionTableEntry& entry) {
    TranspositionTableEntry& slot = _entries[entry.ZobristHash % TableSize];
    Write(slot.ZobristHash, entry.ZobristHash ^ entry.Data);
    Write(slot.Data, entry.Data);
}

TranspositionTableEntry TranspositionTable::Retrieve(std::uint64_t hash) const {
    TranspositionTableEntry& slot = _entries[hash % TableSize];
    const TranspositionTableEntry stored{Read(slot.ZobristHash), Read(slot.Data)};
    return (stored.ZobristHash ^ stored.Data) == hash ? stored : InvalidEntry;
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
