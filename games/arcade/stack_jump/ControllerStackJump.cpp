/*
 * Runs one lane for each seat in play and feeds them all from a single spawn timer. OnStarted
 * copies the lanes, picks the difficulty's row and hands the values to each lane through Equip;
 * Initialize draws the first wait. From then on OnFrame counts down and spawns for all lanes at
 * once, until the game is won. Jump passes a seat's press to its lane, and the lanes report points
 * back through Score.
 */
#include "games/arcade/stack_jump/ControllerStackJump.h"

namespace Ostrevan::Brisolas::CakeTower {

DESCRIBE(ControllerStackJump, LevelController) {
    FIELDS(stackJumpGameTemplate, brick, verticalLine, brickSizes, brickMovementTimes, brickSpawnDelays,
           jumpPowers, fallSpeeds, cameraMovementTempo, cameraZoomOutForMoreThanTwo, scorepitchIncreaseRatio,
           respawnTime, perfectScoreDistance, cpuSpamProtectTime, cpuJumpDistance, jumpSound, scoreSound,
           deathSound, doubleSpawnChance, delayBetweenEachSpawn, brickMovementTime, jumpPower, fallSpeed);
    NOT_EMPTY(scorePlaces);
    OPERATIONS(Jump, Score);
    type.Refuses<[](const ControllerStackJump& game) {
        // The shortest table counts: four tables of 3 rows and one of 2 give 2, and the template
        // is refused. This is what lets Row's index go into any of the five.
        const std::size_t rows =
            std::min({game.brickSizes.size(), game.brickMovementTimes.size(), game.brickSpawnDelays.size(),
                      game.jumpPowers.size(), game.fallSpeeds.size()});
        return rows < 3 ? "each table needs a row for Easy, Medium and Hard" : "";
    }>();
}

static constexpr std::size_t MEDIUM_ROW = 1;

std::optional<std::size_t> ControllerStackJump::Row() const {
    if (!isVsComputer) return MEDIUM_ROW;
    // A setting above Hard has no row. Callers then leave their values alone, except for the brick
    // size, which falls back to Medium.
    if (difficultySetting > Difficulty::Hard) return {};
    return std::size_t(difficultySetting);
}

// With more than two, scores beside the buttons would hide the towers of a wide screen.
void ControllerStackJump::OnCreated() {
    if (gameView()->playersCount() <= 2) return;
    for (const Ref<Element>& place : scorePlaces) {
        // An anchor that ends at 0.1 goes to 0.9. Both of its ends get the same x, so the place is
        // pinned to one vertical line.
        place->anchor.from.x = place->anchor.to.x = 1 - place->anchor.to.x;
        place->margin.left = place->margin.right = 30;
        place->LayOut();
    }
}

void ControllerStackJump::OnStarted() {
    LevelController::OnStarted();
    SpawnGames();
    if (const auto row = Row()) {
        brickMovementTime = brickMovementTimes.at(*row);
        fallSpeed = fallSpeeds.at(*row);
        jumpPower = jumpPowers.at(*row);
    }
    // Has to precede Equip, which reads this scale into each lane's brickSize; stacking and
    // scoring work with that size.
    brick->SetLocalScale(brickSizes.at(Row().value_or(MEDIUM_ROW)));
    for (const Ref<StackJump>& lane : gameInstances) Equip(*lane);
}

void ControllerStackJump::SpawnGames() {
    constexpr float firstX = 10, apart = 50; // so far that no camera sees another lane
    for (const Player seat : ALL_PLAYERS) {
        if (!gameView()->IsPlayerPlaying(seat)) continue;
        // The count before the push gives the place: lanes stand at x 10, 60, 110 and so on.
        Object& copy =
            stackJumpGameTemplate->Copy(&object, {firstX + apart * float(gameInstances.size()), 0});
        copy.name = NameOf(seat);
        StackJump& lane = *copy.Get<StackJump>();
        // Seat and CPU flag are set before the copy is switched on, so the lane doesn't start
        // running without them.
        lane.player = seat;
        lane.isCpu = gameView()->IsPlayerBot(seat);
        lane.touchInput->SetActive(false);
        copy.SetActive(true);
        gameInstances.push_back(lane);
    }
    // A second loop, because SplitScreen needs the final number of lanes to choose between halves
    // and quarters.
    for (const Ref<StackJump>& lane : gameInstances) SplitScreen(*lane);
}

void ControllerStackJump::SplitScreen(StackJump& lane) {
    Camera& camera = *lane.gameCamera;
    const bool isTop = PlayerMethods::SitsAtTheTop(lane.player);
    // The rectangle is a lower corner and a size: a lane at the top starts at 0.5 and takes the
    // upper half, over the full width for now.
    camera.viewport = {{0, isTop ? 0.5f : 0}, {1, 0.5f}};
    if (gameInstances.size() > 2) {
        const bool isRight =
            lane.player == Player::RED || lane.player == Player::GREEN || lane.player == Player::BLUE2;
        camera.viewport.min.x = isRight ? 0.5f : 0;
        camera.viewport.size.x = 0.5f;
        // Adds to the camera's present value, so this must run just once for each lane.
        camera.halfHeight += cameraZoomOutForMoreThanTwo;
        verticalLine->SetActive(true);
    }
    if (!isTop) return;
    camera.object.SetLocalEuler({0, 0, 180});
    // They hang on the camera, and must stay above the tower.
    for (const Ref<Object>& point : {lane.leftBirdRespawnPos, lane.rightBirdRespawnPos}) {
        // The camera's half turn would swing the points below it. Negating x and y cancels that: a
        // point at (3, 5) becomes (-3, -5), which the turn brings back to right 3 and up 5.
        const Vec3 place = point->LocalPosition();
        point->SetLocalPosition({-place.x, -place.y, place.z});
    }
}

void ControllerStackJump::Equip(StackJump& lane) {
    lane.stackJumpController = *this;
    lane.brick = brick;
    lane.brickSize = brick->LocalScale();
    lane.cameraMovementTempo = cameraMovementTempo;
    lane.jumpPower = jumpPower;
    lane.fallSpeed = fallSpeed;
    lane.respawnTime = respawnTime;
    lane.perfectScoreDistance = perfectScoreDistance;
    lane.jumpSound = jumpSound;
    lane.scoreSound = scoreSound;
    lane.deathSound = deathSound;
    lane.scorepitchIncreaseRatio = scorepitchIncreaseRatio;
    lane.cpuJumpDistance = cpuJumpDistance;
    lane.cpuSpamProtectTime = cpuSpamProtectTime;
    lane.difficulty = GetDifficultyInterval();
    // Comes last, since Init passes fallSpeed on to the bird's body. The lane holds copies, so a
    // later change to the controller's values doesn't reach it.
    lane.Init();
}

void ControllerStackJump::Initialize() {
    LevelController::Initialize();
    if (const auto row = Row()) delayBetweenEachSpawn = brickSpawnDelays.at(*row);
    timeLeftTillNextSpawn = RastelFramework::Random(delayBetweenEachSpawn);
}

// The bricks stop with it, or they would knock off birds that can't jump any more.
void ControllerStackJump::GameFinished(float victoryScreenDelay) {
    LevelController::GameFinished(victoryScreenDelay);
    for (BrickStackJump* sliding : object.AllInChildren<BrickStackJump>()) sliding->StopSliding();
}

void ControllerStackJump::OnFrame() {
    if (!inited || gameWon()) return;
    // The check comes before the subtraction, so a wait that runs out in this frame spawns in the
    // next one.
    if (timeLeftTillNextSpawn <= 0) {
        SpawnBricksForEveryone();
        timeLeftTillNextSpawn = RastelFramework::Random(delayBetweenEachSpawn);
    }
    timeLeftTillNextSpawn -= TheWorld().clock.delta;
}

void ControllerStackJump::SpawnBricksForEveryone() {
    Random& random = TheWorld().random;
    // Side, double and slide time are drawn once, outside the loop, to keep the lanes equal.
    const bool isRightSide = random.Int(0, 2) == 1;
    // With a chance of 30, a draw of 29 gives a double and 30 doesn't; a chance of 0 gives none.
    const bool isDouble = doubleSpawnChance > float(random.Int(0, 100));
    const float slideTime = RastelFramework::Random(brickMovementTime);
    for (const Ref<StackJump>& lane : gameInstances) {
        lane->SpawnNewBrick(slideTime, isRightSide, false);
        // The upper half comes second, as it takes the lane's lastBrick for its lower half.
        if (isDouble) lane->SpawnNewBrick(slideTime, isRightSide, true);
    }
}

StackJump* ControllerStackJump::LaneOf(Player seat) const {
    for (const Ref<StackJump>& lane : gameInstances)
        if (lane->player == seat) return lane.Get();
    return nullptr;
}

void ControllerStackJump::Jump(Player seat) {
    // A seat without a lane gets nullptr from LaneOf, and its press is ignored.
    if (StackJump* lane = LaneOf(seat)) lane->Jump();
}

} // namespace Ostrevan::Brisolas::CakeTower
