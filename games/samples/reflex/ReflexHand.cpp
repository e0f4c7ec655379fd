#include "games/samples/reflex/ControllerReflex.h"

namespace Ostrevan::Brisolas::Reflex {

// Presses once when it sees green, and is not always equally awake.
class ReflexHand : public Hand {
    void Play() override {
        const bool seesGreen = isGreen_.See(TheWorld().Find<ControllerReflex>()->greenLight->IsActive());
        if (!seesGreen)
            hasPressed_ = false;
        else if (!hasPressed_ && random.Chance(Smoothing(20, TheWorld().clock.unscaledDelta)))
            hasPressed_ = Tap(Button());
    }

    Reaction<bool> isGreen_;
    bool hasPressed_ = false;
};
static const Hands::Of<ReflexHand> reflexHand("Reflex");

} // namespace Ostrevan::Brisolas::Reflex
