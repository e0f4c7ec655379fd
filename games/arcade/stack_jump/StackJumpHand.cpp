// A child who sees the cake come, guesses when it will be here, and jumps a little early or late.
#include "games/arcade/stack_jump/ControllerStackJump.h"
#include "games/common/VisibleRect.h"

namespace Ostrevan::Brisolas::CakeTower {

class StackJumpHand : public Hand {
    struct Sight {
        const BrickStackJump* brick = nullptr;
        float secondsAway = 0;
    };

    void Play() override {
        const auto game = TheWorld().Find<ControllerStackJump>();
        const StackJump* const lane = game ? game->LaneOf(player) : nullptr;
        if (!lane) return;
        // The sight may lag behind the lane, so its brick pointer is only compared below, never
        // followed.
        const Sight seen = sight_.See(Look(*lane));
        if (!seen.brick || seen.brick == jumpedFor_) return;
        // The sight is Age() old, so the cake arrives at the time it was seen plus secondsAway,
        // and the tap falls due lead_ before that. A tap that fails leaves jumpedFor_ as it was,
        // and the next call tries again.
        if (!IsTime(Now() - sight_.Age() + seen.secondsAway - lead_) || !Tap(Button())) return;
        jumpedFor_ = seen.brick;
        lead_ = USUAL_LEAD + Slip(0.24f);
    }

    static Sight Look(const StackJump& lane) {
        const BrickStackJump* const brick = lane.lastBrick.Get();
        if (!brick || brick->scoreCalculated || lane.isDead) return {};
        const float distance = std::abs(brick->object.LocalPosition().x) - lane.brickSize.x / 2;
        if (distance > VisibleRect(*lane.gameCamera).size.x / 2) return {};
        // speed is the seconds from entry to centre, so pace is units a second: an entry 4 out and
        // a speed of 1.6 give 2.5, and an edge 2.3 away reaches the bird's side in (2.3 - 0.3) /
        // 2.5 = 0.8 s.
        const float pace = lane.rightBrickPos->LocalPosition().x / brick->speed;
        return {brick, (distance - HALF_BIRD) / pace};
    }

    static constexpr float USUAL_LEAD = 0.22f; // seconds before the cake would hit
    static constexpr float HALF_BIRD = 0.3f;
    Reaction<Sight> sight_;
    const BrickStackJump* jumpedFor_ = nullptr;
    float lead_ = USUAL_LEAD;
};
static const Hands::Of<StackJumpHand> stackJumpHand("StackJump");

} // namespace Ostrevan::Brisolas::CakeTower
