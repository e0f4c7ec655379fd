/*
 * Works the button of one seat as a finger would. Each Play asks SeesAReason about the ball and
 * the seat's kickers, passes the answer through isTime_, and then decides whether to press. The
 * single time releaseAt_ governs the release, the short pause after it and the impatience that
 * presses without a reason.
 */
#include "games/arcade/soccer_physics/SoccerPhysicsBall.h"
#include "games/arcade/soccer_physics/SoccerPhysicsKicker.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

// Kicks when the ball is about to be in front of one of its kickers, and otherwise hops after the ball when a
// kicker leans that way.
class SoccerPhysicsHand : public Hand {
    void Play() override {
        const bool isTime = isTime_.See(SeesAReason());
        if (IsPressing() && IsTime(releaseAt_)) Release();
        // If releaseAt_ is 10.4, the button is let go then, pressed again from 10.52 at the
        // earliest, and from 12.9 even without a reason.
        if (IsPressing() || !IsTime(releaseAt_ + 0.12) || !Button()) return;
        const bool isImpatient = IsTime(releaseAt_ + 2.5);
        if (!isTime && !isImpatient) return;
        Press(ScreenPoint(*Button()));
        releaseAt_ = Now() + random.Float(0.25f, 0.5f);
    }

    bool SeesAReason() {
        const Ref<SoccerPhysicsController> game = *SoccerPhysicsController::instance;
        if (!game || !game->ball || !game->canTap()) return false;
        // The error is kept between draws, so the aim is steadily off by up to 0.3 instead of
        // trembling with each call.
        if (Every(0.5f)) misjudged_ = random.InUnitCircle() * 0.3f;
        const Vec2 ball = game->ball->object.Position().xy() + game->ball->body->velocity * 0.3f + misjudged_;
        for (const Ref<SoccerPhysicsKicker>& kicker :
             {game->leftSidePlayer1, game->leftSidePlayer2, game->rightSidePlayer1, game->rightSidePlayer2}) {
            if (!kicker->IsActive() || kicker->myPlayer != PlayerMethods::Normalize(player)) continue;
            const Vec2 way = ball - kicker->object.Position().xy();
            // Mirrored for the right side, so a positive value means in front of the kicker on
            // both.
            const float ahead = kicker->isLeft ? way.x : -way.x;
            if (ahead > -0.2f && ahead < 1.3f && way.y < 2.2f) return true;
            const float soonLeaning = kicker->object.Euler().z + kicker->body->angularVelocity * 0.25f;
            // A positive angle leans left, hence the sign change for a ball on the right. At 350
            // degrees with a spin of -20 it will soon be at 345, which DeltaAngle makes -15; with
            // the ball on the right that gives 15, enough to jump.
            const float towardsBall = DeltaAngle(0, soonLeaning) * (way.x < 0 ? 1.0f : -1.0f);
            if (kicker->isGrounded && towardsBall > 12 && std::abs(way.x) < 3) return true;
        }
        return false;
    }

    Reaction<bool> isTime_;
    Vec2 misjudged_;
    double releaseAt_ = 0;
};
static const Hands::Of<SoccerPhysicsHand> hand("SoccerPhysics");

} // namespace Ostrevan::Brisolas::SoccerPhysics
