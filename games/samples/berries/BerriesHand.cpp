#include "games/samples/berries/BerriesController.h"

namespace Ostrevan::Brisolas::Berries {

// Walks to the nearest berry, and looks up for another one now and then.
class BerriesHand : public Hand {
    void Play() override {
        const Vec2 here = Own(&Picker::player)->object.Position().xy();
        const Object* berry = TheWorld().Find<BerriesController>()->NearestBerry(here);
        if (Every(0.25f))
            direction_ = berry ? AimAlong(berry->Position().xy() - here, 10).Normalized() : Vec2();
        Steer(direction_);
    }

    Vec2 direction_;
};
static const Hands::Of<BerriesHand> berriesHand("Berries");

} // namespace Ostrevan::Brisolas::Berries
