// What happens around the cards: points, sparks, the cat, and a hand that shows a newcomer the first move.
#pragma once

#include "games/common/Game.h"

class Animator;

namespace Ostrevan::Brisolas::Game {
class FloatingTexts;
}

namespace Ostrevan::Brisolas::Solitaire {

class Card;

class TableLook : public Component {
public:
    Ref<FloatingTexts> points;
    Ref<Particles> sparks;
    Ref<Animator> cat;
    Ref<Object> stock, hint;
    float patience = 0; // seconds until the hint comes
    SoundRef catSound;

    void ShowPoints(long long change, Vec2 place);
    void ShowDraw();
    // On a foundation.
    void ShowArrival(const Card& card);
    void ShowWin();

    void OnFrame() override;

private:
    float waited_ = 0;
    bool hasPlayed_ = false;
};

} // namespace Ostrevan::Brisolas::Solitaire
