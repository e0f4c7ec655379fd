// A kicker of the computer. When the ball comes near one of the two, or it has waited long enough, both jump.
#pragma once

#include "games/arcade/soccer_physics/SoccerPhysicsEntity.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

class SoccerPhysicsBot : public SoccerPhysicsEntity {
public:
    using BotSetting = SoccerPhysicsController::BotSetting;

    float kickingDuration = 0.2f;
    Vec2 maxTimeWithoutJump; // seconds, from and to
    Ref<Object> centerPivot; // of the trigger circles

    void SetBotSettings(const std::vector<BotSetting>& botSettings, Difficulty difficulty);
    bool CanJump() const;
    void Jump();

    void Reset() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    bool IsBallInReach() const;
    Routine KickRoutine();

    Ref<Object> ballTransform;
    BotSetting currentBotSetting;
    bool isKicking = false;
    bool canJump = false; // as of its last frame
    float noJumpCooldown = 0;
};

} // namespace Ostrevan::Brisolas::SoccerPhysics
