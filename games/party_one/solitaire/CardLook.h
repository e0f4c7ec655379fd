// The flourishes of a card. They move its pictures, never the card itself, so the rules see none of them.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Solitaire {

class Card;

class CardLook : public Component {
public:
    Ref<Card> card;
    SoundRef refuseSound;
    bool isLifted = false; // larger, and leaning into its way

    void FlyInFrom(Vec2 place);
    void Flip() { flip_ = 1; }
    void Land() { landing_ = 1; }
    // Shakes its head: there is no place for it.
    void Refuse();

    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void HideCoveredPicture();

    // What is left of each, from 1 to 0.
    float flight_ = 0, flip_ = 0, landing_ = 0, refusal_ = 0;
    float lift_ = 0, lean_ = 0, lastX_ = 0;
    Vec2 flightStart_;
    bool isAtRest_ = false;
};

} // namespace Ostrevan::Brisolas::Solitaire
