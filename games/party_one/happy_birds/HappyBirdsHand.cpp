#include "games/party_one/happy_birds/Bird.h"
#include "games/party_one/happy_birds/Collectible.h"
#include "games/party_one/happy_birds/SpikeController.h"

namespace Ostrevan::Brisolas::HappyBirds {

// Keeps its bird bobbing around a height: that of the next candy, or near a wall that of a gap. It has the
// rhythm of its own hops in its thumb, roughly, but changes its mind a quarter of a second late.
class HappyBirdsHand : public Hand {
    void Play() override {
        const auto game = TheWorld().Find<HappyBirdsController>();
        if (!game || !game->canTap) return;
        const Bird& bird = *FirstWith(game->birds, player, &Bird::color);
        const float up = GravitySign(player);
        const float aim = aim_.See(Aim(*game, bird));
        const float climb = bird.body->velocity.y;
        const float height = bird.GetPosition().y + climb * TheWorld().clock.delta / 2;
        const bool isLow = (height - aim) * up < -0.45f + error_;
        const bool hasJustHopped = climb * up > 0.6f * game->jumpForce;
        if (isLow && !hasJustHopped && Tap(Button())) error_ = random.Float(-0.3f, 0.3f);
    }

    float Aim(const HappyBirdsController& game, const Bird& bird) const {
        const Vec2 here = bird.GetPosition().xy();
        const float ahead = bird.object.PointToWorld({1, 0}).x > here.x ? 1 : -1;
        const float toWall = game.rightCollideWall->Position().x - ahead * here.x;
        const float seconds = toWall / game.xSpeed;
        if (seconds < 0.95f) return Gap(game, ahead < 0, here.y, seconds);

        float aim = 0, least = 100;
        for (const Ref<Collectible>& item : game.items) {
            const Vec2 way = item->Place() - here;
            float flight = way.x * ahead;
            if (flight < 0.6f * std::abs(way.y) - 0.3f) flight = 2 * toWall - flight; // on the way back
            if (flight < least) {
                least = flight;
                aim = item->Place().y;
            }
        }
        return aim;
    }

    // A height near this one that will be clear of spikes in so many seconds.
    static float Gap(const HappyBirdsController& game, bool left, float height, float seconds) {
        const SpikeController& walls = *game.spikeController;
        const float scroll = (left ? 1.0f : -1.0f) * walls.moveSpeed * seconds;
        float best = height, bestWorth = -100;
        for (float y = -game.topBound->Position().y; y <= game.topBound->Position().y; y += 0.2f) {
            const Object* spike = walls.GetSpike(left, {0, y - scroll});
            const float room = spike ? std::abs(spike->Position().y + scroll - y) : 100;
            const float worth = 2 * std::min(room, 1.1f) - std::abs(y - height);
            if (worth > bestWorth) {
                bestWorth = worth;
                best = y;
            }
        }
        return best;
    }

    Reaction<float> aim_;
    float error_ = 0;
};
static const Hands::Of<HappyBirdsHand> hand("HappyBirds");

} // namespace Ostrevan::Brisolas::HappyBirds
