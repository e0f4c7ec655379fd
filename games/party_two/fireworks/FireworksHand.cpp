// A child who has learnt how rockets bend: as the wheel comes round to the sky it picks a star, guesses where
// that is drifting, and presses a little early or late.
#include "games/party_two/fireworks/ControllerFireworks.h"
#include "games/party_two/fireworks/TargetFireworks.h"

namespace Ostrevan::Brisolas::Fireworks {

class FireworksHand : public Hand {
    static constexpr float FAN = 60; // degrees to both sides of straight ahead in which stars can be hit

    struct Star {
        Ref<TargetFireworks> target;
        Reaction<Vec2> place;
        Reaction<bool> isThere;
    };

    void Play() override {
        if (!launcher_ && !Meet()) return;
        const bool isLoaded = isLoaded_.See(launcher_->isRazzoDisponibile) && launcher_->isRazzoDisponibile;
        const float angle = DeltaAngle(0, launcher_->pinwheel->LocalRotation().Euler().z);
        const bool plans = isLoaded && !pressAt_ && angle > -FAN - 30 && angle < 0;

        float best = 0.5f; // no shot that it expects to miss by more
        for (Star& star : stars_) {
            const Vec2 here = star.target->object.Position().xy();
            const Vec2 before = star.place.See(here), drift = (here - before) / star.place.Age();
            if (!star.isThere.See(star.target->targetCollider->IsEnabled()) || !plans) continue;
            const float whim = random.Float(0, 0.3f);
            for (float turn = 0.2f * launcher_->wheelSpeed; angle + turn < FAN; turn += 5) {
                const float wait = turn / launcher_->wheelSpeed;
                const float miss = Miss(turn, here + drift * wait, drift) + whim;
                if (miss >= best) continue;
                best = miss;
                pressAt_ = Now() + wait + Slip(0.18f);
            }
        }
        if (!pressAt_ || !IsTime(*pressAt_)) return;
        Tap(Button());
        pressAt_.reset();
    }

    bool Meet() {
        GirandolaRazzi* const own = Own(&GirandolaRazzi::giocatore);
        if (!own || !own->controllerFireworks->canTap) return false;
        launcher_ = own;
        for (TargetFireworks* target : TheWorld().All<TargetFireworks>())
            stars_.emplace_back().target = target;
        return true;
    }

    float Miss(float turn, Vec2 star, Vec2 drift) const {
        float nearest = Physics::UNLIMITED;
        for (const Vec2 point : launcher_->rocket->Foresee(turn, false)) {
            nearest = std::min(nearest, Distance(point, star));
            star += drift * Razzo::COURSE_STEP;
        }
        return nearest;
    }

    Ref<GirandolaRazzi> launcher_;
    std::vector<Star> stars_;
    Reaction<bool> isLoaded_;
    std::optional<double> pressAt_;
};
static const Hands::Of<FireworksHand> fireworksHand("Fireworks");

} // namespace Ostrevan::Brisolas::Fireworks
