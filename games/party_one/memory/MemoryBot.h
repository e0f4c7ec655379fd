// The computer forgets nothing, but only now and then plays by what it knows.
#pragma once

#include "games/party_one/memory/MemoryCard.h"

namespace Ostrevan::Brisolas::Memory {

using Cards = std::vector<Ref<MemoryCard>>;

class MemoryBot {
public:
    explicit MemoryBot(Vec2 difficulty) : difficulty(difficulty) {}

    std::map<int, Ref<MemoryCard>> memorizedCards; // by ID
    Vec2 difficulty; // it plays from memory when a draw from 0 to 1 falls inside

    void AddCard(MemoryCard& card) { memorizedCards[card.ID] = card; }
    void AddAllCards(const Cards& cards);
    void RemoveAll(const Cards& cards);
    // Two cards or none.
    Cards GetMemorizedPair() const;
    Ref<MemoryCard> SearchMatchingCard(const MemoryCard& card) const;
    // The two that it turns, in that order; none if the table has fewer.
    Cards GetBotCards();
};

} // namespace Ostrevan::Brisolas::Memory
