#include "games/board/chess/engine/Table.h"

#include <atomic>
#include <cstdlib>
#include <new>

namespace Ostrevan::Vazaziri::Chess2::Engine {

namespace {

// The order of the words does not matter, since words that don't belong together are found out.
std::uint64_t Read(std::uint64_t& word) { return std::atomic_ref(word).load(std::memory_order_relaxed); }
void Write(std::uint64_t& word, std::uint64_t value) {
    std::atomic_ref(word).store(value, std::memory_order_relaxed);
}

// Type in bits 0 to 2, depth in 3 to 7, best move in 8 to 23, score above.
std::uint64_t Pack(const TranspositionTableEntry& entry) {
    return std::uint64_t(entry.type) | std::uint64_t(entry.depthSearched) << 3 |
           std::uint64_t(entry.bestMove) << 8 | std::uint64_t(std::int64_t(entry.score)) << 24;
}
TranspositionTableEntry Unpack(std::uint64_t data) {
    return {std::int32_t(data >> 24), MoveWord(data >> 8), int(data >> 3 & 31),
            TranspositionTableEntry::Type(data & 7)};
}

} // namespace

void TranspositionTable::Free::operator()(Slot* slots) const { std::free(slots); }

// 64 MiB: calloc leaves it to the system to clear each page when it is first used, so a game starts at once.
TranspositionTable::TranspositionTable() : slots_(static_cast<Slot*>(std::calloc(TableSize, sizeof(Slot)))) {
    if (!slots_) throw std::bad_alloc();
}

void TranspositionTable::Add(std::uint64_t hash, const TranspositionTableEntry& entry) {
    Slot& slot = slots_[hash % TableSize];
    const std::uint64_t data = Pack(entry);
    Write(slot.hashAndData, hash ^ data);
    Write(slot.data, data);
}

TranspositionTableEntry TranspositionTable::Retrieve(std::uint64_t hash) const {
    Slot& slot = slots_[hash % TableSize];
    const std::uint64_t hashAndData = Read(slot.hashAndData), data = Read(slot.data);
    return (hashAndData ^ data) == hash ? Unpack(data) : TranspositionTableEntry();
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
