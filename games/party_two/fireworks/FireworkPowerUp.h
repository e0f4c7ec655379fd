// A pick-up that swells into view and shrinks when it is taken. No rule gives it an effect, so the sky has
// none.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Fireworks {

class FireworkPowerUp : public Component {
public:
    Ref<Collider> myCollider;
    SoundRef suonoComparsa, suonoPreso;

    bool isAttivo = false;

    void Attiva();
    void Preso();
    void Disattiva();

private:
    Routine Vanish();
    void Burst(TipoImpatto kind, const SoundRef& sound);

    bool isAnimating_ = false;
};

} // namespace Ostrevan::Brisolas::Fireworks
