// A child who has learnt the pace of its duck: it presses when the beak should just be passing the ball, some
// hundredths of a second early or late.
#include "games/arcade/ball_hit/BallHitController.h"
#include "games/arcade/ball_hit/BeachBall.h"
#include "games/arcade/ball_hit/Cannon.h"

namespace Ostrevan::Brisolas::BallHit {

class BallHitHand : public Hand {
    struct Sight {
        float toGo = 0; // degrees from the beak to the ball
        float pace = 0; // degrees a second
        bool hasBall = false;
    };

    void Play() override {
        const Ref<BallHitController> game = *BallHitController::Instance;
        if (!game || !game->inited) return;
        const Sight seen = sight_.See(Look(*game->CannonOf(player).settings, *game->beachBallHandler));
        if (!seen.hasBall || std::abs(seen.pace) < 1) return;
        const double pressAt = Now() - sight_.Age() + seen.toGo / seen.pace + lateness_;
        if (IsTime(pressAt) && Now() < pressAt + 0.15 && Tap(Button())) lateness_ = Slip(0.14f);
    }

    Sight Look(const CannonSettings& cannon, const BeachBallHandler& ball) {
        const Vec2 way = (ball.object.Position() - cannon.object.Position()).xy();
        const Vec2 fan = cannon.shootThreshold;
        const float aim = std::clamp(SignedAngle(cannon.object.Up().xy(), way), fan.y - 355, fan.x - 5);
        const float before = std::exchange(angle_, cannon.Angle());
        const float turned = DeltaAngle(before, angle_);
        return {DeltaAngle(angle_, aim), turned / TheWorld().clock.unscaledDelta, ball.IsInPlay()};
    }

    Reaction<Sight> sight_;
    float angle_ = 0, lateness_ = 0;
};
static const Hands::Of<BallHitHand> ballHitHand("BallHit");

} // namespace Ostrevan::Brisolas::BallHit
