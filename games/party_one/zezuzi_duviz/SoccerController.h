// Disc football: whoever's turn it is drags back from a disc and lets go; the disc is shot and flicks the
// ball. Once everything rests, the next player shoots. A ball in the other side's goal is a point, one in the
// own goal a point for the others.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Game {
class PullHint;
}

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerBall;
class SoccerBot;
class SoccerGoal;
class SoccerPlayer;

class SoccerController : public LevelController {
public:
    // The running game's, which its discs, ball, goals and walls talk to.
    static inline PerWorld<Ref<SoccerController>> instance;
    static const std::vector<Player> PLAYERS_ORDER, PLAYERS_ORDER_TEAM_MATCH;

    // ---- Set in the template ----
    bool isWhiteGoal = false; // the goals don't take their side's colour
    int goalsToWin = 0;       // the same as scoreToWin
    float delayBetweenGoalAndReset = 0, delayBetweenLastGoalAndVictoryScreen = 0;
    float movePlayerDuration = 0, changePlayerColorDuration = 0;
    float changeColorSpeed = 0; // how fast the ground takes the colour of whose turn it is
    // Bodies slower than this (squared) lose speed with each physics step, so that no shot creeps for long.
    float slowSpeedLimit = 0, slowSpeedReduction = 1;
    Ref<Camera> mainCamera;
    Ref<Shaker> cameraShaker;
    Ref<Object> leftWall, rightWall, floor, ceiling;
    std::vector<Ref<SoccerPlayer>> players; // five of the bottom side, then five of the top side
    Ref<SoccerBall> ball;
    std::vector<Ref<Body>> bodies;
    Ref<SoccerGoal> goalTop, goalBottom;
    Ref<SoccerBot> bot;
    Ref<PullHint> hint;
    Ref<Particles> playerHitBallParticle;
    Ref<Object> formations; // each child has a place for each disc of the bottom side
    SoundRef playerHitPlayerSound, playerHitBallSound, ballHitWallSound, playerHitWallSound;
    SoundRef goalSound, ownGoalSound;
    SoundRef pickUpSound, stretchSound, throwSound;

    // ---- The match as it runs ----
    Player currentPlayer = Player::RED;
    bool isHandlingGoal = false;
    bool isResetting = false; // discs and ball return to their places, and nothing that they hit sounds
    int aimingFinger = 0;     // the one that holds a disc

    static bool IsBottom(Player player);
    // Who gets the point for an own goal, unless four play.
    Player Opponent() const { return IsBottom(currentPlayer) ? Player::BLUE : Player::RED; }

    void StartGame(Player startPlayer);
    void ChangeTurn();
    void HandleThrow();
    void HandleGoal();
    void HandleOwnGoal();
    void SetHighlights(bool state);
    // Shows how to shoot to who has not done it yet.
    void OfferHint();
    void PlayHitBallParticle(Vec2 position);
    // The harder the hit, the louder.
    void PlayHit(const SoundRef& sound, const Contact& contact) const;
    // Puts the walls at the edges of the screen.
    void SetLimits();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnDestroyed() override;

private:
    bool IsFourPlayerMatch() const;
    const std::vector<Player>& TurnOrder() const;
    void PlaceDiscs();
    Maybe<SoccerPlayer> NearestDisc(Vec2 point) const;
    void LetPickUp(Maybe<SoccerPlayer> held);
    void ReturnCamera();
    void OpenTurn();
    Routine AfterThrow();
    Routine ClearGoal(Ref<SoccerGoal> goal);
    Routine AfterGoal(bool ownGoal);
    void UpdateGameColors(Player bottom, Player top);
    void UpdateColorsAfterStart();
    void UpdateColorsAfterTurn();
    void ShowFeelings(bool bottomIsHappy);

    float originalCameraSize = 0, cameraVelocity = 0;
    float originalVelocityThreshold = 0;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
