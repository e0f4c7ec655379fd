// Two sides of two wobbly kickers, seen from the side, with one button each. Every point is played in another
// mode, with its own ball, goals and place.
#pragma once

#include "games/common/Game.h"

#include <map>
#include <optional>

namespace Ostrevan::Brisolas::SoccerPhysics {

class SoccerPhysicsBall;
class SoccerPhysicsBot;
class SoccerPhysicsGoal;
class SoccerPhysicsKicker;

enum class SoccerPhysicsMode { BASKET, FOOTBALL, SOCCER, VOLLEY, SQUARE };
ENUM_NAMES(SoccerPhysicsMode, BASKET, FOOTBALL, SOCCER, VOLLEY, SQUARE)

// What the controller drives between points.
class ISoccerPhysicsResettable {
public:
    virtual ~ISoccerPhysicsResettable() = default;
    virtual void Initialize() = 0; // play starts
    virtual void Register() = 0;
    virtual void Reset() = 0; // back to the starting pose
};

class SoccerPhysicsController : public LevelController {
public:
    struct GameMode {
        SoccerPhysicsMode mode = SoccerPhysicsMode::SOCCER;
        Ref<Object> ball; // the model
        Ref<SoccerPhysicsGoal> leftGoal, rightGoal;
        Ref<Object> leftGoalPivot, rightGoalPivot; // where the aim assist aims
    };
    // A circle that turns with a computer kicker. A ball inside makes it jump.
    struct TriggerParameters {
        float triggerRadius = 0;
        Vec2 radiusCenterOffset;
    };
    struct BotSetting {
        Difficulty difficulty = Difficulty::Easy;
        std::vector<TriggerParameters> parameters;
        float jumpCooldown = 0;
    };

    static inline PerWorld<Ref<SoccerPhysicsController>> instance;
    static inline PerWorld<Event<SoccerPhysicsMode>> onModeSelected;

    // ---- What the template sets ----
    std::vector<GameMode> gameModes;
    std::vector<BotSetting> botSettings;
    bool isUsingButtons = true; // else the halves of the screen are the buttons
    Ref<Object> closeButton;
    float defaultAimAssistRatio = 0; // between people
    Vec3 aimAssistRatio;             // against Easy, Medium and the rest
    float audioRepeatDelay = 0.1f;
    float slowMotionTimeScale = 0.3f;
    float resetDuration = 1.5f; // unscaled seconds
    float ballXAxisSpawnOffset = 0, ballXLimit = 6, ballStartDirectionVelocity = 0;
    Vec2 ballStartPosition;
    Ref<SoccerPhysicsKicker> leftSidePlayer1, leftSidePlayer2, rightSidePlayer1, rightSidePlayer2;
    Ref<SoccerPhysicsBot> kickerBot, goalKeeperBot;
    Ref<Object> trailHolder;
    Ref<Object> groundLimit; // a slow ball below it is pushed up
    SoundRef goalSound, ballHitPlayerSound, ballHitFloorSound, ballHitPostSound, ballOutSound,
        playerJumpSound;

    // ---- The match as it runs ----
    Ref<SoccerPhysicsBall> ball;
    Ref<SoccerPhysicsGoal> currentLeftGoal, currentRightGoal;
    Vec2 leftGoalPivot, rightGoalPivot;
    std::map<Player, Event<>> OnButtonPress, OnButtonRelease;
    Event<> onGoal, onBallOut;
    std::optional<Player> scorer; // of the point that has just ended

    SoccerPhysicsMode CurrentMode() const { return gameModes.at(std::size_t(lastModeLoaded)).mode; }
    bool IsPointOver() const { return resetCooldown || ballWentOut; }
    Object& GetBallTransform() const;
    float GetAimAssistRatio() const;
    Difficulty GetDifficulty() const { return gameView()->difficulty(); }

    void AddResettable(ISoccerPhysicsResettable& resettable) { resettables.push_back(&resettable); }
    // A kicker of that side has touched the ball.
    void ChangeGoalColor(bool isLeft, Player player);
    void HandleGoal(bool isLeftGoal, const std::vector<Ref<Particles>>& particles, Color color);
    // Not during the countdown, and no clip twice in a short while.
    void PlayAudio(const SoundRef& clip);
    void StartBotsJump();
    void HandleSlowMotion(bool state);
    // Sets up the next point.
    void Reset();

    void OnRedPress() { OnButtonPress.at(Player::RED).Invoke(); }
    void OnYellowPress() { OnButtonPress.at(Player::YELLOW).Invoke(); }
    void OnBluePress() { OnButtonPress.at(Player::BLUE).Invoke(); }
    void OnGreenPress() { OnButtonPress.at(Player::GREEN).Invoke(); }
    void OnRedRelease() { OnButtonRelease.at(Player::RED).Invoke(); }
    void OnYellowRelease() { OnButtonRelease.at(Player::YELLOW).Invoke(); }
    void OnBlueRelease() { OnButtonRelease.at(Player::BLUE).Invoke(); }
    void OnGreenRelease() { OnButtonRelease.at(Player::GREEN).Invoke(); }

    void Initialize() override;
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    static bool IsEveryoneForThemselves() { return gameView()->playersCount() == 4; }
    void StartGameMode(bool start);
    void SetInitialGoalColor();
    void ReadScreenHalves();
    void ChangeLeftPlayerPosition();
    void ChangeRightPlayerPosition();
    Routine StopSlowMotionRoutine();

    std::vector<int> gameModesIndex; // not yet drawn
    int lastModeLoaded = 0;
    bool changeGameMode = true;
    bool resetCooldown = false, ballWentOut = false, wasLastGoalInLeft = false;
    // Who of the left side, and of the right, has touched the ball last.
    Player currentLeftGoalPlayer = Player::RED, currentRightGoalPlayer = Player::BLUE;
    std::vector<ISoccerPhysicsResettable*> resettables;
    std::map<SoundRef, double> audioRecord;
};
RECORD_FIELDS(SoccerPhysicsController::GameMode, mode, ball, leftGoal, rightGoal, leftGoalPivot,
              rightGoalPivot)
RECORD_FIELDS(SoccerPhysicsController::TriggerParameters, triggerRadius, radiusCenterOffset)
RECORD_FIELDS(SoccerPhysicsController::BotSetting, difficulty, parameters, jumpCooldown)

} // namespace Ostrevan::Brisolas::SoccerPhysics
