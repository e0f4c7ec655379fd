// A child who watches its own side of the track and taps a moment before the next wall or gap: a little early
// or late, and now and then much too late.
#include "games/arcade/gravity_run/GravityRunCamera.h"
#include "games/arcade/gravity_run/GravityRunController.h"
#include "games/common/VisibleRect.h"

namespace Ostrevan::Brisolas::GravityRun {

class GravityRunHand : public Hand {
    void Play() override {
        const Ref<GravityRunController> game = *GravityRunController::instance;
        if (!game || !game->inited) return;
        const GravityRunEntity& runner = *game->RunnerOf(player);
        const bool isRunning = runner.hasRoundStarted && !runner.isDead;
        const std::optional<float> trouble = trouble_.See(isRunning ? NextTrouble(runner) : std::nullopt);
        const float frame = TheWorld().clock.unscaledDelta;
        sinceTap_ += frame;
        // Until then it still sees the side that it has left.
        if (!isRunning || !trouble || sinceTap_ < 0.4f) return;

        const float secondsLeft = (*trouble - runner.object.Position().x) / runner.currentXVelocity;
        if (secondsLeft - frame / 2 > lead_) return;
        dreaming_ -= frame;
        if (dreaming_ > 0 || !Tap(Button())) return;
        sinceTap_ = 0;
        lead_ = random.Float(0.07f, 0.25f) + random.Float(0.07f, 0.25f);
        dreaming_ = random.Chance(0.1f) ? random.Float(0.1f, 0.35f) : 0;
    }

    // The x of the first wall or gap on the ground that the runner is on or flies to, if the screen shows it.
    static std::optional<float> NextTrouble(const GravityRunEntity& runner) {
        constexpr float farEnough = 12, knee = 0.5f;
        const float horizon = VisibleRect(*GravityRunCamera::instance->myCamera).Max().x;
        const Vec2 way = runner.isGrounded ? runner.Down() : runner.myBody->velocity.Normalized();
        RayHit ground = physics->Ray(runner.object.Position().xy(), way, farEnough, runner.groundMask);
        while (ground && ground.point.x < horizon) {
            const Vec2 from = ground.point - runner.Down() * knee;
            const Vec2 beyond(ground.collider->Bounds().Max().x + knee, from.y);
            if (const RayHit wall = physics->Ray(from, {1, 0}, beyond.x - from.x, runner.groundMask))
                return wall.point.x < horizon ? std::optional(wall.point.x) : std::nullopt;
            if (beyond.x > horizon) break;
            const Vec2 fall = Vec2(runner.currentXVelocity, 0) + runner.Down() * runner.fallVelocity;
            ground = physics->Ray(beyond, fall.Normalized(), farEnough, runner.groundMask);
            if (!ground || std::abs(ground.normal.y) < 0.5f) return beyond.x - knee;
        }
        return std::nullopt;
    }

    Reaction<std::optional<float>> trouble_;
    float lead_ = 0.32f; // seconds before the trouble at which the finger comes down
    float dreaming_ = 0, sinceTap_ = 0;
};
static const Hands::Of<GravityRunHand> gravityRunHand("GravityRun");

} // namespace Ostrevan::Brisolas::GravityRun
