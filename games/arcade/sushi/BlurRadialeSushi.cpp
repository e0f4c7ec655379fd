/*
 * Sets the opacity of the speed streaks from the plate's turning speed, frame by frame.
 */
#include "framework/motion/Rotazione.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Sushi {

// Fades in the streaks on the plate as it gains speed.
class BlurRadialeSushi : public Component {
public:
    Ref<Rotazione> scriptRotazione;
    Ref<SpriteRenderer> spriteEffettoVelocita;
    float rotazioneMinimaPerEffetto = 0, rotazioneMassimaPerEffetto = 0;

    void OnFrame() override {
        const float velocita = std::abs(scriptRotazione->rotazione.z);
        if (velocita < rotazioneMinimaPerEffetto || velocita > rotazioneMassimaPerEffetto) return;
        // The speed comes without its sign, since the plate may turn either way. With limits 2 and
        // 6, a speed of 5 gives (5 - 2) / (6 - 2) = 0.75.
        spriteEffettoVelocita->color.a =
            InverseLerp(rotazioneMinimaPerEffetto, rotazioneMassimaPerEffetto, velocita);
    }
};

DESCRIBE(BlurRadialeSushi, Component) {
    FIELDS(scriptRotazione, spriteEffettoVelocita, rotazioneMinimaPerEffetto, rotazioneMassimaPerEffetto);
}

} // namespace Ostrevan::Brisolas::Sushi
