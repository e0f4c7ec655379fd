/*
 * Describes the fields that piles share and works out, for CardPile::TakeSceneCards, which column
 * each dealt card goes to.
 */
#include "util/ui/cards/CardPile.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(CardPileBase, Component) {
    type.Needs<CardLayout>();
    FIELDS(dealStaggerSeconds);
    MAY_BE_NONE(animator);
}

DESCRIBE(PooledCardPileBase, CardPileBase) {
    FIELDS(keepActiveCount);
    MAY_BE_NONE(cardSettings);
}

std::vector<int> CardPileBase::DealingOrder(std::vector<int> counts, int numDecks) {
    const Caller caller("TakeSceneCards");
    const int columns = int(counts.size());
    std::vector<int> order;
    // A pass gives one covered card to each column that still needs two or more, and a pass that
    // adds nothing ends the loop. Counts of 2 and 3 give 0, 1, then 1, then the top cards 0, 1.
    for (int pass = 0;; ++pass) {
        const std::size_t before = order.size();
        for (int column = 0; column < columns; ++column) {
            if (counts[column] < 2) continue;
            --counts[column];
            order.push_back(column);
        }
        if (order.size() == before || !Enforce::LessThan(pass, 20, "Infinite looping!?", caller)) break;
    }
    for (int column = 0; column < columns; ++column) {
        if (counts[column] <= 0) continue;
        if (numDecks == 2)
            Enforce::Equal(counts[column], 1, {}, caller);
        else
            Enforce::InRange(counts[column], 0, 2, {}, caller);
        order.push_back(column);
    }
    return order;
}

} // namespace Ostrevan::HalvexShared
