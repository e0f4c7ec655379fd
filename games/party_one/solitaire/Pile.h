// What all piles share. A pile is a list of values; only those that can be seen have a Card.
#pragma once

#include "games/party_one/solitaire/Card.h"

namespace Ostrevan::Brisolas::Solitaire {

class Pile : public Component {
public:
    std::vector<CardInfo> cards; // from the bottom to the top
    // How many moves into or out of it are running: with a flag, one move would unlock the other's pile.
    // Grab takes a lock, and whichever pile gets the cards gives it back.
    int locked = 0;
    // Of a card that nobody has grabbed, there is no lock to give back.
    void Unlock() { locked = std::max(locked - 1, 0); }

    void OnCreated() override { Setup({}); }
    virtual void Setup(std::vector<CardInfo> /*initialCards*/) { cards.clear(); }
    virtual void Insert(Cards) {}
    virtual Cards Grab(CardInfo) { return {}; }
    virtual void Return(Cards) {}
    virtual bool CanPlaceHere(CardInfo) const { return false; }
    virtual bool IsGamePile() const { return false; }
    virtual bool IsBigPile() const { return false; }
    virtual bool IsTargetPile() const { return false; }
    virtual void Highlight(bool /*state*/) {}

    std::optional<CardInfo> GetPileEnd() const;
    // Whether a hand holds cards of it, which may come back: meanwhile it takes none and turns none up.
    bool IsInAHand() const;
    Vec2 Place() const { return object.Position().xy(); }

protected:
    // Steps all of them once a frame, until the last has ended.
    static Routine MoveTogether(std::vector<Routine> moves);
    // Sounds the way from one place to another unless it is very short; tells whether it did.
    static bool SoundMove(Vec2 from, Vec2 to);
};

// A pile that cards can be dropped on, and that lights up to say so.
class DropPile : public Pile {
public:
    Ref<SpriteRenderer> background;
    Color defaultColor, highlightColor;

    void Highlight(bool state) override;
};

} // namespace Ostrevan::Brisolas::Solitaire
