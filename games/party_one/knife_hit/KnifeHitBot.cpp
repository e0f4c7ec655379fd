/*
 * Plays the computer's turn. Configure picks a target and starts a routine that waits for the
 * seat's knife, then for the target to come near the seat's corner or for time to run out, and
 * throws.
 */
#include "games/party_one/knife_hit/KnifeHitBot.h"

#include "games/party_one/knife_hit/KnifeHitController.h"

namespace Ostrevan::Brisolas::KnifeHit {

DESCRIBE(KnifeHitBot, Component) { FIELDS(settings, startingDelay, maxTimeToThrow, minMaxRange); }

void KnifeHitBot::Configure() {
    PickTarget();
    Run(AimAndThrow());
}

void KnifeHitBot::PickTarget() {
    target = RastelFramework::RandomElemento(KnifeHitController::instance->apples);
}

Routine KnifeHitBot::AimAndThrow() {
    const KnifeHitController& game = **KnifeHitController::instance;
    const Vec2 corner = settings->cornerPosition->Position().xy();
    const float margin =
        TheWorld().random.Float(0, Lerp(minMaxRange.y, minMaxRange.x, game.difficoltaCalcolata));
    // The margin widens the reach: with the corner 5 from the centre, apples at 1.9 and a margin
    // of 0.5, it throws at 3.6 instead of 3.1.
    const float minDistance = corner.Length() - game.distanceFromCenter + margin;

    co_await Until([&] { return settings->isPrepared; });
    co_await Seconds(startingDelay);
    const double limit = TheWorld().clock.now + maxTimeToThrow;
    co_await Until([&] {
        if (!target) PickTarget(); // an earlier knife has taken it
        const bool isNear = target && Distance(corner, target->object.Position().xy()) < minDistance;
        return isNear || TheWorld().clock.now > limit;
    });
    settings->Throw();
    target = nullptr;
}

} // namespace Ostrevan::Brisolas::KnifeHit
