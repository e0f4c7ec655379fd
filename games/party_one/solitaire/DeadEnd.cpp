/*
 * Searches the positions that can be reached from the constructor's snapshot of the table. Fails
 * takes them from toTry_, newest first, and MoveFrom and BringBack pass what follows from each to
 * Reach, which queues only positions not seen before. A card turned up, a waste card that fits or
 * too many positions set goesOn_, which ends the search for good; the game is lost only if the
 * queue runs dry without it.
 */
#include "games/party_one/solitaire/DeadEnd.h"

namespace Ostrevan::Brisolas::Solitaire {

bool DeadEndSearch::Position::FitsHome(CardInfo value) const {
    return home[int(value.suit)] == value.number - 1;
}

bool DeadEndSearch::Position::Fits(CardInfo value) const {
    return FitsHome(value) ||
           std::ranges::any_of(columns, [&](const Column& to) { return GamePile::Fits(to, value); });
}

DeadEndSearch::DeadEndSearch(const SolitaireController& game) : waste_(game.bigPile->ComingCards()) {
    Position start;
    for (const Ref<GamePile>& pile : game.gamePiles) {
        // Kept apart from the positions, since it stays the same during the search: the first move
        // that would turn a card up ends it.
        hidden_.push_back(pile->HiddenCount());
        start.columns.emplace_back(pile->cards.begin() + hidden_.back(), pile->cards.end());
    }
    for (const Ref<TargetPile>& pile : game.targetPiles)
        start.home[int(pile->suit)] = int(pile->cards.size());
    Reach(start);
}

bool DeadEndSearch::Fails() {
    constexpr std::size_t most = 1000;
    for (int tried = 0; tried < POSITIONS_A_FRAME && !toTry_.empty() && !goesOn_; ++tried) {
        const Position& position = *toTry_.back();
        toTry_.pop_back();
        goesOn_ = seen_.size() > most ||
                  std::ranges::any_of(waste_, [&](CardInfo value) { return position.Fits(value); });
        for (std::size_t from = 0; from < position.columns.size(); ++from) MoveFrom(position, from);
        BringBack(position);
    }
    // Also false while positions are left to try, so an unfinished search doesn't count as lost.
    return toTry_.empty() && !goesOn_;
}

void DeadEndSearch::Reach(const Position& position) {
    // A std::set never moves its elements, so the pointers in toTry_ stay valid while more are
    // inserted.
    if (const auto [place, isNew] = seen_.insert(position); isNew) toTry_.push_back(&*place);
}

void DeadEndSearch::MoveFrom(const Position& position, std::size_t from) {
    const Column& cards = position.columns[from];
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const bool turnsUp = i == 0 && hidden_[from] > 0, isLast = i + 1 == cards.size();
        Position next = position;
        next.columns[from].resize(i);
        if (isLast && position.FitsHome(cards[i])) {
            goesOn_ |= turnsUp;
            ++next.home[int(cards[i].suit)];
            Reach(next);
            // next is used again for the columns below, so the count is put back.
            --next.home[int(cards[i].suit)];
        }
        for (std::size_t to = 0; to < position.columns.size(); ++to) {
            // Moving a whole column with nothing hidden under it to an empty one would only swap
            // the two.
            const bool leadsNowhere = position.columns[to].empty() && i == 0 && !turnsUp;
            if (to == from || leadsNowhere || !GamePile::Fits(position.columns[to], cards[i])) continue;
            goesOn_ |= turnsUp;
            next.columns[to].insert(next.columns[to].end(), cards.begin() + std::ptrdiff_t(i), cards.end());
            Reach(next);
            next.columns[to] = position.columns[to];
        }
    }
}

void DeadEndSearch::BringBack(const Position& position) {
    for (int suit = 0; suit < SUITS; ++suit) {
        // An empty foundation gives the number 0, which the test against ACE drops.
        const CardInfo top(position.home[suit], Suit(suit));
        for (std::size_t to = 0; to < position.columns.size(); ++to) {
            if (top.number < ACE || !GamePile::Fits(position.columns[to], top)) continue;
            Position next = position;
            --next.home[suit];
            next.columns[to].push_back(top);
            Reach(next);
        }
    }
}

} // namespace Ostrevan::Brisolas::Solitaire
