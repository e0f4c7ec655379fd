// A foundation: one suit, from the ace up. At rest only its top card has an object.
#pragma once

#include "games/party_one/solitaire/Pile.h"

namespace Ostrevan::Brisolas::Solitaire {

class TargetPile : public DropPile {
public:
    Suit suit = Suit::HEARTS;

    Cards Grab(CardInfo info) override;
    void Insert(Cards moved) override { Run(InsertRoutine(std::move(moved), true)); }
    void Return(Cards moved) override { Run(InsertRoutine(std::move(moved), false)); }
    Routine InsertRoutine(Cards moved, bool playSound);
    bool CanPlaceHere(CardInfo info) const override;
    bool IsTargetPile() const override { return true; }
};

} // namespace Ostrevan::Brisolas::Solitaire
