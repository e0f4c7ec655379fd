// The stock and its waste, as one list in the order of drawing with a window that slides over it:
//
//   covered waste | window.x ... window.y | still face down
//
// Only the cards in the window, three at most, have objects.
#pragma once

#include "games/party_one/solitaire/Pile.h"
#include "runtime/ui/PointerHandler.h"

namespace Ostrevan::Brisolas::Solitaire {

class BigPile : public Pile, public PointerHandler {
public:
    static constexpr int SLOTS = 3;
    struct Window {
        int x = -1, y = -1;
    };

    // ---- Set in the template ----
    std::vector<Ref<Object>> cardPositions;  // the slots of the waste, its top card's first
    Ref<Object> normalSprite, restartSprite; // with cards left to draw, and without

    // ---- The game as it runs ----
    Window window;
    PerCard<RoutineHandle> runningRoutines; // of cards that leave the window

    void Setup(std::vector<CardInfo> initialCards) override { cards = std::move(initialCards); }
    bool IsBigPile() const override { return true; }
    bool IsDrawnOut() const { return window.y + 1 == int(cards.size()); }

    // Draws, or turns the waste over.
    void OnPointerDown(PointerEvent& event) override;
    // Lays out the window.
    void SpawnCards(bool removedCard);
    // Then gives back the lock that the caller has taken.
    Routine WaitRoutines(std::vector<Routine> routines);
    // Turns the waste into the stock again.
    void DestroyCards();
    Routine DestroyCardsRoutine();

    Cards Grab(CardInfo info) override;
    void UpdateAfterRemoval();
    void Return(Cards moved) override { Run(ReturnRoutine(std::move(moved))); }
    Routine ReturnRoutine(Cards moved);

private:
    void Draw();
    void SendOffCoveredCards();
    void ShowFace();
    Vec2 Slot(int index) const { return cardPositions.at(index)->Position().xy(); }
};

} // namespace Ostrevan::Brisolas::Solitaire
