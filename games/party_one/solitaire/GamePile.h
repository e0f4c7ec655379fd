// One of the seven columns of the tableau: built downwards, in alternating colours.
#pragma once

#include "games/party_one/solitaire/Pile.h"

namespace Ostrevan::Brisolas::Solitaire {

class GamePile : public DropPile {
public:
    void Setup(std::vector<CardInfo> initialCards) override;
    // The deal: makes its cards one after the other.
    Routine AnimateRoutine(float delay);

    // The card and all that lie on it.
    Cards Grab(CardInfo info) override;
    void Insert(Cards moved) override { Run(InsertRoutine(std::move(moved))); }
    void Return(Cards moved) override { Insert(std::move(moved)); }
    Routine InsertRoutine(Cards moved);
    bool CanPlaceHere(CardInfo info) const override;
    bool IsGamePile() const override { return true; }

    void TryRevealPileEnd();
    int HiddenCount() const;
    // Where the next card will lie, seen from the pile.
    Vec2 NextPlace() const;
    // Closes up the face-up cards where the last one's middle would lie below this height, and opens them
    // again.
    void FitAbove(float lowest);

    // While it is dealt, not all of its cards are there, and none can be dropped on it.
    void Highlight(bool state) override {
        if (isDealt_) DropPile::Highlight(state);
    }

private:
    static int OrderAt(int position) { return Card::GAMEPILE + Card::ORDERS * position; }

    float Spacing() const;
    Vec2 PlaceAt(int position, int hidden) const;

    bool isDealt_ = false;
    float squeeze_ = 0; // taken off the distance between face-up cards
};

} // namespace Ostrevan::Brisolas::Solitaire
