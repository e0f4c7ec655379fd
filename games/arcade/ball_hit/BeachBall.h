// The beach ball, and all that decides a goal.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::BallHit {

class PartyLook;

inline constexpr Player NOBODY{};

// On the trigger behind a goal line.
class GoalBehaviour : public Component {
public:
    bool isRed = false; // the bottom goal, at RED's end

    bool ValidateGoalColor() const { return isRed; }
};

class BeachBallHandler : public Component {
public:
    // Out of play nothing touches it: Scored, it has sunk, after the winning goal for good; Waiting, it is
    // soon back in the middle.
    enum class State { InPlay, Scored, Waiting };

    Ref<Object> spawnPos, ballIcon;
    Ref<Body> body;
    Ref<Collider> collider;
    Ref<PartyLook> look;
    std::vector<Player> topSidePlayers; // they defend the top goal
    float timeToScaleDown = 0, timeToScaleBack = 0;
    // A hit turns the picture by spinValue times rotationFriction degrees.
    float spinDuration = 1, spinValue = 30, rotationFriction = 1;
    Curve animationCurve;

    Player lastPlayerTouch = NOBODY;
    Ref<Particles> trailParticle;
    float timerThreshold = 0; // seconds until it is back in the middle
    float targetRotationValue = 0;

    bool IsInPlay() const { return state_ == State::InPlay; }
    void Touch(Player player);
    void GoalBehaviour(const Collider& trigger);
    void ProcessGoal(Player scoringPlayer, bool isTopGoal);
    void RestartMatch();
    void TurnLeft() { Turn(1); }
    void TurnRight() { Turn(-1); }

    void OnStarted() override;
    void OnCollisionBegan(const Contact& contact) override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    void Enter(State state);
    void Turn(float direction);
    Routine RestartCoolDown();

    State state_ = State::InPlay;
    double touchedAt_ = -1; // the physics step of the last touch, and how many came in it
    int touches_ = 0;
};

// Catches a ball that has got out of the pool: at an end that is a goal, at a side it is put back.
class BallSafeguard : public Component {
public:
    Ref<Object> ball, topLeftCorner, topRightCorner, bottomLeftCorner, bottomRightCorner;

    Vec2 topLeft, topRight, bottomLeft, bottomRight;
    Ref<BeachBallHandler> beachBallHandler;
    bool ballHasLeft = false;

    static bool IsPointInsideRectangle(Vec2 point, Vec2 topLeft, Vec2 topRight, Vec2 bottomLeft,
                                       Vec2 bottomRight);

    void OnStarted() override;
    void OnFrame() override;
};

// A trigger around the ball that helps against the easy computer: whatever of the person's comes near pushes
// the ball up the pool and towards its middle.
class BallSoftCollider : public Component {
public:
    float shootForce = 10;
    Ref<Body> body;

    Ref<Object> beachBall;

    void OnStarted() override;
    void OnTriggerEntered(const Contact& contact) override;
};

} // namespace Ostrevan::Brisolas::BallHit
