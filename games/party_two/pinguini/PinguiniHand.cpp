#include "games/party_two/pinguini/Pinguino.h"

namespace Ostrevan::Brisolas::Pinguini {

// Walks towards the nearest fish or landing mark, round the hole, and lets go when a fish lies far ahead. It
// sees late, so that it slides on for a moment after a miss, and now and then into the hole.
class PinguiniHand : public Hand {
    struct Sight {
        Vec2 here, velocity;
        std::optional<Vec2> fish;
        bool hasLanded = false;
    };

    void Play() override {
        if (!penguin_) {
            penguin_ = Own(&Pinguino::giocatore);
            return;
        }
        const Sight sight = sight_.See(Look());
        sinceChange_ += TheWorld().clock.delta;
        if (!penguin_->canTap)
            stick_ = {};
        else if (Every(0.2f))
            Decide(sight);
        Steer(stick_);
    }

    Sight Look() const {
        Sight sight;
        sight.here = penguin_->object.Position().xy();
        sight.velocity = ClampLength(penguin_->myRigid->velocity, penguin_->velocitaMassimaScivolata);
        for (const Ref<PescePinguni>& fish : penguin_->controller->listaPesci) {
            if (!fish->isEdibile && !fish->isLanciando) continue;
            const Vec2 place = fish->destination.xy();
            if (sight.fish && Distance(*sight.fish, sight.here) < Distance(place, sight.here)) continue;
            sight.fish = place;
            sight.hasLanded = fish->isEdibile;
        }
        return sight;
    }

    void Decide(const Sight& sight) {
        constexpr float clearance = 3.6f, farAway = 5, aimSeconds = 0.35f;
        const bool isHolding = stick_ != Vec2();
        const Vec2 here = sight.here + sight.velocity * (isHolding ? 0.25f : 0);
        const Vec2 way = sight.fish ? *sight.fish - here : Vec2();
        const Vec2 ahead = way.Normalized();

        if (!isHolding) {
            const bool slidesWell =
                sight.velocity.Length() > 7 && Dot(sight.velocity.Normalized(), ahead) > 0.9f;
            if (sinceChange_ < aimSeconds || slidesWell) return;
            sinceChange_ = 0;
        }
        if (way.Length() < 0.7f) {
            stick_ = {0.01f, 0}; // a thumb at rest in the middle
            sinceChange_ = 0;
            return;
        }

        const Vec2 nearestToHole = here + ahead * std::clamp(Dot(-here, ahead), 0.0f, way.Length());
        if (Dot(here, ahead) < 0 && nearestToHole.Length() < clearance) {
            const float turn =
                std::copysign(here.Length() > 6 ? 135.0f : 85.0f, SignedAngle(here, *sight.fish));
            stick_ = AimAlong(Rotated(here.Normalized(), turn), 8);
            return;
        }
        const bool isAimed = sinceChange_ > aimSeconds && Dot(stick_, ahead) > 0.96f;
        if (isAimed && sight.hasLanded && way.Length() > farAway) {
            stick_ = {};
            sinceChange_ = 0;
        } else {
            stick_ = AimAlong(ahead, 8);
        }
    }

    Ref<Pinguino> penguin_;
    Reaction<Sight> sight_;
    Vec2 stick_;
    float sinceChange_ = 0; // seconds since the thumb landed or left
};
static const Hands::Of<PinguiniHand> pinguiniHand("Pinguini");

} // namespace Ostrevan::Brisolas::Pinguini
