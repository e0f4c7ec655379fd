/*
 * Keeps stock and waste in one list and slides a window over it, so drawing never reorders cards.
 * A press draws more of them or, once the window has reached the end, sends the waste home. Both
 * hold a lock until their glides are over, and further presses are ignored meanwhile. Grab takes
 * the top card out of the list under a lock of its own; after that either UpdateAfterRemoval
 * closes the gap or Return puts the card back where it was.
 */
#include "games/party_one/solitaire/BigPile.h"

#include "games/party_one/solitaire/CardLook.h"
#include "games/party_one/solitaire/SolitaireController.h"
#include "games/party_one/solitaire/TableLook.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(BigPile, Pile) {
    FIELDS(normalSprite, restartSprite);
    NOT_EMPTY(cardPositions);
    type.Needs<BoxCollider>();
    type.Refuses<[](const BigPile& pile) {
        return pile.cardPositions.size() != BigPile::SLOTS ? "it needs three cardPositions" : "";
    }>();
}

static int CardsADraw() { return int(Table().impostazioneDifficolta) + 1; }
// Each card gets three orders to itself, so overlapping cards do not mix their pictures: the first
// in the window begins at 103, the next at 106.
static int WasteOrder(int index) { return Card::BIGPILE + Card::ORDERS * (index + 1); }

// ---- Drawing ----

void BigPile::OnPointerDown(PointerEvent& event) {
    // Presses on the waste bubble up to here too.
    if (!object.Get<Collider>()->Contains(Table().myCamera->ScreenToWorld(event.point).xy())) return;
    if (cards.empty() || locked) return;
    if (IsDrawnOut())
        DestroyCards();
    else
        Draw();
    ShowFace();
    Table().look->ShowDraw();
}

void BigPile::Draw() {
    // Drawing three of 24 cards from the empty window gives y = 2 and x = 0, then y = 5 and x = 3.
    // The last draw stops at 23.
    window.y = std::min(window.y + CardsADraw(), int(cards.size()) - 1);
    window.x = std::max({window.x, window.y - (SLOTS - 1), 0});
    AudioManagerExtensionMethod::Play(Table().flipCardSound);
    SpawnCards(false);
}

void BigPile::ShowFace() {
    restartSprite->SetActive(IsDrawnOut());
    normalSprite->SetActive(!IsDrawnOut());
}

void BigPile::SpawnCards(bool removedCard) {
    // Taking the only card of the waste leaves 0 to -1, with nothing to lay out.
    if (window.y < window.x) return;
    SolitaireController& game = Table();
    SendOffCoveredCards();

    const float duration = removedCard ? game.bigPileReturnDuration : game.bigPileDuration;
    std::vector<Routine> moves;
    for (int i = window.x; i <= window.y; ++i) {
        Card* card = game.GetCard(cards[i]);
        if (!card) {
            card = &game.Instantiate(cards[i], object);
            // After a removal the card that reappears starts in the deepest slot, already face up;
            // a drawn one starts at the stock and flips.
            card->object.SetPosition(removedCard ? Slot(SLOTS - 1) : Place());
            card->SetValues(cards[i], true, *this);
            if (!removedCard) card->look->Flip();
        }
        card->SetPickable(i == window.y);
        card->SetSortingLayer(WasteOrder(i - window.x));
        moves.push_back(card->MoveRoutine(Slot(window.y - i), duration, false));
    }
    // The next card may be taken while the waste closes a gap, but not while cards are drawn.
    if (!removedCard) ++locked;
    Run(removedCard ? MoveTogether(std::move(moves)) : WaitRoutines(std::move(moves)));
}

void BigPile::SendOffCoveredCards() {
    // A draw moves window.x by at most CardsADraw, so this stretch holds all cards that have just
    // left the window.
    for (int i = std::max(window.x - CardsADraw(), 0); i < window.x; ++i) {
        const CardInfo value = cards[i];
        const auto card = Table().GetCard(value);
        if (!card) continue;
        card->SetSortingLayer(Card::BIGPILE - Card::ORDERS * (window.x - i));
        // The object goes only when its glide is over. If the card returns to the window first,
        // the newer move ends this one without the callback, and the card stays.
        runningRoutines[value] = Run(card->MoveRoutine(Slot(SLOTS - 1), Table().bigPileDuration, false,
                                                       [value] { Table().Destroy(value, false); }));
    }
}

Routine BigPile::WaitRoutines(std::vector<Routine> routines) {
    co_await MoveTogether(std::move(routines));
    Unlock();
}

// ---- Turning the waste over ----

void BigPile::DestroyCards() {
    // A gap may still be closing here, since that holds no lock.
    StopRoutines();
    Run(DestroyCardsRoutine());
}

Routine BigPile::DestroyCardsRoutine() {
    SolitaireController& game = Table();
    ++locked;
    AudioManagerExtensionMethod::Play(game.returnToBigPileSound);
    std::vector<Routine> moves;
    for (int i = 0; i <= window.y; ++i) {
        // Covered cards vanish at once; only those in the window glide home.
        if (i < window.x) game.Destroy(cards[i], false);
        const auto card = game.GetCard(cards[i]);
        if (!card) continue;
        card->Hide(false);
        moves.push_back(card->MoveRoutine(Place(), game.bigPileDuration, false));
    }
    co_await MoveTogether(std::move(moves));

    for (const CardInfo value : cards) game.Destroy(value, false);
    // The list has kept its order, so the next pass draws the same cards in the same order, less
    // those played.
    window = {};
    ShowFace();
    game.AddToScore(OfDifficulty(game.impostazioneDifficolta, game.resetBigPile), Place());
    runningRoutines.fill({});
    Unlock();
}

// ---- Playing the top card ----

Cards BigPile::Grab(CardInfo info) {
    const auto top = Table().GetCard(info);
    top->SetSortingLayer(Card::SELECTED);
    ++locked;
    // Takes whatever is at window.y without looking for info, which relies on the top card being
    // the only pickable one.
    if (window.y >= 0 && window.y < int(cards.size())) cards.erase(cards.begin() + window.y);
    --window.y;
    return {top};
}

void BigPile::UpdateAfterRemoval() {
    // From a window of 3 to 5, Grab leaves 3 to 4; this makes it 2 to 4, so a covered card shows
    // again.
    if (window.x > 0) --window.x;
    SpawnCards(true);
}

Routine BigPile::ReturnRoutine(Cards moved) {
    Card& card = *moved.at(0);
    ++window.y;
    // False when the card was the last in the list; it then goes back to the end.
    const bool isInside = window.y >= 0 && window.y < int(cards.size());
    cards.insert(isInside ? cards.begin() + window.y : cards.end(), card.info);
    window.x = std::max(window.x, window.y - (SLOTS - 1));

    const bool isFar = SoundMove(card.object.Position().xy(), Slot(0));
    co_await card.MoveRoutine(Slot(0), isFar ? Table().moveDuration : 0, false);

    for (int i = window.x; i <= window.y; ++i)
        if (Card* shown = Table().GetCard(cards[i])) shown->SetSortingLayer(WasteOrder(i));
    co_await NextFrame();
    // Undoes the locks of both Card::Drag and Grab, once the card lies in its slot.
    card.locked = false;
    Unlock();
}

} // namespace Ostrevan::Brisolas::Solitaire
