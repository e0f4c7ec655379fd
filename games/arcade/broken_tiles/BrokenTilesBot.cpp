/*
 * The bot walks by a routine that follows a planned path tile by tile, and a new one starts from
 * the physics step whenever none is running. Stopping is therefore also the way to replan: a
 * broken tile on the path ends the walk, and the next step plans afresh. Difficulty sets how often
 * it may do so, how heavy it is and how readily it heads for holes.
 */
#include "games/arcade/broken_tiles/BrokenTilesBot.h"

#include "games/arcade/broken_tiles/BrokenTilesController.h"

namespace Ostrevan::Brisolas::BrokenTiles {

DESCRIBE(BrokenTilesBot, BrokenTilesEntity) {
    FIELDS(maxPathRecalculation, weight, brokenTileChance, moveVelocity, rotationForce, minDistanceFromTile);
    type.Refuses<[](const BrokenTilesBot& bot) {
        return BrokenTilesBot::ValidateRatio(bot.brokenTileChance) ? "" : "a brokenTileChance is above 1";
    }>();
}

void BrokenTilesBot::OnEnabled() {
    BrokenTilesEntity::OnEnabled();
    Subscribe(*BrokenTilesTile::OnTileBroken, {this, &BrokenTilesBot::OnTileBroken});
}

void BrokenTilesBot::Start() {
    BrokenTilesEntity::Start();
    Paint();
    const Difficulty difficulty = brokenTilesController->difficultySetting;
    currentBrokenTileChance = GetBrokenTileChance();
    currentMaxPathRecalculation = OfDifficulty(difficulty, maxPathRecalculation);
    myRigidbody->mass = OfDifficulty(difficulty, weight);
}

float BrokenTilesBot::GetBrokenTileChance() const {
    return OfDifficulty(brokenTilesController->difficultySetting, brokenTileChance);
}

void BrokenTilesBot::Reset() {
    // The nodes refer to the controller's tiles, which are new in each round, so they must be
    // rebuilt before the bot plans again.
    isWalking = false;
    GenerateNodesGrid();
    Respawn();
}

void BrokenTilesBot::Fall() {
    if (!MayFall()) return;
    Run(FallRoutine());
    StopMovement();
}

// ---- Walking ----

void BrokenTilesBot::OnPhysicsStep() {
    if (!brokenTilesController->canTap() || isDead)
        StopMovement();
    else if (!isWalking && !isSpawning)
        StartMovement();
}

void BrokenTilesBot::StopMovement() {
    isWalking = false;
    // The routine has to end along with the path. If it went on, it would erase the front of an
    // empty list.
    movementRoutine.Stop();
    path.clear();
    Halt();
}

Routine BrokenTilesBot::MovementRoutine() {
    path = GetAStarPath();
    isWalking = true;
    myAnimator->SetFlag(isWalkingParameterName, true);
    // A tile leaves the path only when it is reached, so OnTileBroken also looks at the one being
    // walked to.
    for (; !path.empty(); path.erase(path.begin())) {
        const Vec2 next = grid[path.front().ToCell()].tile->object.Position().xy();
        Vec2 direction = (next - Place()).Normalized();
        while (Distance(Place(), next) > minDistanceFromTile) {
            Vec2& velocity = myRigidbody->velocity;
            // Speed is added to what the bot already has and then capped, so it slides through
            // turns rather than changing course at once. The next line skips zero velocity, which
            // has no direction to face.
            velocity = ClampLength(velocity + direction * rotationForce, moveVelocity);
            if (velocity != Vec2()) object.SetRotation(Quat::UpAlong(velocity));
            direction = (next - Place()).Normalized();
            co_await NextPhysicsStep();
        }
    }
    isWalking = false;
    myAnimator->SetFlag(isWalkingParameterName, false);
}

void BrokenTilesBot::OnTileBroken(GridIndex brokenTile) {
    if (!isWalking || usingBrokenTilesInPath || std::ranges::count(path, brokenTile) == 0) return;
    // With its replans used up the bot keeps to its path, even into the new hole.
    if (pathRecalculationCount == currentMaxPathRecalculation) return;
    ++pathRecalculationCount;
    StopMovement();
}

} // namespace Ostrevan::Brisolas::BrokenTiles
