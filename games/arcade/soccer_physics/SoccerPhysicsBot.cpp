/*
 * Plays a kicker without a finger. Each frame it checks whether it could jump and whether the ball
 * is in one of its circles or its patience has run out, then asks the controller, which makes both
 * bots jump. Each bot answers with the canJump of its own last frame, so one may stay down while
 * the other goes.
 */
#include "games/arcade/soccer_physics/SoccerPhysicsBot.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

DESCRIBE(SoccerPhysicsBot, SoccerPhysicsEntity) { FIELDS(centerPivot, kickingDuration, maxTimeWithoutJump); }

void SoccerPhysicsBot::SetBotSettings(const std::vector<BotSetting>& botSettings, Difficulty difficulty) {
    const auto found = std::ranges::find(botSettings, difficulty, &BotSetting::difficulty);
    // The template has to hold a setting for each difficulty that can be played.
    if (found == botSettings.end()) throw std::invalid_argument("Difficulty not found");
    currentBotSetting = *found;
    jumpCooldown = found->jumpCooldown;
    SetColor(PlayerMethods::GetColor(myPlayer));
}

void SoccerPhysicsBot::OnStarted() {
    SoccerPhysicsEntity::OnStarted();
    ballTransform = &soccerPhysicsController->GetBallTransform();
    noJumpCooldown = RastelFramework::Random(maxTimeWithoutJump);
}

void SoccerPhysicsBot::Reset() {
    SoccerPhysicsEntity::Reset();
    isKicking = false;
    // The controller destroys the old ball and makes the next before it calls this, so the
    // reference has to be fetched again for each point.
    ballTransform = &soccerPhysicsController->GetBallTransform();
}

void SoccerPhysicsBot::OnFrame() {
    if (!soccerPhysicsController->canTap()) return;
    const float delta = TheWorld().clock.delta;
    jumpCooldownCount -= delta;
    canJump = CanJump();
    if (canJump) {
        // Patience runs out only while a jump is possible, not in the air or during a kick.
        noJumpCooldown -= delta;
        if (IsBallInReach() || noJumpCooldown < 0) soccerPhysicsController->StartBotsJump();
    }
    RotateArms();
}

bool SoccerPhysicsBot::IsBallInReach() const {
    return std::ranges::any_of(currentBotSetting.parameters, [this](const auto& circle) {
        const Vec3 center = centerPivot->Position() + object.Rotation() * Vec3(circle.radiusCenterOffset);
        const float ballDistance = (ballTransform->Position() - center).xy().Length();
        return ballDistance < circle.triggerRadius;
    });
}

bool SoccerPhysicsBot::CanJump() const {
    // A lifted leg has a negative angle, so this also waits until it has swung back.
    return isGrounded && !isJumping && !isKicking && jumpCooldownCount < 0 && legAngle >= 0;
}

void SoccerPhysicsBot::Jump() {
    // Taking the flag away allows one jump per check, even if both bots ask in the same frame.
    if (!std::exchange(canJump, false)) return;
    TakeOff();
    noJumpCooldown = RastelFramework::Random(maxTimeWithoutJump);
    isKicking = true;
    Run(KickRoutine());
}

Routine SoccerPhysicsBot::KickRoutine() {
    const float start = std::clamp(DeltaAngle(0, legPivot->LocalEuler().z), LIFTED_LEG, 0.0f);
    co_await OverTime(kickingDuration, [&](float part) { TurnLeg(Lerp(start, LIFTED_LEG, part)); });
    // Cleared before the leg swings back: a kickingDuration of 0.2 gives 0.2 seconds up and 0.1
    // down.
    isKicking = false;
    co_await OverTime(kickingDuration / 2, [&](float part) { TurnLeg(Lerp(LIFTED_LEG, 0.0f, part)); });
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
