// A child who rams the nearest rival, steers back to the middle when the rim comes near, and now and then
// lets go to see what happens. It sees the tops late, and guesses from their speed where they are by now.
#include "games/party_two/beyblade/ControllerBeyBlade.h"

namespace Ostrevan::Brisolas::Beyblade {

class BeybladeHand : public Hand {
    static constexpr float NEAR_THE_RIM = 1.5f;
    struct Sight {
        Vec2 own, rival;
    };

    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerBeyBlade>();
        if (!game_ || !game_->canTap) return;
        const Sight sight = sight_.See(Look());
        if (!Every(0.15f)) return;
        if (random.Chance(isWatching_ ? 0.35f : 0.08f)) isWatching_ = !isWatching_;
        if (sight.own.Length() > NEAR_THE_RIM)
            Steer(AimAlong(sight.own.Normalized() * -1, 12));
        else
            Steer(isWatching_ ? Vec2() : AimAlong((sight.rival - sight.own).Normalized(), 12));
    }

    Sight Look() const {
        const Vec2 own = Soon(player);
        std::optional<Vec2> rival, partner;
        for (const Player other : game_->playersAlive) {
            if (other == player) continue;
            auto& nearest =
                PlayerMethods::Normalize(other) == PlayerMethods::Normalize(player) ? partner : rival;
            if (!nearest || Distance(own, Soon(other)) < Distance(own, *nearest)) nearest = Soon(other);
        }
        // A turn goes on until one top is left, so the last two of a team have it out.
        return {own, rival.value_or(partner.value_or(Vec2()))};
    }

    Vec2 Soon(Player seat) const {
        const Beyblade& top = *game_->playersBeyblade.at(seat);
        const Vec3 place = top.object.Position() + (top.myBody ? top.myBody->velocity * 0.3f : Vec3());
        return {place.x, place.z};
    }

    Ref<ControllerBeyBlade> game_;
    Reaction<Sight> sight_;
    bool isWatching_ = false;
};
static const Hands::Of<BeybladeHand> beybladeHand("Beyblade");

} // namespace Ostrevan::Brisolas::Beyblade
