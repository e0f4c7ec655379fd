/*
 * Runs a column from its deal to the closing up of a long one. Setup stores the values,
 * AnimateRoutine then makes an object for each, and isDealt_ lets no card in before the last is
 * made. Grab takes a run out and locks the column. InsertRoutine gives that lock back, holds one
 * on the receiving column while the cards move, and ends by asking the controller whether the game
 * can play itself out.
 */
#include "games/party_one/solitaire/GamePile.h"

#include "games/party_one/solitaire/CardLook.h"
#include "games/party_one/solitaire/SolitaireController.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(GamePile, DropPile) {}

void GamePile::Setup(std::vector<CardInfo> initialCards) {
    cards = std::move(initialCards);
    isDealt_ = false;
}

Routine GamePile::AnimateRoutine(float delay) {
    constexpr float fastest = 1.0f / 60, rounding = 1e-4f; // a card a frame, whatever the screen's rate
    SolitaireController& game = Table();
    const int count = int(cards.size());
    float wait = 0;
    for (int i = 0; i < count; ++i) {
        const bool isLast = i == count - 1;
        Card& card = game.Instantiate(cards[i], object);
        card.object.SetLocalPosition({0, -game.hiddenDistance * float(i)});
        card.SetValues(cards[i], isLast, *this);
        card.SetSortingLayer(OrderAt(i));
        card.look->FlyInFrom(game.bigPile->Place());
        if (isLast) AudioManagerExtensionMethod::Play(game.moveCardSound);
        isDealt_ = isLast;
        // What a frame overshoots is carried over in wait. At 60 frames a second one card is made
        // per frame; at 30, wait falls to -1/60 and the next card follows without waiting, so two
        // share a frame.
        for (wait += std::max(delay, fastest); wait > rounding; wait -= TheWorld().clock.delta)
            co_await NextFrame();
    }
    // An empty column never enters the loop and is opened here.
    isDealt_ = true;
}

Cards GamePile::Grab(CardInfo info) {
    // A value that isn't in the column gives an empty run and takes no lock.
    const auto first = std::ranges::find(cards, info);
    Cards run;
    for (auto value = first; value != cards.end(); ++value) {
        const auto card = Table().GetCard(*value);
        card->SetSortingLayer(Card::SELECTED + Card::ORDERS * int(run.size()));
        run.push_back(card);
    }
    cards.erase(first, cards.end());
    if (!run.empty()) ++locked;
    return run;
}

Routine GamePile::InsertRoutine(Cards moved) {
    SolitaireController& game = Table();
    Card& first = *moved.at(0);
    Pile& source = *first.currentPile;
    // On a return, source is this same column: its count goes from 1 to 2 and back to 1, so it
    // stays locked throughout the move.
    ++locked;
    source.Unlock();
    if (source.IsBigPile()) game.AddToScore(game.reachGamePile, Place() + NextPlace());
    if (source.IsTargetPile()) game.AddToScore(-game.reachTargetPile, source.Place());

    // Position and place are read before the loop adds cards, since both depend on how many are
    // there.
    int position = int(cards.size());
    Vec2 place = NextPlace();
    SoundMove(first.object.Position().xy(), Place() + place);
    std::vector<Routine> moves;
    for (const Ref<Card>& card : moved) {
        cards.push_back(card->info);
        card->object.SetParent(&object);
        card->SetPile(*this);
        moves.push_back(card->MoveRoutine(place, game.moveDuration, true));
        place.y -= Spacing();
    }
    co_await MoveTogether(std::move(moves));

    for (const Ref<Card>& card : moved) card->SetSortingLayer(OrderAt(position++));
    if (&source != this) moved.back()->look->Land();
    first.locked = false;
    Unlock();
    game.TryEndAnimation();
}

bool GamePile::CanPlaceHere(CardInfo info) const {
    if (!isDealt_) return false; // the deal would make the card a second time
    if (cards.empty()) return info.number == KING;
    return cards.back().number == info.number + 1 && Card::OppositeSuit(cards.back().suit, info.suit);
}

void GamePile::TryRevealPileEnd() {
    if (cards.empty() || IsInAHand()) return;
    if (Card* top = Table().GetCard(cards.back())) top->Reveal(true);
}

// Counts from the bottom up to the first face-up card. Values whose object isn't made yet, as
// during the deal, are left out.
int GamePile::HiddenCount() const {
    int count = 0;
    for (const CardInfo value : cards) {
        const auto card = Table().GetCard(value);
        if (card && card->isRevealed) break;
        if (card) ++count;
    }
    return count;
}

// ---- Where its cards lie ----

float GamePile::Spacing() const { return Table().verticalDistance - squeeze_; }

Vec2 GamePile::PlaceAt(int position, int hidden) const {
    // Needs a position of at least hidden. With 3 hidden cards, position 5 lies three
    // hiddenDistance and two Spacing below the pile.
    return {0, -Table().hiddenDistance * float(hidden) - Spacing() * float(position - hidden)};
}

Vec2 GamePile::NextPlace() const { return PlaceAt(int(cards.size()), HiddenCount()); }

void GamePile::FitAbove(float lowest) {
    constexpr float closingSpeed = 0.8f;
    // Cards may be moving in a locked column, and setting their positions here would interfere.
    if (locked || !isDealt_) return;
    const int hidden = HiddenCount(), count = int(cards.size()), gaps = count - hidden - 1;
    const float room = Place().y + PlaceAt(hidden, hidden).y - lowest;
    // The room is shared among the gaps: with a verticalDistance of 0.5, a room of 2 and 5 gaps,
    // each gap may be 0.4, so 0.1 is taken off.
    const float wanted = gaps > 0 ? std::max(Table().verticalDistance - room / float(gaps), 0.0f) : 0;
    if (squeeze_ == wanted) return;
    squeeze_ = MoveTowards(squeeze_, wanted, closingSpeed * TheWorld().clock.delta);
    for (int i = hidden; i < count; ++i)
        Table().GetCard(cards[i])->object.SetLocalPosition(PlaceAt(i, hidden));
}

} // namespace Ostrevan::Brisolas::Solitaire
