// A child who puts a finger down, watches a swing or two, and lifts it when the needle should be upright: a
// little early or late.
#include "games/party_one/hammer_hit/ControllerHammerHit.h"

namespace Ostrevan::Brisolas::HammerHit {

class HammerHitHand : public Hand {
    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerHammerHit>();
        if (!game_) return;
        const float delta = TheWorld().clock.unscaledDelta;
        const float before = std::exchange(angle_, game_->scoreAngle);
        // While the needle comes up: in how many seconds it will be upright.
        const float coming = coming_.See(angle_ > before ? (90 - angle_) / (angle_ - before) * delta : 0);
        if (!game_->canPlay || !Button()) return Release();

        if (!IsPressing()) {
            Press(ScreenPoint(*Button()));
            watching_ = random.Float(0.5f, 1.5f);
            lead_ = float(Reaction<float>::DELAY) + delta * 1.5f + Slip(0.12f);
        }
        watching_ -= delta;
        if (watching_ < 0 && coming > 0 && coming <= lead_ && coming > lead_ - 0.06f) Release();
    }

    Ref<ControllerHammerHit> game_;
    Reaction<float> coming_;
    float angle_ = 0, watching_ = 0, lead_ = 0;
};
static const Hands::Of<HammerHitHand> hammerHitHand("HammerHit");

} // namespace Ostrevan::Brisolas::HammerHit
