/*
 * Shows one card and carries it between piles. A press starts Drag, which takes the card and those
 * that move with it from its pile, follows the finger frame by frame and ends by returning them or
 * by calling EndDrag. EndDrag tells a tap from a drop and passes the cards to an insert callback,
 * or back to their pile if there is none. Glides run as routines that share the counter
 * latestMove_: whoever raises it ends the glide under way.
 */
#include "games/party_one/solitaire/Card.h"

#include "games/party_one/solitaire/CardLook.h"
#include "games/party_one/solitaire/SolitaireController.h"
#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(Card, Component) {
    FIELDS(back, front, backSprite, backDecalSprite, frontSprite, numberSprite, suitSmall, suitCenter, border,
           look, highlightColor);
    type.Needs<BoxCollider>();
}

// ---- What it shows ----

void Card::SetValues(CardInfo value, bool isFaceUp, Pile& pile) {
    const SolitaireController& game = Table();
    info = value;
    SetPile(pile);
    numberSprite->picture = game.numberSprites.at(info.number);
    numberSprite->color = IsRed(info.suit) ? game.redColor : game.blackColor;
    suitSmall->picture = game.suitSprites.at(int(info.suit));
    const bool isCourt = info.number >= JACK;
    // The court pictures follow those of the suits in the same list, with the jack's first. They
    // take the colour of the number, while suit pictures keep their own.
    suitCenter->picture = isCourt ? game.suitSprites.at(SUITS + info.number - JACK) : suitSmall->picture;
    suitCenter->color = isCourt ? numberSprite->color : Color();
    ShowSide(isFaceUp);
}

// Keeps the callbacks in step with the pile, so a later grab or return goes to where the card lies
// now.
void Card::SetPile(Pile& pile) {
    currentPile = pile;
    OnGrab = {&pile, &Pile::Grab};
    OnReturn = {&pile, &Pile::Return};
}

// The border lies lowest, the sides above it and the signs on top: order 1000 uses 1000 to 1002,
// hence the three in ORDERS.
void Card::SetSortingLayer(int order) {
    border->order = order;
    backSprite->order = frontSprite->order = order + 1;
    backDecalSprite->order = numberSprite->order = suitSmall->order = suitCenter->order = order + 2;
}

void Card::SetPickable(bool isPickable) { object.Get<BoxCollider>()->SetEnabled(isPickable); }

void Card::Highlight(bool state) { frontSprite->color = state ? highlightColor : Color(); }

void Card::ShowSide(bool isFaceUp) {
    isRevealed = isFaceUp;
    // Turning a card sets this anew, so a pile that wants a face-up card left alone must call
    // SetPickable afterwards.
    SetPickable(isFaceUp);
    back->SetActive(!isFaceUp);
    front->SetActive(isFaceUp);
}

void Card::Reveal(bool playSound) {
    if (isRevealed) return;
    if (playSound) AudioManagerExtensionMethod::Play(Table().flipCardSound);
    ShowSide(true);
    look->Flip();
}

void Card::Hide(bool playSound) {
    if (!isRevealed) return;
    if (playSound) AudioManagerExtensionMethod::Play(Table().flipCardSound);
    Table().AddToScore(Table().revealCard, object.Position().xy());
    ShowSide(false);
    look->Flip();
}

bool Card::IsOnPileEnd() const { return currentPile->GetPileEnd() == info; }

// Back in the pool, it forgets what it was doing.
void Card::OnDisabled() {
    // Ends a glide still waiting for its next frame, so its callback cannot run once the card
    // serves for another value.
    ++latestMove_;
    locked = isHeld = false;
    Highlight(false);
}

// ---- Gliding ----

Routine Card::MoveRoutine(Vec2 endPosition, float duration, bool local, Callback<void()> endCallback) {
    constexpr float atOnce = 0.005f; // seconds
    // Each glide remembers its own number and gives up when it no longer matches the latest.
    const int move = ++latestMove_;
    const auto put = [&](Vec2 place) { local ? object.SetLocalPosition(place) : object.SetPosition(place); };
    const Vec2 start = (local ? object.LocalPosition() : object.Position()).xy();
    // A duration of zero skips the loop, and with it the division by duration.
    for (float part = 0; duration > atOnce && part < 1;) {
        put(Lerp(start, endPosition, Clamp01(Table().accelerationCurve.At(part))));
        part += TheWorld().clock.delta / duration;
        co_await NextFrame();
        if (move != latestMove_) co_return;
    }
    // A step may go from 0.95 to 1.05 and leave the loop before the end is shown, so the card is
    // put there exactly.
    put(endPosition);
    endCallback();
    co_await NextFrame();
}

void Card::Move(Vec2 endPosition, float duration, bool local, Callback<void()> endCallback) {
    Run(MoveRoutine(endPosition, duration, local, std::move(endCallback)));
}

// ---- Under the finger ----

void Card::OnClick(const Touch& touch) {
    if (!isRevealed || currentPile->locked || locked) return;
    clickTime = float(TheWorld().clock.now);
    clickPosition = touch.point;
    finger = touch.finger;
    Run(Drag());
}

Routine Card::Drag() {
    SolitaireController& game = Table();
    // The pile decides which cards come along. If it gives none, nothing has been locked yet and
    // the drag just ends.
    const Cards moved = OnGrab(info);
    if (moved.empty()) co_return;
    locked = isHeld = true;
    // A card caught in mid-glide would otherwise be pulled between the glide and the finger.
    ++latestMove_;
    for (const Ref<Card>& card : moved) card->look->isLifted = true;

    // Keeps the card under the same point of the finger: a card at (2, 3) pressed at (2.5, 3.2)
    // stays (-0.5, -0.2) away from it.
    const Vec2 offset = object.Position().xy() - game.OnTable(clickPosition);
    const Touch* touch = input->Find(finger);
    // A thumb that only rests takes its card nowhere, however it stirs.
    const auto target = [&]() -> Pile* {
        return input->Rests(*touch) ? nullptr : game.GetAvailablePile(*this, moved.size() > 1);
    };
    Pile* highlighted = nullptr;
    // The touch is looked up again after each frame, since it may be gone by then.
    for (; touch && touch->phase != Touch::Phase::Canceled; touch = input->Find(finger)) {
        Vec2 place = game.OnTable(touch->point) + offset;
        for (const Ref<Card>& card : moved) {
            card->object.SetPosition(place);
            place.y -= game.verticalDistance;
        }
        // Only after the cards are placed, so they lie where the finger let go.
        if (!touch->IsDown()) break;
        Pile* const before = std::exchange(highlighted, target());
        // The card's own pile is no target to show, though it may still come out of target() on
        // release.
        if (highlighted == currentPile.Get()) highlighted = nullptr;
        if (before && before != highlighted) before->Highlight(false);
        if (highlighted) highlighted->Highlight(true);
        co_await NextFrame();
    }

    isHeld = false;
    for (const Ref<Card>& card : moved) card->look->isLifted = false;
    // A finger that the system took away has neither tapped nor dropped anything.
    if (!touch || touch->phase == Touch::Phase::Canceled) {
        game.ResetHighlight();
        OnReturn(moved);
    } else {
        EndDrag(moved, target()); // another hand may have been faster
    }
}

void Card::EndDrag(const Cards& movedCards, Pile* highlightedPile) {
    constexpr float longestTap = 0.2f, widestTap = 50; // seconds, pixels
    SolitaireController& game = Table();
    game.ResetHighlight();
    // Read before the insert, which may give the card another pile.
    const bool isFromStock = currentPile->IsBigPile();
    // A tap must be both short and still: 0.1 seconds and 20 pixels is one, 0.3 seconds is a drop
    // however little it moved. The finger must still be known to input, which Drag makes sure of
    // before it calls.
    const bool isTap = float(TheWorld().clock.now) - clickTime < longestTap &&
                       Distance(input->Find(finger)->point, clickPosition) < widestTap;

    Callback<void(Cards)> insert;
    // A tap lets the game choose the place, whatever pile is under the finger.
    if (isTap)
        insert = game.GetFirstAvailablePosition(*movedCards.front(), movedCards);
    else if (highlightedPile)
        insert = {highlightedPile, &Pile::Insert};
    if (!insert) {
        if (isTap) look->Refuse();
        return OnReturn(movedCards);
    }
    // The stock and the face-down cards are brought up to date only after an insert; cards that
    // went back have returned above.
    insert(movedCards);
    if (isFromStock) game.UpdateBigPile();
    game.UpdateUnrevealedCards();
}

} // namespace Ostrevan::Brisolas::Solitaire
