/*
 * Plays a seat by moving a finger on the screen, so its shots go through the same aiming code as a
 * person's. Play either continues a drag that is under way or, on its turn, lets Choose pick disc,
 * direction and strength and then presses on that disc. Pull afterwards moves the finger a little
 * further with each call and finally releases it.
 */
#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerGoal.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

// Takes the disc that stands best behind the ball, drags back roughly the right way, and lets go.
class SoccerHand : public Hand {
    void Play() override {
        const SoccerController& game = **SoccerController::instance;
        if (IsPressing()) return Pull(game);
        const bool isReady = Every(1.5f); // looks first, then plays
        if (!isReady || !game.canTap() || game.currentPlayer != player) return;
        Choose(game);
        part_ = 0;
        Press(ScreenPointOf(game, disc_->position()));
    }

    void Choose(const SoccerController& game) {
        const SoccerBall& ball = *game.ball;
        const Object& goal = (SoccerController::IsBottom(player) ? game.goalTop : game.goalBottom)->object;
        const Vec2 toGoal = (goal.Position().xy() - ball.position()).Normalized();
        // Low enough that a disc gets chosen even if all are blocked and face the wrong way: such
        // a score is -2 less 0.05 per unit of way.
        float best = -10;
        for (const Ref<SoccerPlayer>& disc : game.players) {
            if (!disc->CheckTurn(player)) continue;
            // A spot behind the ball as seen from the goal, slightly closer than touching. With
            // radii 0.3 for the ball and 0.5 for the disc it lies 0.7 from the ball's centre,
            // where contact begins at 0.8.
            const Vec2 target = ball.position() - toGoal * (ball.radius + disc->radius * 0.8f);
            const Vec2 way = target - disc->position();
            const RayHit inTheWay = physics->CastCircle(disc->position(), disc->radius * 0.9f,
                                                        way.Normalized(), way.Length(), &disc->object);
            const bool isFree = !inTheWay || &inTheWay.collider->object == &ball.object;
            // A clear disc 4 units away and exactly in line scores 1 - 0.2 = 0.8; blocked, it
            // scores -0.2.
            const float score = Dot(way.Normalized(), toGoal) - (isFree ? 0 : 1) - 0.05f * way.Length();
            if (score <= best) continue;
            best = score;
            disc_ = disc;
            direction_ = way.Normalized();
        }
        direction_ = AimAlong(direction_, ERROR);
        // Above 1 the finger goes past maxDragDistance, and the disc's Aim cuts the drag back to
        // full strength.
        strength_ = random.Float(0.7f, 1.1f);
    }

    void Pull(const SoccerController& game) {
        part_ += TheWorld().clock.delta / 0.5f;
        // The finger moves against the shot. It is fully drawn after 0.5 seconds, then rests there
        // until part_ reaches 1.3, at 0.65 seconds.
        const Vec2 pull = direction_ * (-strength_ * disc_->maxDragDistance * std::min(part_, 1.0f));
        // Worked out anew each time, because the disc's Aim changes the camera size during the
        // drag.
        const Vec2 screen = drawing->ScreenSize(), from = ScreenPointOf(game, disc_->position());
        const Vec2 way = ScreenPointOf(game, disc_->position() + pull) - from;
        // The table ends at the edge of the screen.
        float most = 1;
        // Shortens the whole way rather than one coordinate, which keeps the direction. From x =
        // 100 with a way of -400, only (0 - 100) / -400 = 0.25 of it fits.
        for (const auto [start, step, end] : {std::array{from.x, way.x, screen.x}, {from.y, way.y, screen.y}})
            if (step != 0) most = std::min(most, ((step > 0 ? end : 0) - start) / step);
        Move(from + way * most);
        if (part_ >= 1.3f) Release();
    }

    static Vec2 ScreenPointOf(const SoccerController& game, Vec2 place) {
        return game.mainCamera->WorldToScreen(place).xy();
    }

    static constexpr float ERROR = 6; // degrees
    Ref<SoccerPlayer> disc_;
    Vec2 direction_;
    float strength_ = 0, part_ = 0;
};
static const Hands::Of<SoccerHand> soccerHand("ZezuziDuviz");

} // namespace Ostrevan::Brisolas::ZezuziDuviz
