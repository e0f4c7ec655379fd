// A child who keeps most of the cards that it sees turned, and forgets one now and then.
#include "games/party_one/memory/MemoryController.h"

namespace Ostrevan::Brisolas::Memory {

class MemoryHand : public Hand {
    static constexpr float KEEPS = 0.7f, SECONDS_TO_FORGET = 40;

    void Play() override {
        // Watching comes before the turn check, so the hand also learns from the cards that others
        // turn.
        const Ref<MemoryController> table = *MemoryController::instance;
        if (!table || !table->inizializzato) return;
        Watch(table->cards);
        const bool isOwnTurn = table->canTap && table->turn() == player;
        // The time starts again whenever the hand may not tap, and after each tap, so the second
        // card of a turn takes another 0.8 seconds.
        thinking_ = isOwnTurn ? thinking_ + TheWorld().clock.unscaledDelta : 0;
        if (thinking_ < 0.8f) return;
        thinking_ = 0;
        if (const MemoryCard* card = Choose(*table)) Tap(AimAt(ScreenPoint(card->object)));
    }

    void Watch(const Cards& cards) {
        for (const Ref<MemoryCard>& card : cards) {
            const bool isUp = !card->turnedBack;
            // One throw for each showing, at the change from back to face. A throw in every frame
            // would soon make the hand remember everything.
            if (isUp && !isUp_[card->ID]) isKnown_[card->ID] = isKnown_[card->ID] || random.Chance(KEEPS);
            // Scaled by the frame's length, so a memory lasts 40 seconds on average at any frame
            // rate: at 60 frames a second the chance is 1 in 2400.
            if (random.Chance(TheWorld().clock.unscaledDelta / SECONDS_TO_FORGET)) isKnown_[card->ID] = false;
            isUp_[card->ID] = isUp;
        }
    }

    // A card does not match itself, so the result is the partner, or null while that is unknown.
    const MemoryCard* KnownMatchOf(const MemoryCard& card, const Cards& cards) const {
        for (const Ref<MemoryCard>& other : cards)
            if (isKnown_[other->ID] && other->Matches(card)) return other.Get();
        return nullptr;
    }

    const MemoryCard* Choose(const MemoryController& table) {
        const MemoryCard* const first = table.chosenCards.empty() ? nullptr : table.chosenCards[0].Get();
        if (const MemoryCard* match = first ? KnownMatchOf(*first, table.cards) : nullptr) return match;
        const MemoryCard* best = nullptr;
        float most = -1;
        for (const Ref<MemoryCard>& card : table.cards) {
            if (card.Get() == first) continue;
            const bool isOfKnownPair = !first && isKnown_[card->ID] && KnownMatchOf(*card, table.cards);
            // The bands keep the order: a known pair gets 2 to 3, an unknown card 1 to 2, a known
            // card without a known partner 0 to 1. Chance decides only within a band.
            const float appeal = random.Float(0, 1) + (isOfKnownPair        ? 2.0f
                                                       : isKnown_[card->ID] ? 0.0f
                                                                            : 1.0f);
            if (appeal > most) std::tie(most, best) = std::pair(appeal, card.Get());
        }
        return best;
    }

    // Indexed without a check, so an ID has to stay below 64.
    std::array<bool, 64> isKnown_ = {}, isUp_ = {}; // by ID
    float thinking_ = 0;
};
static const Hands::Of<MemoryHand> memoryHand("Memory");

} // namespace Ostrevan::Brisolas::Memory
