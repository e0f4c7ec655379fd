#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Bare {

// Plays a person's seat in tests and for `drive --monkey`, like a sensible child.
class BareHand : public Hand {
    void Play() override {
        if (Every(0.4f)) Tap(Button());
    }
};
static const Hands::Of<BareHand> hand("Bare");

} // namespace Ostrevan::Brisolas::Bare
