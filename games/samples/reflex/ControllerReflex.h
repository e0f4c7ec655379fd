// A whole game on ControllerLivello: who presses first once the light is green scores, and who presses too
// early sits the round out.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Reflex {

class ControllerReflex : public ControllerLivello {
public:
    Vec2 darkSeconds{1, 3};             // shortest, longest
    Vec2 computerReaction{0.45f, 0.2f}; // seconds: weakest, strongest
    float greenSeconds = 1.5f;          // at most
    Ref<Object> greenLight;
    SoundRef pointSound;

    void Press(Player player);
    void Inizializza() override;

private:
    Routine PlayRounds();
};

} // namespace Ostrevan::Brisolas::Reflex
