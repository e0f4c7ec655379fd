// A child who picks a pad with a meal on the way, or else one nearer to a meal, and presses when the frog
// should just be facing it: a little early or late.
#include "games/party_two/rane/ControllerRane.h"

namespace Ostrevan::Brisolas::Rane {

class RaneHand : public Hand {
    static constexpr float HOP = 4; // no neighbouring pad is further

    void Play() override {
        const auto game = TheWorld().Find<ControllerRane>();
        if (!game || !game->canTap) return;
        if (!frog_) frog_ = Own(&Rana::giocatore);
        const Object* pad = pad_.See(frog_->ninfeaSopra.Get());
        // Off the pad, any planned press is void, as it was timed for that pad's turning.
        if (!pad) {
            pressAt_.reset();
        } else if (pressAt_) {
            if (!IsTime(*pressAt_)) return;
            Tap(Button());
            pressAt_.reset();
        } else if (pad == frog_->ninfeaSopra.Get()) {
            Plan(*game, *pad);
        }
    }

    void Plan(const ControllerRane& game, const Object& pad) {
        const Vec2 here = pad.Position().xy();
        const float pace = frog_->scriptRotazione->rotazione.z * 100;
        float best = 0;
        for (const Object& next : pad.Parent()->Children()) {
            const Vec2 there = next.Position().xy();
            if (&next == &pad || Distance(here, there) > HOP) continue;
            // Seconds until the frog faces the pad, negative once it has turned past. At -90
            // degrees a second a pad at 45 gives -0.5, and the added full turn of 4 makes 3.5.
            // Under 0.25 counts as missed.
            float wait = SignedAngle(frog_->object.Up().xy(), there - here) / pace;
            if (wait < 0.25f) wait += 360 / std::abs(pace);
            // Sooner is better: a worth of 3 after 4.5 seconds equals a worth of 1 after 0.5, both
            // 0.5. With no appeal at all nothing beats the starting 0, and no press is planned.
            const float appeal = Appeal(game, here, there) / (wait + 1.5f);
            if (appeal <= best) continue;
            best = appeal;
            pressAt_ = Now() + wait + Slip(0.24f);
        }
    }

    static float Appeal(const ControllerRane& game, Vec2 here, Vec2 there) {
        float appeal = 0;
        for (const auto& place : game.posizioniMosca) {
            if (!place.mosca || !place.mosca->IsActive()) continue;
            const Vec2 meal = place.mosca->Position().xy();
            const float worth = place.mosca->tag == "Palla" ? 3 : 1;
            const bool isOnTheWay = Distance(meal, (here + there) / 2) < 0.5f;
            const float left = Distance(meal, there);
            // The best single meal counts, not the sum. A fly nearer to the next pad and 2 away
            // from it is worth 0.8 / 2 = 0.4.
            if (isOnTheWay || left < Distance(meal, here))
                appeal = std::max(appeal, isOnTheWay ? worth : worth * 0.8f / left);
        }
        return appeal;
    }

    Ref<Rana> frog_;
    Reaction<const Object*> pad_;
    std::optional<double> pressAt_;
};
static const Hands::Of<RaneHand> raneHand("Rane");

} // namespace Ostrevan::Brisolas::Rane
