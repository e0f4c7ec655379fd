/*
 * Remembers cards by ID and picks the two that the computer turns. GetBotCards starts from two
 * random cards and, when its draw falls inside the difficulty range, prefers a known pair, then a
 * known partner for the first card. Scored cards must leave the memory through RemoveAll, or it
 * would pick them again.
 */
#include "games/party_one/memory/MemoryController.h"

namespace Ostrevan::Brisolas::Memory {

void MemoryBot::AddAllCards(const Cards& cards) {
    for (const Ref<MemoryCard>& card : cards) AddCard(*card);
}

void MemoryBot::RemoveAll(const Cards& cards) {
    for (const Ref<MemoryCard>& card : cards) memorizedCards.erase(card->ID);
}

Ref<MemoryCard> MemoryBot::SearchMatchingCard(const MemoryCard& card) const {
    for (const auto& [id, known] : memorizedCards)
        if (known->Matches(card)) return known;
    return nullptr;
}

Cards MemoryBot::GetMemorizedPair() const {
    for (const auto& [id, known] : memorizedCards)
        if (const Ref<MemoryCard> match = SearchMatchingCard(*known)) return {known, match};
    return {};
}

Cards MemoryBot::GetBotCards() {
    Cards choice = MemoryController::instance->cards;
    if (choice.size() < 2) return {};
    RastelFramework::Mischia(choice);
    choice.resize(2);
    const float draw = TheWorld().random.Float(0, 1);
    // Both ends count: with a range of 0 to 0.3, a draw of 0.3 uses the memory and 0.31 leaves the
    // random two.
    if (difficulty.x <= draw && draw <= difficulty.y) {
        if (Cards pair = GetMemorizedPair(); !pair.empty()) return pair;
        if (const Ref<MemoryCard> match = SearchMatchingCard(*choice[0])) choice[1] = match;
    }
    AddAllCards(choice);
    return choice;
}

} // namespace Ostrevan::Brisolas::Memory
