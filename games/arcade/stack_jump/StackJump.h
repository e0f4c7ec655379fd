// One seat's lane: its camera, its bird and its tower. It scores landings, brings a bird back that was
// knocked off, and jumps for the computer.
#pragma once

#include "games/arcade/stack_jump/BrickStackJump.h"
#include "games/arcade/stack_jump/CharacterStackJump.h"

namespace Ostrevan::Brisolas::CakeTower {

class ControllerStackJump;
class LaneLook;

class StackJump : public Component {
public:
    // ---- Set in the template ----
    Ref<Object> rightBrickPos, leftBrickPos, screenCenter;
    Ref<Object> leftBirdRespawnPos, rightBirdRespawnPos;
    Ref<Camera> gameCamera;
    Ref<Body> character;
    Ref<Object> touchInput; // switched off: the seats' buttons are the input
    Vec3 brickSpawnOffset;  // of the next brick from its entry point
    Ref<LaneLook> look;

    // ---- Set by the controller ----
    Player player = Player::RED;
    bool isCpu = false;
    Ref<ControllerStackJump> stackJumpController;
    Ref<Object> brick;
    Vec3 brickSize;
    float cameraMovementTempo = 0, jumpPower = 0, fallSpeed = 0, respawnTime = 0;
    float perfectScoreDistance = 0, scorepitchIncreaseRatio = 0, cpuSpamProtectTime = 0;
    Vec2 cpuJumpDistance, difficulty;
    SoundRef jumpSound, scoreSound, deathSound;

    // ---- The game as it runs ----
    bool isDead = false;
    Ref<BrickStackJump> lastBrick;
    int scorePitchMiltiplier = 0;
    float cpuSpamTimeLeft = 0;

    void Init();
    // `movementSpeed` is the seconds that it takes to the centre.
    void SpawnNewBrick(float movementSpeed, bool isRightSide, bool isDoubleBrick);
    void Jump();
    void SuccessfulJump(BrickStackJump& landedOn);
    void FailedJump(BrickStackJump& hitBy);
    void Respawn(float side);
    void MoveCameraToCharacter(float tempo);
    void PlayCpu();
    CharacterStackJump& Bird() const { return *character->object.Get<CharacterStackJump>(); }

    void OnFrame() override {
        if (isCpu) PlayCpu();
    }

private:
    float CenterX() const { return gameCamera->object.Position().x; }
    void ScoreLanding(BrickStackJump& landedOn);
    void ScoreBrick(BrickStackJump& scored);
    void Revive();

    std::vector<Ref<Object>> layers_; // from the bottom
};

} // namespace Ostrevan::Brisolas::CakeTower
