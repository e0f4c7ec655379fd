// A child who puts a finger down, watches a swing or two, and lifts it when the needle should be upright: a
// little early or late.
#include "games/party_one/hammer_hit/ControllerHammerHit.h"

namespace Ostrevan::Brisolas::HammerHit {

class HammerHitHand : public Hand {
    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerHammerHit>();
        if (!game_) return;
        const float before = std::exchange(angle_, game_->GetScoreAngle()), rise = angle_ - before;
        // While the needle comes up: when it will be upright.
        const double uprightAt =
            uprightAt_.See(rise > 0 ? Now() + (90 - angle_) / rise * TheWorld().clock.unscaledDelta : 0);
        if (!game_->canPlay || !Button()) return Release();

        // A slow hand may want to lift it at a moment that it always sees too late.
        if (!IsPressing() || Now() > watchesUntil_ + 5) {
            Press(ScreenPoint(*Button()));
            watchesUntil_ = Now() + random.Float(0.5f, 1.5f);
            lateness_ = Slip(0.12f);
        }
        const double liftAt = uprightAt + lateness_;
        if (IsTime(watchesUntil_) && IsTime(liftAt) && Now() < liftAt + 0.06) Release();
    }

    Ref<ControllerHammerHit> game_;
    Reaction<double> uprightAt_;
    float angle_ = 0, lateness_ = 0;
    double watchesUntil_ = 0;
};
static const Hands::Of<HammerHitHand> hammerHitHand("HammerHit");

} // namespace Ostrevan::Brisolas::HammerHit
