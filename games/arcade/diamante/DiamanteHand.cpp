// A child who watches the case: sometimes quick, sometimes dreaming, and now and then too eager.
#include "games/arcade/diamante/ControllerDiamante.h"

namespace Ostrevan::Brisolas::Diamante {

class DiamanteHand : public Hand {
    void Play() override {
        const auto game = TheWorld().Find<ControllerDiamante>();
        if (!game) return;
        const float frame = TheWorld().clock.unscaledDelta;
        if (isFree_.See(game->isTecaAlzata && !game->diamantePreso)) {
            dreaming_ -= frame;
            if (dreaming_ <= 0) Tap(Button());
        } else {
            dreaming_ = random.Float(0, 0.15f);
            if (!game->isTecaAlzata && random.Chance(frame / 25)) Tap(Button());
        }
    }

    Reaction<bool> isFree_;
    float dreaming_ = 0;
};
static const Hands::Of<DiamanteHand> diamanteHand("Diamante");

} // namespace Ostrevan::Brisolas::Diamante
