// A child who keeps out of the lanes where something is coming, and otherwise goes for the nearest car.
#include "games/party_two/traffico/ControllerTraffico.h"

namespace Ostrevan::Brisolas::Traffico {

class TrafficoHand : public Hand {
    static constexpr float ROOM = 2.9f, SAFE_EDGE = 6, LOOKS_AHEAD = 13, LONGEST = 9;

    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerTraffico>();
        if (!game_ || !game_->canTap) return Steer({});
        const MacchininaTraffico& own = *FirstWith(game_->macchinine, player, &MacchininaTraffico::Seat);
        // The same error shifts both the choice of prey and the aim, and holds for 0.6 seconds so
        // that the car doesn't tremble.
        if (Every(0.6f)) error_ = random.InUnitCircle() * 0.8f;
        // It knows how its car rolls on.
        const Vec2 soon = own.object.Position().xy() + own.myRigid->velocity * 0.35f;
        // Steers fully from about 2.2 units away and more gently nearer: one unit gives 0.45.
        const Vec2 way = way_.See(ClampLength((Goal(*game_, own) + error_ - soon) * 0.45f, 1));
        // The joystick speaks in screen directions, so this undoes the turn that the car will
        // apply.
        Steer((Camera::Main()->object.Rotation().Inverse() * Vec3(way)).xy());
    }

    Vec2 Goal(const ControllerTraffico& game, const MacchininaTraffico& own) const {
        const Vec2 here = own.object.Position().xy();
        const Vec2 eye = here + error_; // so that not all chase the same of two cars as near
        // Farther than any car on the road; if no other is left, the goal stays at x 6.
        Vec2 prey = {1000, 0};
        for (const Ref<MacchininaTraffico>& car : game.macchinine) {
            const Vec2 there = car->object.Position().xy();
            if (car.Get() != &own && !car->IsDead() && Distance(eye, there) < Distance(eye, prey))
                prey = there;
        }
        Vec2 goal = {std::clamp(prey.x, -6.0f, 6.0f), 0};
        float least = 1e9f;
        // Weighs 25 lanes, half a unit apart, and keeps the cheapest; of equals the lowest y wins.
        for (float y = -SAFE_EDGE; y <= SAFE_EDGE; y += 0.5f) {
            float cost = std::abs(y - prey.y) + std::abs(y - here.y) * 0.5f;
            for (const Ref<OstacoloTraffico>& vehicle : game.ostacoli) {
                const Vec2 nose = vehicle->object.Position().xy();
                // Traffic moves towards larger x: a nose up to 13 short of the car is still
                // coming, and one up to 9 past it may have its rear alongside.
                if (nose.x < here.x - LOOKS_AHEAD || nose.x > here.x + LONGEST) continue;
                // A lane one unit from the nose costs 57, far more than any detour; from 2.9 on it
                // costs nothing.
                cost += 30 * std::max(0.0f, ROOM - std::abs(y - nose.y));
                // Negative when the vehicle lies between car and lane: car at 2, nose at 0 and
                // lane at -3 give -6. It matters just when the vehicle is too near to pass in
                // front of.
                const bool cutsAcross = (y - nose.y) * (here.y - nose.y) < 0 && nose.x > here.x - 6;
                if (cutsAcross) cost += 40;
            }
            if (cost < least) std::tie(least, goal.y) = std::pair(cost, y);
        }
        return goal;
    }

    Ref<ControllerTraffico> game_;
    Reaction<Vec2> way_;
    Vec2 error_;
};
static const Hands::Of<TrafficoHand> trafficoHand("Traffico");

} // namespace Ostrevan::Brisolas::Traffico
