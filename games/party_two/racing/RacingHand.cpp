#include "games/party_two/racing/RacingController.h"

namespace Ostrevan::Brisolas::Racing {

// Looks a little ahead and pushes the stick there, never quite exactly, and always all the way.
class RacingHand : public Hand {
    void Play() override {
        const Object* joystick = Joystick();
        if (!joystick || !Every(0.15f)) return;
        for (const Ref<Car>& car : RacingController::instance->cars) {
            if (GiocatoreMethods::ToPlayer(car->player) != player || !car->waypointToFollow) continue;
            const Vec2 way = (car->waypointToFollow->Position() - car->object.Position()).xy().Normalized();
            const Vec2 middle = ScreenPoint(*joystick);
            const float reach = Distance(middle, ScreenPoint(*joystick, {0, 110}));
            if (!joystick->Get<JoystickMobile>()->isPremuto) Release(); // it was not ready yet
            Press(middle);
            Move(middle + Rotated(way, random.Float(-25, 25)) * reach);
        }
    }
};
static const Hands::Of<RacingHand> racingHand("Racing");

} // namespace Ostrevan::Brisolas::Racing
