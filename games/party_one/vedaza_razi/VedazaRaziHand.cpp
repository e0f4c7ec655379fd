// A child who flaps when the ball has sunk a little below the next hoop. It sees everything late, makes up
// for that by its feel for the arc, and misjudges the height anew for each flap.
#include "games/common/VisibleRect.h"
#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

namespace Ostrevan::Brisolas::VedazaRazi {

class VedazaRaziHand : public Hand {
    // Heights count away from the own side of the table.
    struct Flight {
        double time = 0;
        float height = 0, climb = 0;
    };
    struct Sight {
        Flight ball;
        float hoopHeight = 0;
    };

    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerVedazaRazi>();
        if (!game_ || !game_->Players().contains(player)) return;
        BallController& ball = *game_->Players().at(player);
        const Sight seen = sight_.See(Look(ball));

        // Half a frame ahead, as a flap in the frame nearest to the height is neither early nor late.
        const double now = TheWorld().clock.now + TheWorld().clock.delta / 2;
        const Flight& known = flap_.time >= seen.ball.time ? flap_ : seen.ball;
        const float since = float(now - known.time);
        const float pull = physics->gravity.y * game_->BallConfigs().Gravity;
        const float height = std::max(FLOOR, known.height + known.climb * since + pull * since * since / 2);
        if (height > seen.hoopHeight - sag_ || !Tap(Button())) return;
        flap_ = {now, height, game_->GetBallSpeed().y};
        sag_ = USUAL_SAG + Slip(0.7f);
    }

    Sight Look(BallController& ball) {
        const Vec3 here = ball.object.Position();
        const Hoop* const next = game_->HoopsManager().FirstBeyond(here.x);
        if (next && next->object.Position().x < VisibleRect(*Camera::Main()).Max().x)
            hoopHeight_ = next->object.Position().y * ball.Upwards();
        return {{TheWorld().clock.now, here.y * ball.Upwards(), ball.Body().velocity.y * ball.Upwards()},
                hoopHeight_};
    }

    static constexpr float FLOOR = -6;       // whoever has not looked for a while knows that no ball is lower
    static constexpr float USUAL_SAG = 0.7f; // a little over half of what a flap rises
    Ref<ControllerVedazaRazi> game_;
    Reaction<Sight> sight_;
    Flight flap_;
    float hoopHeight_ = 0, sag_ = USUAL_SAG;
};
static const Hands::Of<VedazaRaziHand> hand("VedazaRazi");

} // namespace Ostrevan::Brisolas::VedazaRazi
