// Plays like a child who has understood the game: looks for an own ball that would go into a pocket, and aims
// at it a little crookedly.
#include "games/party_two/pool/BilliardPocket.h"
#include "games/party_two/pool/ControllerPool.h"

namespace Ostrevan::Brisolas::Pool {

class PoolHand : public Hand {
    static constexpr float CROOKEDNESS = 5; // degrees to either side

    void Play() override {
        const auto pool = TheWorld().Find<ControllerPool>();
        if (!pool || !pool->canTap() || pool->currentPlayerTurn != player) return Release();
        if (IsPressing())
            Pull(*pool);
        else if (pool->isInputReady && Every(0.8f))
            Begin(*pool);
    }

    void Begin(ControllerPool& pool) {
        shot_ = Rotated(FindShot(pool), random.Float(-CROOKEDNESS, CROOKEDNESS)) * random.Float(0.7f, 1) *
                pool.potenzaMassima;
        pulled_ = 0;
        Press(ScreenPoint(pool.billiardWhite().object));
    }

    void Pull(ControllerPool& pool) {
        pulled_ += TheWorld().clock.unscaledDelta;
        const Vec3 finger = pool.billiardWhite().position() - shot_ * Clamp01(pulled_ / 0.5f);
        const Rect screen = pool.telecamera->Pixels();
        const Vec2 pixel = pool.telecamera->WorldToScreen(finger).xy();
        // At the edge of the screen the pull ends earlier, in the same direction.
        if (!screen.Contains(pixel)) shot_ *= 0.97f;
        Move(pixel);
        if (pulled_ > 0.9f && screen.Contains(pixel)) Release();
    }

    // The direction that promises most.
    Vec2 FindShot(ControllerPool& pool) const {
        const Billiard& white = pool.billiardWhite();
        const Vec2 from = white.position().xy();
        const float radius = white.collider().Bounds().size.x / 2;
        Vec2 best;
        float mostPromise = -1;
        for (const Ref<Billiard>& ball : pool.billiards()) {
            const bool isMine =
                pool.HasCompletedColor()
                    ? ball->type == BilliardType::BLACK
                    : HasOwner(ball->type) && OwnerOf(ball->type) == PlayerMethods::Normalize(player);
            if (!isMine || ball->isScored) continue;
            const Vec2 at = ball->position().xy();
            for (const BilliardPocket* pocket : TheWorld().All<BilliardPocket>()) {
                const Vec2 toPocket = pocket->object.Position().xy() - at;
                // Where the cue ball has to be when it hits.
                const Vec2 way = at - toPocket.Normalized() * radius * 2 - from;
                const float fullness = Dot(way.Normalized(), toPocket.Normalized());
                const RayHit seen = physics->CastCircle(from, radius * 0.95f, way, 60, &white.object);
                const bool isFree = seen && &seen.collider->object == &ball->object;
                const float promise =
                    isFree && fullness > 0.2f ? fullness / (10 + way.Length() + toPocket.Length()) : 0;
                if (promise <= mostPromise) continue;
                mostPromise = promise;
                best = promise > 0 ? way : at - from;
            }
        }
        return best.Normalized();
    }

    Vec2 shot_;
    float pulled_ = 0;
};

static const Hands::Of<PoolHand> poolHand("Pool");

} // namespace Ostrevan::Brisolas::Pool
