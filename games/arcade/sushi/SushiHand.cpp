// A child who follows one piece with the eyes, and presses when it should arrive: a little early or late.
#include "games/arcade/sushi/BacchetteSushi.h"
#include "games/arcade/sushi/ControllerSushi.h"

namespace Ostrevan::Brisolas::Sushi {

class SushiHand : public Hand {
    static constexpr float FOLLOWING = 0.5f; // seconds that it watches a piece at least

    void Play() override {
        const auto game = TheWorld().Find<ControllerSushi>();
        if (!game || !game->canTap()) return;
        const bool isSteady =
            speed_.See(game->VelocitaPiatto()) == game->VelocitaPiatto() && game->VelocitaPiatto() != 0;
        const bool isOnPlate = piece_ && piece_->Parent() == &game->scriptRotazione->object;
        if (isOnPlate) lastSeenAt_ = Now();

        if (piece_ && Now() - lastSeenAt_ > pace->delay) {
            piece_ = nullptr; // somebody else has it
        } else if (piece_ && IsTime(pressAt_)) {
            Tap(Button());
            piece_ = nullptr;
            restUntil_ = Now() + random.Float(0.3f, 0.7f);
        } else if (!piece_ && isSteady && IsTime(restUntil_)) {
            Choose(*game);
        }
    }

    void Choose(const ControllerSushi& game) {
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
        // The chopsticks begin to close a frame after the press.
        pressAt_ = Now() + soonest - own->velocitaRaccolta - TheWorld().clock.unscaledDelta + Slip(0.12f);
        lastSeenAt_ = Now();
    }

    Reaction<float> speed_;
    Ref<Object> piece_;
    double pressAt_ = 0, lastSeenAt_ = 0, restUntil_ = 0;
};
static const Hands::Of<SushiHand> sushiHand("Sushi");

} // namespace Ostrevan::Brisolas::Sushi
