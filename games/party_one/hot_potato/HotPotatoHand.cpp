// A child who has learnt to put a finger down, watch the turn, and lift it when the figure should face the
// next one: a little early or late.
#include "games/party_one/hot_potato/HotPotatoController.h"

namespace Ostrevan::Brisolas::HotPotato {

class HotPotatoHand : public Hand {
    void Play() override {
        const Ref<HotPotatoController> game = *HotPotatoController::instance;
        if (!game || !game->canTap) return Release();
        const Character& own = *FirstWith(game->characters, player, &Character::Seat);
        if (!holds_.See(own.hasBall) || !own.hasBall || !Button()) {
            Release();
        } else if (!IsPressing()) {
            Press(ScreenPoint(*Button()));
            liftAt_ = Now() + (own.isFirst ? 0.3f : SecondsUntilAimed(own));
        } else if (IsTime(liftAt_)) {
            Release();
        }
    }

    float SecondsUntilAimed(const Character& own) {
        float seconds =
            Character::ClampAngle(own.object.Euler().z - own.aimingEulerAngle.z) / own.rotationSpeed;
        if (seconds < 0.15f) seconds += 360 / own.rotationSpeed;
        return seconds + Slip(0.12f);
    }

    Reaction<bool> holds_;
    double liftAt_ = 0;
};
static const Hands::Of<HotPotatoHand> hotPotatoHand("HotPotato");

} // namespace Ostrevan::Brisolas::HotPotato
