// The computer's runner. It flips for the walls and gaps that its raycasts find, and now and then runs into a
// wall on purpose.
#pragma once

#include "games/arcade/gravity_run/GravityRunEntity.h"

namespace Ostrevan::Brisolas::GravityRun {

class GravityRunBot : public GravityRunEntity {
public:
    static constexpr float auxHoleRayXOffset = 1.2f;

    // ---- Set in the template ----
    Ref<Object> obstacleCheckTransform, collisionCheckTransform;
    float obstacleCheckRaycastDistance = 0; // each segment of a track may bring another
    Vec2 holeDetectionRayOffset;            // likewise its x
    float holeCheckRaycastDistance = 0;
    float collisionCheckRadius = 0;
    Vec2 collisionCheckOffset;
    Ref<Object> outfit; // what only the computer wears

    // ---- The game as it runs ----
    float chanceOfHittingObstacle = 0;
    float recoveryDelay = 0; // seconds that it pushes against a wall
    Ref<Object> lastCheckedObject;
    bool shouldHitObstacle = false, foundHole = false;

    static float GetBotChance(Vec3 chances, Difficulty difficulty) {
        return ForDifficulty(chances, difficulty);
    }
    void SetShouldHitFalse() { shouldHitObstacle = false; }
    void HandleVelocityChange(const GravityRunTrackInfo& segment) override;
    Routine AccelerationRoutine(float targetRayXDistance, float targetVerticalRayXOffset, float lerpDuration);

    void OnCreated() override;
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    void CheckCollision();
    void CheckHoles();
};

} // namespace Ostrevan::Brisolas::GravityRun
