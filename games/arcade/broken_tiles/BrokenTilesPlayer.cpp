/*
 * Turns joystick input into the penguin's velocity and heading, and stops it whenever play is
 * paused or it is dead. Spawning, falling and the flags checked here come from BrokenTilesEntity.
 */
#include "games/arcade/broken_tiles/BrokenTilesPlayer.h"

#include "games/arcade/broken_tiles/BrokenTilesController.h"

namespace Ostrevan::Brisolas::BrokenTiles {

DESCRIBE(BrokenTilesPlayer, BrokenTilesEntity) { FIELDS(moveVelocity, rotateDuration); }

// One step of a critically damped spring, which never passes its target.
static Vec2 SmoothStep(Vec2 current, Vec2 target, Vec2 rate, float smoothTime, float seconds) {
    const float w = 2 / std::max(smoothTime, 0.0001f), x = w * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const Vec2 change = current - target;
    const Vec2 rest = (change + (rate + change * w) * seconds) * decay;
    // A negative product means that the step has crossed the target, so it ends there.
    return Dot(change, rest) < 0 ? target : target + rest;
}

void BrokenTilesPlayer::Start() {
    BrokenTilesEntity::Start();
    Paint();
}

void BrokenTilesPlayer::OnPhysicsStep() {
    // Checked in each physics step, since a win can come while the joystick is still held.
    if (!brokenTilesController->canTap() || isDead) Halt();
}

void BrokenTilesPlayer::OnButtonPress(Vec2 dir) {
    if (isFalling || isSpawning || isDead || !brokenTilesController->canTap()) return;
    myAnimator->SetFlag(isWalkingParameterName, true);
    myRigidbody->velocity = dir.Normalized() * moveVelocity;
    const Vec2 up =
        SmoothStep(object.Up().xy(), dir, myRigidbody->velocity, rotateDuration, TheWorld().clock.delta);
    // A zero vector gives no direction, so the penguin keeps its last one.
    if (up != Vec2()) object.SetRotation(Quat::UpAlong(up));
}

void BrokenTilesPlayer::Fall() {
    if (MayFall()) Run(FallRoutine());
}

} // namespace Ostrevan::Brisolas::BrokenTiles
