// A card that can be seen: it shows a value, follows the finger and glides to where its pile wants it.
#pragma once

#include "games/common/Game.h"
#include "games/party_one/solitaire/CardInfo.h"

struct Touch;

namespace Ostrevan::Brisolas::Solitaire {

class Card;
class CardLook;
class Pile;

// Cards that move together; the first is the one under the finger.
using Cards = std::vector<Ref<Card>>;

class Card : public Component {
public:
    // Where sorting orders begin. A card's pictures take three of them.
    static constexpr int GAMEPILE = 10, BIGPILE = 100, TARGETPILE = 100, SELECTED = 1000, ORDERS = 3;

    // ---- Set in the template ----
    Ref<Object> back, front;
    Ref<SpriteRenderer> backSprite, backDecalSprite, frontSprite, numberSprite, suitSmall, suitCenter, border;
    Color highlightColor;
    Ref<CardLook> look;

    // ---- The game as it runs ----
    CardInfo info;
    bool isRevealed = false;
    Ref<Pile> currentPile;
    float clickTime = 0;
    Vec2 clickPosition;  // in pixels
    int finger = 0;      // that holds it
    bool locked = false; // from being picked up until it lies again
    bool isHeld = false;
    Callback<void(Cards)> OnReturn;
    Callback<Cards(CardInfo)> OnGrab;

    void SetValues(CardInfo value, bool isFaceUp, Pile& pile);
    void SetPile(Pile& pile);
    void SetSortingLayer(int order);
    void OffsetSortingLayer(int offset) { SetSortingLayer(border->order + offset); }
    void SetPickable(bool isPickable);
    void Highlight(bool state);
    void Reveal(bool playSound);
    void Hide(bool playSound);
    bool IsOnPileEnd() const;
    static bool OppositeSuit(Suit a, Suit b) { return IsRed(a) != IsRed(b); }

    // Ends without its callback when the card is taken off the table, picked up or sent elsewhere.
    Routine MoveRoutine(Vec2 endPosition, float duration, bool local, Callback<void()> endCallback = nullptr);
    void Move(Vec2 endPosition, float duration, bool local, Callback<void()> endCallback = nullptr);

    void OnClick(const Touch& touch);
    Routine Drag();
    void EndDrag(const Cards& movedCards, Pile* highlightedPile);

    void OnDisabled() override;

private:
    void ShowSide(bool isFaceUp);

    int latestMove_ = 0;
};

} // namespace Ostrevan::Brisolas::Solitaire
