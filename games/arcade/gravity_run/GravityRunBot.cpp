/*
 * Feeds the inherited Jump from raycasts on each physics step, once the base class has refreshed
 * isGrounded and isJumping. CheckCollision looks ahead for walls and CheckHoles looks down for
 * gaps; both may ask freely, since Jump refuses in the air. Track changes alter how far those rays
 * reach, at once between rounds and gradually during one.
 */
#include "games/arcade/gravity_run/GravityRunBot.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(GravityRunBot, GravityRunEntity) {
    FIELDS(obstacleCheckTransform, collisionCheckTransform, outfit, obstacleCheckRaycastDistance,
           holeDetectionRayOffset, holeCheckRaycastDistance, collisionCheckRadius, collisionCheckOffset);
}

void GravityRunBot::OnCreated() {
    GravityRunEntity::OnCreated();
    SetEnabled(GameView::instance->IsPlayerBot(myPlayer));
}

void GravityRunBot::OnStarted() {
    GravityRunEntity::OnStarted();
    const Difficulty difficulty = GameView::instance->difficulty();
    chanceOfHittingObstacle = GetBotChance(settings->chanceOfHittingObstacleEMH, difficulty);
    recoveryDelay = settings->GetBotRecoveryDelay(difficulty);
    outfit->SetActive(true);
}

void GravityRunBot::OnPhysicsStep() {
    GravityRunEntity::OnPhysicsStep();
    if (!hasRoundStarted) return;
    CheckCollision();
    // A Jump from CheckCollision sets isJumping, so the same step does not probe for holes with
    // gravity already turned round.
    if (!isJumping) CheckHoles();
}

void GravityRunBot::CheckCollision() {
    if (!shouldHitObstacle) {
        const RayHit wall =
            physics->Ray(myBody->Position(), {1, 0}, obstacleCheckRaycastDistance, groundMask);
        if (!wall) return;
        // The chance is rolled when the wall changes, not on each step that sees the same one.
        // While lastCheckedObject is empty there is no roll, so the first wall is jumped.
        if (lastCheckedObject && lastCheckedObject.Get() != &wall.collider->object)
            shouldHitObstacle = TheWorld().random.Float(0, 1) <= chanceOfHittingObstacle;
        lastCheckedObject = wall.collider->object;
        if (!shouldHitObstacle) return Jump();
    }
    const Vec2 nose = collisionCheckTransform->Position().xy() + collisionCheckOffset;
    const Callback<void()> recover(this, &GravityRunBot::SetShouldHitFalse);
    // Contact starts one timer, and IsCallPending keeps further steps in contact from adding more.
    // When it fires, lastCheckedObject still holds this wall, so seeing it again rolls no new
    // chance and the bot jumps.
    if (!physics->InCircle(nose, collisionCheckRadius, groundMask).empty() && !IsCallPending(recover))
        CallLater(recoveryDelay, recover);
}

void GravityRunBot::CheckHoles() {
    const Vec2 origin = obstacleCheckTransform->Position().xy() + holeDetectionRayOffset;
    const auto hasGround = [&](float ahead) {
        return bool(physics->Ray(origin + Vec2(ahead, 0), Down(), holeCheckRaycastDistance, groundMask));
    };
    // Both rays must miss, so a gap narrower than the 1.2 between them does not count by itself.
    foundHole = !hasGround(0) && !hasGround(auxHoleRayXOffset);

    // Where a fall from there would end. Over a hole only something level will do.
    const Vec2 fall = Vec2(currentXVelocity, 0) + Down() * fallVelocity;
    // The ray covers one second of falling: at 10 forward and 20 down it is about 22.4 long.
    const RayHit landing = physics->Ray(origin, fall.Normalized(), fall.Length(), groundMask);
    const bool isLevel = std::abs(landing.normal.y) > 1 - 1e-5f;
    if (!landing || (foundHole && !isLevel)) Jump();
}

void GravityRunBot::HandleVelocityChange(const GravityRunTrackInfo& segment) {
    GravityRunEntity::HandleVelocityChange(segment);
    const auto orKept = [](float wanted, float kept) { return wanted != 0 ? wanted : kept; };
    // Zero in a segment means that the present value stays.
    const float distance = orKept(segment.botHorizontalRaycastDistance, obstacleCheckRaycastDistance);
    const float offset = orKept(segment.botVerticalRaycastXOffset, holeDetectionRayOffset.x);
    StopRoutines(); // or a change from the last round's end would go on into this one
    if (hasRoundStarted) {
        Run(AccelerationRoutine(distance, offset, segment.speedLerpDuration));
    } else {
        obstacleCheckRaycastDistance = distance;
        holeDetectionRayOffset.x = offset;
    }
}

Routine GravityRunBot::AccelerationRoutine(float targetRayXDistance, float targetVerticalRayXOffset,
                                           float lerpDuration) {
    // The start values are copied before the first wait, because the lambda overwrites the fields
    // that they come from.
    const float distance = obstacleCheckRaycastDistance, offset = holeDetectionRayOffset.x;
    co_await OverTime(lerpDuration, [&](float part) {
        obstacleCheckRaycastDistance = Lerp(distance, targetRayXDistance, part);
        holeDetectionRayOffset.x = Lerp(offset, targetVerticalRayXOffset, part);
    });
}

} // namespace Ostrevan::Brisolas::GravityRun
