/*
 * Picks one move by weighing the candidates of each column and then that of the waste. Find gives
 * each a Worth, and consider keeps the highest; among equals the first one found stays. Without a
 * candidate the result keeps its null pointers.
 */
#include "games/party_one/solitaire/SensibleMove.h"

namespace Ostrevan::Brisolas::Solitaire {

static const GamePile* ColumnFor(const SolitaireController& game, CardInfo value) {
    for (const Ref<GamePile>& pile : game.gamePiles)
        if (pile->CanPlaceHere(value)) return pile.Get();
    return nullptr;
}

// Whether no card of the other colour can still want to lie on it.
static bool IsSpare(const SolitaireController& game, CardInfo value) {
    // A red 6 is spare once both black foundations have reached 5, as only black fives could lie
    // on it.
    return value.number <= 2 || std::ranges::all_of(game.targetPiles, [&](const Ref<TargetPile>& pile) {
               return !Card::OppositeSuit(pile->suit, value.suit) ||
                      std::ssize(pile->cards) >= value.number - 1;
           });
}

SensibleMove SensibleMove::Find(const SolitaireController& game) {
    // From the least urgent to the most; among columns, the more cards one hides the better.
    enum Worth {
        None,
        FreesACard,
        GoesHome,
        EmptiesAColumn,
        LeavesTheWaste,
        Reveals,
        // KING leaves room for the hidden cards: a column with 3 of them gives Reveals + 3, still
        // below this.
        GoesHomeSpare = Reveals + KING
    };
    SensibleMove best;
    int bestWorth = None;
    const auto consider = [&](CardInfo value, const Pile* to, int worth) {
        if (!to || worth <= bestWorth) return;
        best = {game.GetCard(value), to};
        bestWorth = worth;
    };
    const auto considerHome = [&](CardInfo value, int worth) {
        consider(value, game.GetPossibleTargetPile(value), IsSpare(game, value) ? GoesHomeSpare : worth);
    };

    for (const Ref<GamePile>& pile : game.gamePiles) {
        const std::vector<CardInfo>& cards = pile->cards;
        const int hidden = pile->HiddenCount(), count = int(cards.size());
        // Skips empty columns too, whose back() must not be read.
        if (hidden == count) continue;
        considerHome(cards.back(), hidden > 0 && hidden == count - 1 ? Reveals + hidden : GoesHome);
        const CardInfo base = cards[hidden];
        // A king with nothing beneath it would only trade one empty column for another.
        if (hidden > 0 || base.number != KING)
            consider(base, ColumnFor(game, base), hidden > 0 ? Reveals + hidden : EmptiesAColumn);
        // Moving the run from i onwards frees the card under it, which is worth it only if that
        // one can go home.
        for (int i = hidden + 1; i < count; ++i)
            if (game.GetPossibleTargetPile(cards[i - 1]))
                consider(cards[i], ColumnFor(game, cards[i]), FreesACard);
    }
    if (const BigPile& stock = *game.bigPile; stock.window.y >= 0) {
        const CardInfo top = stock.cards[stock.window.y];
        considerHome(top, GoesHome);
        // A waste card that fits both places goes to the column, since LeavesTheWaste outweighs
        // GoesHome, unless it is spare.
        consider(top, ColumnFor(game, top), LeavesTheWaste);
    }
    return best;
}

} // namespace Ostrevan::Brisolas::Solitaire
