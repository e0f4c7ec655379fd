// Draws the ships inside its trigger towards its middle and around it.
#include "games/party_two/astronavi/Astronave.h"
#include "games/party_two/astronavi/ControllerAstronavi.h"

namespace Ostrevan::Brisolas::Astronavi {

class BlackHolePull : public Component {
public:
    Curve pull;      // the force, from the middle at 0 to the rim at 1
    float swirl = 0; // the share of it that is added sideways, counter-clockwise

    void OnTriggerStayed(const Contact& contact) override {
        const auto ship = contact.Get<Astronave>();
        if (!ship || ship->controller->vinto()) return;
        const Vec2 way = object.Position().xy() - ship->rigid->Position();
        const Vec2 force = way.Normalized() * pull.At(way.Length() / object.Get<CircleCollider>()->radius);
        ship->rigid->Push(force + Vec2(force.y, -force.x) * swirl);
        ship->look->ShowPull(force);
    }
};

DESCRIBE(BlackHolePull, Component) {
    FIELDS(pull, swirl);
    type.Needs<CircleCollider>();
}

} // namespace Ostrevan::Brisolas::Astronavi
