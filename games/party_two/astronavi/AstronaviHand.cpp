// A child who flies at the nearest star, leans against the drift, and goes over the edge when that is plainly
// shorter. While no star is out it loiters around the middle. It pays no heed to the asteroid or the hole.
#include "games/party_two/astronavi/ControllerAstronavi.h"

namespace Ostrevan::Brisolas::Astronavi {

class AstronaviHand : public Hand {
    struct Sight {
        Vec2 here, velocity;
        std::optional<Vec2> stars[2];
    };

    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerAstronavi>();
        if (!game_ || !game_->canTap) return;
        const Sight sight = sight_.See(Look());
        if (!Every(0.12f)) return;

        std::optional<Vec2> way;
        for (const std::optional<Vec2>& star : sight.stars) {
            if (!star) continue;
            const Vec2 toStar = WayTo(*star - sight.here);
            if (!way || toStar.Length() < way->Length()) way = toStar;
        }
        if (way) {
            Steer(AimAlong((*way - sight.velocity * 0.45f).Normalized(), 10));
            rest_ = random.InUnitCircle() * 3;
        } else {
            const Vec2 back = rest_ - sight.here - sight.velocity * 0.7f;
            Steer(back.Length() < 1.5f ? Vec2() : AimAlong(back.Normalized(), 10) * 0.4f);
        }
    }

    Sight Look() const {
        Sight sight;
        for (const Ref<Astronave>& ship : game_->astronaveList)
            if (ship && ship->Seat() == player)
                sight = {ship->object.Position().xy(), ship->rigid->velocity, {}};
        if (game_->star1->IsActive()) sight.stars[0] = game_->star1->Position().xy();
        if (game_->star2->IsActive()) sight.stars[1] = game_->star2->Position().xy();
        return sight;
    }

    Vec2 WayTo(Vec2 straight) const {
        const Vec3 size = game_->limiteAltoDx->Position() - game_->limiteBassoSx->Position();
        const auto shorter = [](float way, float around) {
            return std::abs(way) > 0.65f * around ? way - std::copysign(around, way) : way;
        };
        return {shorter(straight.x, size.x), shorter(straight.y, size.y)};
    }

    Ref<ControllerAstronavi> game_;
    Reaction<Sight> sight_;
    Vec2 rest_;
};
static const Hands::Of<AstronaviHand> astronaviHand("Astronavi");

} // namespace Ostrevan::Brisolas::Astronavi
