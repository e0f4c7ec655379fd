// A child who takes a moment to look, expects the log to go on turning as it did, and presses when the knife
// should meet the next apple: a little early or late.
#include "games/party_one/knife_hit/KnifeHitController.h"

namespace Ostrevan::Brisolas::KnifeHit {

class KnifeHitHand : public Hand {
    struct Sight {
        bool isReady = false;
        float angle = 0, speed = 0;
    };

    void Play() override {
        const KnifeHitController* const game = (*KnifeHitController::instance).Get();
        if (!game || !game->canTap) return;
        const KnifeSettings& seat = *game->players[game->GetPlayerIndexOnList(player)];
        const float angle = game->trunkParent->Euler().z;
        const Sight seen = sight_.See({seat.isPrepared, angle, game->currentRotator.speed});
        if (!seen.isReady) {
            lookUntil_ = Now() + random.Float(0.2f, 1.2f);
            error_ = Slip(0.24f);
            return;
        }
        if (!IsTime(lookUntil_) || !seat.isPrepared || seen.speed == 0) return;

        const float ahead = sight_.Age() + game->flyTime + error_;
        const float expectedTurn = seen.angle + seen.speed * ahead - angle;
        for (const Ref<KnifeHitApple>& apple : game->apples) {
            const Vec2 expected = Rotated(apple->object.Position().xy(), expectedTurn);
            const float wait = SignedAngle(expected, seat.throwPosition->Position().xy()) / seen.speed;
            if (std::abs(wait) <= TheWorld().clock.delta / 2) Tap(Button());
        }
    }

    Reaction<Sight> sight_;
    double lookUntil_ = 0;
    float error_ = 0; // seconds
};
static const Hands::Of<KnifeHitHand> knifeHitHand("KnifeHit");

} // namespace Ostrevan::Brisolas::KnifeHit
