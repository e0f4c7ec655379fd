/*
 * Moves cards onto and off a foundation whose list holds all its values, while objects exist only
 * where they can be seen. Grab locks the pile and gives the card below an object; the insertion
 * that follows, here or elsewhere, has to release that lock.
 */
#include "games/party_one/solitaire/TargetPile.h"

#include "games/party_one/solitaire/SolitaireController.h"
#include "games/party_one/solitaire/TableLook.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(TargetPile, DropPile) { FIELDS(suit); }

Cards TargetPile::Grab(CardInfo) {
    if (cards.empty()) return {};
    ++locked;
    const auto top = Table().GetCard(cards.back());
    top->SetSortingLayer(Card::SELECTED);
    cards.pop_back();
    if (!cards.empty()) {
        Card& uncovered = Table().Instantiate(cards.back(), object);
        uncovered.SetValues(cards.back(), true, *this);
        uncovered.SetSortingLayer(Card::TARGETPILE);
    }
    return {top};
}

Routine TargetPile::InsertRoutine(Cards moved, bool playSound) {
    SolitaireController& game = Table();
    Card& card = *moved.at(0);
    // Must be read before SetPile replaces the old pile. A card that returns, or comes from
    // another foundation, earns nothing.
    const bool isNew = !card.currentPile->IsTargetPile();
    ++locked;
    card.currentPile->Unlock();
    const std::optional<CardInfo> covered = GetPileEnd();
    cards.push_back(card.info);
    if (isNew) game.AddToScore(game.reachTargetPile, Place());

    card.object.SetParent(&object);
    card.SetSortingLayer(Card::SELECTED);
    SoundMove(card.object.Position().xy(), Place());
    co_await card.MoveRoutine(Vec2(), game.moveDuration, true);

    card.SetSortingLayer(Card::TARGETPILE);
    card.SetPile(*this);
    if (playSound)
        AudioManagerExtensionMethod::Play(game.moveToTargetSound,
                                          {.pitch = game.pitches.at(card.info.number - ACE)});
    if (isNew) game.look->ShowArrival(card);
    // The covered card keeps its object until now, so that it shows while the new one is in
    // flight.
    if (covered) game.Destroy(*covered, false);
    game.TryEndAnimation();
    co_await NextFrame();
    card.locked = false;
    Unlock();
}

bool TargetPile::CanPlaceHere(CardInfo info) const {
    // An empty pile takes the ace, and one that ends in 4 takes the 5 of its suit.
    return info.suit == suit && info.number == (cards.empty() ? ACE : cards.back().number + 1);
}

} // namespace Ostrevan::Brisolas::Solitaire
