#include "games/party_two/racing/RacingController.h"

namespace Ostrevan::Brisolas::Racing {

// Looks a little ahead and pushes the stick there, never quite exactly, and always all the way.
class RacingHand : public Hand {
    void Play() override {
        if (!Joystick() || !Every(0.15f)) return;
        for (const Ref<Car>& car : RacingController::instance->cars) {
            if (GiocatoreMethods::ToPlayer(car->player) != player || !car->waypointToFollow) continue;
            const Vec2 way = (car->waypointToFollow->Position() - car->object.Position()).xy().Normalized();
            Steer(AimAlong(way, 25));
        }
    }
};
static const Hands::Of<RacingHand> racingHand("Racing");

} // namespace Ostrevan::Brisolas::Racing
