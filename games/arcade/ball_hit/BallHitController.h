// Ducks spin at both ends of a pool and squirt at a beach ball. Who has touched it last when it crosses the
// far line scores. This sets the pool up for the count of players, restarts after a goal and times the
// computer's shots.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::BallHit {

class BeachBallHandler;
class CannonMovementHandler;
class CannonSettings;

class BallHitController : public LevelController {
public:
    static inline PerWorld<Ref<BallHitController>> Instance;

    // Seconds: from a goal until the cannons turn back; of that turn, and until the ball is back; from the
    // winning goal to the victory screen.
    float timeToRestartMatch = 0, timeToReArmCannon = 0, winScreenCallbackTime = 1.2f;
    Vec2 delayValue{0.17f, 0.45f}; // the two waits of a computer shot that is meant to miss

    // For each seat: what turns, the group around it, and what shoots.
    Ref<Object> redCannon, blueCannon, greenCannon, yellowCannon, red2Cannon, blue2Cannon;
    Ref<Object> redPlayerObject, bluePlayerObject, greenPlayerObject, yellowPlayerObject, red2PlayerObject,
        blue2PlayerObject;
    Ref<CannonSettings> redPlayerController, bluePlayerController, greenPlayerController,
        yellowPlayerController, red2PlayerController, blue2PlayerController;
    Ref<CannonSettings> cpuPlayer;
    Ref<CannonMovementHandler> cannonMovementHandler;
    Ref<BeachBallHandler> beachBallHandler;

    Ref<Object> pool; // narrow in the template; it gets its full width with four seats
    Ref<Object> blueGoalStripe, redGoalStripe, greenGoalStripe, yellowGoalStripe;
    std::vector<Ref<Object>> playersGoalStripeList;
    Ref<Particles> bottomGoalScoreEffect, topGoalScoreEffect;
    float winEffectScaleSize = 1;
    std::vector<SoundRef> bulletHitWall, bulletHitBeachBall, beachBallShrinkAudio;

    bool canRoll = true; // the computer may decide on another shot

    struct SeatCannon {
        Ref<Object> cannon, group;
        Ref<CannonSettings> settings;
    };
    SeatCannon CannonOf(Player player) const;
    // Buttons come through here, since a left-handed player's lies in another seat's corner.
    void Press(Player player);

    void OrganizePlayerCannons();
    void RestartMatch();
    void PlayGoalEffect(Player scoringPlayer);
    void ColorWinEffect(Player playerColor);
    void PlayBulletEffects(bool isWall);
    void PlayBallEffect();

    // Schedules the computer's shot: the later it leaves, the further the cannon has turned past the ball.
    void CpuConfig(bool offAngle, bool missing, float delay = 0);
    Routine ResetRollTimer();
    Routine MissingShotDelay(float delayTime);

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void RemoveCannons(std::initializer_list<Player> players);
    void ShowLastTouch();
    Particles& GoalEffectOf(Player player) const;
    Routine ShootForComputerIn(float seconds);
    Routine RestartMatchRoutine();
    Routine ReColorGoalStripe();
};

inline BallHitController& Rules() { return **BallHitController::Instance; }

} // namespace Ostrevan::Brisolas::BallHit
