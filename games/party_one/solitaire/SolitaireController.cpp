/*
 * Runs a game from the shuffle to the win. Deal shares the values out among the piles; Instantiate
 * makes the objects for them and enters them in cardObjects, through which they are found again.
 * Touches go from OnFrame through Press to the topmost card. The methods that look for a pile only
 * answer where a card may go, and the piles carry the move out. Once nothing is hidden or held and
 * the stock is used up, TryEndAnimation hands over to PlayOut, which sends the remaining cards
 * home and finishes the game.
 */
#include "games/party_one/solitaire/SolitaireController.h"

#include "games/party_one/solitaire/TableLook.h"
#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(SolitaireController, ControllerLivello) {
    FIELDS(myCamera, cardTemplate, cardPool, bigPile, winParticle, look, verticalDistance, hiddenDistance,
           targetPileDistance, verticalOffset, horizontalDistance, redColor, blackColor, moveDuration,
           bigPileDuration, bigPileReturnDuration, accelerationCurve, winAnimationDelay, reachGamePile,
           reachTargetPile, revealCard);
    FIELDS(moveCardSound, flipCardSound, moveToTargetSound, returnToBigPileSound, winGameSound);
    NOT_EMPTY(gamePiles, targetPiles, numberSprites, suitSprites, resetBigPile, pitches);
}

// ---- The beginning ----

void SolitaireController::OnCreated() { instance = this; }

void SolitaireController::OnStarted() {
    cardPool->modello = cardTemplate;
    cardPool->Inizializza();
    ControllerLivello::OnStarted();
    // Comes after the base class's OnStarted, so that this value stands: OnFrame ignores touches
    // until canTap is true again.
    canTap = false;
    controller->ShowBannerAd();
}

void SolitaireController::Inizializza() {
    ControllerLivello::Inizializza();
    InitCards();
}

static std::vector<CardInfo> ShuffledDeck() {
    std::vector<CardInfo> deck;
    PerCard<float> keys;
    for (int suit = 0; suit < SUITS; ++suit)
        for (int number = ACE; number <= KING; ++number)
            keys[deck.emplace_back(number, Suit(suit))] = TheWorld().random.Float(0, 1);
    // Each card keeps one random key for the whole sort, so the comparisons stay consistent; equal
    // keys keep their order.
    std::ranges::stable_sort(deck, {}, [&](CardInfo value) { return keys[value]; });
    return deck;
}

// Seven columns get 1 to 7 cards, 28 in all, and the stock the other 24. Each pile has its values
// before the first co_await; the columns are then dealt one after the other.
Routine SolitaireController::Deal() {
    const std::vector<CardInfo> deck = ShuffledDeck();
    auto next = deck.begin();
    int count = 0;
    for (const Ref<GamePile>& pile : gamePiles) {
        ++count;
        pile->Setup({next, next + count});
        next += count;
    }
    bigPile->Setup({next, deck.end()});
    for (const Ref<GamePile>& pile : gamePiles) co_await pile->AnimateRoutine(0);
}

// ---- Card objects ----

Card& SolitaireController::Instantiate(CardInfo info, Object& parent) {
    Card& card = *cardPool->Istanzia(parent.Position())->Get<Card>();
    card.object.SetParent(&parent);
    // Replaces an earlier entry, so a value leads to one object at most.
    cardObjects[info] = card;
    return card;
}

void SolitaireController::Destroy(CardInfo info, bool onlyReference) {
    const auto card = GetCard(info);
    if (!card) return;
    // The stock's routine for this card must not run on once the card is given up.
    if (card->currentPile->IsBigPile()) bigPile->runningRoutines[info].Stop();
    cardObjects[info] = nullptr;
    // With onlyReference the object stays as it is, and only the lookup forgets it.
    if (!onlyReference) card->object.SetActive(false);
}

// ---- Moves ----

Vec2 SolitaireController::OnTable(Vec2 pixel) const { return myCamera->ScreenToWorld(pixel).xy(); }

void SolitaireController::OnFrame() {
    for (const Touch& touch : input->Touches())
        if (canTap && touch.phase == Touch::Phase::Began) Press(touch);
}

void SolitaireController::Press(const Touch& touch) {
    Card* top = nullptr;
    for (const Collider* collider : physics->AtPoint(OnTable(touch.point))) {
        if (collider->object.Get<BigPile>()) return; // it hears of its presses itself
        const auto card = collider->object.Get<Card>();
        // Cards overlap, so one touch may hit several; the one drawn on top has the highest border
        // order.
        if (card && (!top || card->border->order > top->border->order)) top = card;
    }
    if (top) top->OnClick(touch);
}

Pile* SolitaireController::GetAvailablePile(const Card& card, bool draggingMultipleCards) const {
    const Vec2 place = card.object.Position().xy();
    const auto isOver = [&](const Ref<TargetPile>& pile) {
        const Vec2 way = pile->Place() - place;
        return std::abs(way.x) <= targetPileDistance.x && std::abs(way.y) <= targetPileDistance.y;
    };
    TargetPile* const home = draggingMultipleCards ? nullptr : GetPossibleTargetPile(card.info);
    // Being over any foundation is enough: the card goes to the one that fits it, not to the one
    // beneath it.
    if (home && std::ranges::any_of(targetPiles, isOver)) return home;

    const auto across = [&](const Pile& pile) { return std::abs(pile.Place().x - place.x); };
    Pile* first = nullptr;
    for (const Ref<GamePile>& pile : gamePiles) {
        // There is no lower limit, so a card counts as near at any height below the column's head.
        const bool isNear =
            place.y <= pile->Place().y + verticalOffset && across(*pile) <= horizontalDistance;
        if (!isNear || !pile->CanPlaceHere(card.info)) continue;
        // The card's own column is excepted, so that it can be put back where it came from.
        if (pile->IsInAHand() && pile.Get() != card.currentPile.Get()) continue;
        // Of two fitting columns the nearer wins, the later one on a tie, and the search ends
        // there.
        if (first) return across(*first) < across(*pile) ? first : pile.Get();
        first = pile.Get();
    }
    return first;
}

Callback<void(Cards)> SolitaireController::GetFirstAvailablePosition(const Card& origin,
                                                                     const Cards& excluded) const {
    const auto takesIt = [&](const Pile* pile) {
        return pile != origin.currentPile.Get() && !pile->locked && pile->CanPlaceHere(origin.info);
    };
    // Foundations are tried first, but only for a single card; one that already lies on a
    // foundation is offered columns only.
    if (!origin.currentPile->IsTargetPile() && excluded.size() == 1)
        for (const Ref<TargetPile>& pile : targetPiles)
            if (takesIt(pile.Get())) return {pile.Get(), &TargetPile::Insert};
    for (const Ref<GamePile>& pile : gamePiles)
        if (takesIt(pile.Get())) return {pile.Get(), &GamePile::Insert};
    return {};
}

TargetPile* SolitaireController::GetPossibleTargetPile(CardInfo info) const {
    for (const Ref<TargetPile>& pile : targetPiles)
        if (pile->CanPlaceHere(info)) return pile.Get();
    return nullptr;
}

void SolitaireController::ResetHighlight() {
    for (const Ref<GamePile>& pile : gamePiles) pile->Highlight(false);
    for (const Ref<TargetPile>& pile : targetPiles) pile->Highlight(false);
}

void SolitaireController::UpdateUnrevealedCards() {
    for (const Ref<GamePile>& pile : gamePiles) pile->TryRevealPileEnd();
}

void SolitaireController::AddToScore(int value, std::optional<Vec2> place) {
    if (value == 0) return;
    const long long before = GetPunteggioGiocatore(Player::RED);
    AumentaPunteggioGiocatore(Player::RED, value, false);
    // Shows the measured change rather than value, so that the number shown matches the score even
    // where the two differ.
    if (place) look->ShowPoints(GetPunteggioGiocatore(Player::RED) - before, *place);
}

// ---- The end ----

void SolitaireController::TryEndAnimation() {
    // isEnding keeps PlayOut from starting twice. The waste is part of bigPile->cards, so it has
    // to be empty as well.
    if (isEnding || !bigPile->cards.empty()) return;
    // A held card is in no pile. If it went back to the waste, the columns would wait for it for ever.
    const auto isInTheWay = [](const Ref<Card>& card) { return card && (!card->isRevealed || card->isHeld); };
    if (std::ranges::any_of(cardObjects, isInTheWay)) return;
    canTap = false;
    isEnding = true;
    Run(PlayOut());
}

Routine SolitaireController::PlayOut() {
    winParticle->SetActive(true);
    AudioManagerExtensionMethod::Play(winGameSound);
    look->ShowWin();
    co_await Seconds(winAnimationDelay);
    // hadCards is taken before SendOneHome, so one more pass follows the one that sends the last
    // card. With the 0.3 seconds after the loop, that card has 0.5 seconds to arrive.
    for (bool hadCards = true; hadCards;) {
        hadCards =
            std::ranges::any_of(gamePiles, [](const Ref<GamePile>& pile) { return !pile->cards.empty(); });
        SendOneHome();
        co_await Seconds(0.1f);
    }
    co_await Seconds(0.3f);
    GameFinishedSingle(GameFinishedState::SINGLE_WIN);
}

// The foundation counts the card only when it lands, so the next of its suit waits until then.
void SolitaireController::SendOneHome() {
    constexpr int aboveAll = 2000;
    for (const Ref<GamePile>& pile : gamePiles) {
        TargetPile* const home = pile->cards.empty() ? nullptr : GetPossibleTargetPile(pile->cards.back());
        if (!home) continue;
        // Asking for the top card gives a run of just one. Grab also locks the column, and the
        // lock is given back when the foundation inserts the card.
        Card* const card = pile->Grab(pile->cards.back()).front().Get();
        card->SetSortingLayer(aboveAll);
        card->Move(home->Place(), moveDuration, false, [home, card] { home->Insert({card}); });
        return;
    }
}

} // namespace Ostrevan::Brisolas::Solitaire
