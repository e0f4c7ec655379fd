// Cake tower: each seat has a lane on a split screen, in which a bird hops onto the layers (bricks) that
// slide in. All lanes get the same bricks at the same moments.
#pragma once

#include "games/arcade/stack_jump/StackJump.h"
#include "runtime/ui/Element.h"

namespace Ostrevan::Brisolas::CakeTower {

class ControllerStackJump : public LevelController {
public:
    // ---- Set in the template ----
    Ref<Object> stackJumpGameTemplate, brick;
    // Rows for Easy, Medium and Hard. People among themselves play Medium.
    std::vector<Vec3> brickSizes;
    std::vector<Vec2> brickMovementTimes, brickSpawnDelays; // seconds, from and to
    std::vector<float> jumpPowers, fallSpeeds;              // the bird's impulse and gravity scale
    float cameraMovementTempo = 0, cameraZoomOutForMoreThanTwo = 0;
    float scorepitchIncreaseRatio = 0;
    float respawnTime = 0;
    float perfectScoreDistance = 0;
    float cpuSpamProtectTime = 0;
    Vec2 cpuJumpDistance; // for a slide of no time, and of a second or more
    SoundRef jumpSound, scoreSound, deathSound;
    Ref<Object> verticalLine;
    std::vector<Ref<Element>> scorePlaces; // beside the seats' buttons
    float doubleSpawnChance = 0;           // percent

    // ---- The game as it runs. A difficulty without a row keeps what the template says here ----
    Vec2 delayBetweenEachSpawn, brickMovementTime;
    float jumpPower = 0, fallSpeed = 0;
    float timeLeftTillNextSpawn = 0;
    std::vector<Ref<StackJump>> gameInstances;

    void Jump(Player seat);
    void Score(Player seat) { IncreasePlayerScore(seat); }
    void SpawnGames();
    void SpawnBricksForEveryone();
    StackJump* LaneOf(Player seat) const;

    void OnCreated() override;
    void OnStarted() override;
    void Initialize() override;
    using LevelController::GameFinished;
    void GameFinished(float victoryScreenDelay = 0) override;
    void OnFrame() override;

private:
    std::optional<std::size_t> Row() const;
    void SplitScreen(StackJump& lane);
    void Equip(StackJump& lane);
};

} // namespace Ostrevan::Brisolas::CakeTower
