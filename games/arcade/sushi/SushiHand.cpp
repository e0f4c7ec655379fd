// A child who follows one piece with the eyes, and presses when it should arrive: a little early or late.
#include "games/arcade/sushi/BacchetteSushi.h"
#include "games/arcade/sushi/ControllerSushi.h"

namespace Ostrevan::Brisolas::Sushi {

class SushiHand : public Hand {
    static constexpr float FOLLOWING = 0.5f; // seconds that it watches a piece at least

    void Play() override {
        const auto game = TheWorld().Find<ControllerSushi>();
        if (!game || !game->canTap()) return;
        const double now = TheWorld().clock.unscaledNow;
        const bool isSteady =
            speed_.See(game->VelocitaPiatto()) == game->VelocitaPiatto() && game->VelocitaPiatto() != 0;
        const bool isOnPlate = piece_ && piece_->Parent() == &game->scriptRotazione->object;
        if (isOnPlate) lastSeenAt_ = now;

        if (piece_ && now - lastSeenAt_ > Reaction<bool>::DELAY) {
            piece_ = nullptr; // somebody else has it
        } else if (piece_ && now >= pressAt_) {
            Tap(Button());
            piece_ = nullptr;
            restUntil_ = now + random.Float(0.3f, 0.7f);
        } else if (!piece_ && isSteady && now >= restUntil_) {
            Choose(*game, now);
        }
    }

    void Choose(const ControllerSushi& game, double now) {
        const BacchetteSushi* own = Own(&BacchetteSushi::player);
        const float speed = game.VelocitaPiatto() * 100, round = 360 / std::abs(speed);
        float soonest = 2 * round + FOLLOWING;
        for (const Ref<Object>& piece : game.pezziInCampo) {
            if (!piece || piece->Parent() != &game.scriptRotazione->object) continue;
            float seconds = SignedAngle(piece->Position().xy(), own->posizioneSushi->Position().xy()) / speed;
            while (seconds < FOLLOWING) seconds += round;
            if (seconds >= soonest) continue;
            soonest = seconds;
            piece_ = piece;
        }
        const float error = Slip(0.12f);
        // A press counts in the next frame, and falls half a frame late on average.
        pressAt_ = now + soonest - own->velocitaRaccolta - TheWorld().clock.unscaledDelta * 1.5f + error;
        lastSeenAt_ = now;
    }

    Reaction<float> speed_;
    Ref<Object> piece_;
    double pressAt_ = 0, lastSeenAt_ = 0, restUntil_ = 0;
};
static const Hands::Of<SushiHand> sushiHand("Sushi");

} // namespace Ostrevan::Brisolas::Sushi
