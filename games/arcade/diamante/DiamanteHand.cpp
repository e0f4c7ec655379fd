// A child who watches the case: sometimes quick, sometimes dreaming, and now and then too eager.
#include "games/arcade/diamante/ControllerDiamante.h"

namespace Ostrevan::Brisolas::Diamante {

class DiamanteHand : public Hand {
    void Play() override {
        const auto game = TheWorld().Find<ControllerDiamante>();
        if (!game) return;
        if (isFree_.See(game->isTecaAlzata && !game->diamantePreso)) {
            if (!grabAt_) grabAt_ = Now() + random.Float(0, 0.15f);
            if (IsTime(*grabAt_)) Tap(Button());
        } else {
            grabAt_.reset();
            if (!game->isTecaAlzata && random.Chance(TheWorld().clock.unscaledDelta / 25)) Tap(Button());
        }
    }

    Reaction<bool> isFree_;
    std::optional<double> grabAt_;
};
static const Hands::Of<DiamanteHand> diamanteHand("Diamante");

} // namespace Ostrevan::Brisolas::Diamante
