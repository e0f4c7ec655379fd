// The base of a game's rules. It counts down, lets people play, keeps the score and finishes, once:
//
//   class PickController : public LevelController {
//       void OnStarted() override { LevelController::OnStarted(); ... }
//       void PickApple() { if (canTap()) IncreasePlayerScore(Player::RED); }
//   };
//
// The first to reach `scoreToWin` wins by itself. A game that draws who begins asks for that right after the
// start; then no countdown comes, and the game opens its input in the answer, with Initialize if it likes.
// docs/making_a_game.md shows a whole one.
#pragma once

#include "frames/GameView.h"

namespace Ostrevan::Shared::NPlayers {

class LevelController : public Component {
public:
    // ---- What the content may set ----
    int scoreToWin = 0;
    // Degrees by which the countdown is turned.
    float gameRotationSinglePlayer = 0, gameRotationMultiplayerPlayer = 0;
    Ref<Object> playerControlsOpponent; // hidden when the computer plays
    float turnDuration = 0;
    // The computer's strength for each difficulty: from when RED is far behind to when RED is far ahead.
    Vec2 difficultyInvervalEasy{0.1f, 0.4f}, difficultyInvervalMedium{0.5f, 0.75f},
        difficultyInvervalHard{0.75f, 1}, difficultyInvervalOnline;
    int differenceOfScoreForExtremeDifficulty = 5; // at least 1
    float difficultyRandomVariationPercentage = 0.2f;

    // ---- The game as it runs ----
    bool isVsComputer = false;
    Difficulty difficultySetting = Difficulty::Easy;
    float gameRotation = 0;
    bool inited = false; // the countdown has ended
    // 0 is the weakest computer and 1 the strongest.
    float difficultyValue = 0, difficultyValueInverse = 0;
    float difficultyRandomSelectedAtStart = 0, difficultyRandom = 0, difficultyRandomInverse = 0;

    static Ref<GameView> gameView() { return *GameView::instance; }
    static Scores& scores() { return gameView()->scores(); }
    bool gameWon() const { return gameView()->finished(); }
    void SetGameWon(bool won) { gameView()->SetFinished(won); }
    bool playingOnlineMode() const { return difficultySetting == Difficulty::Online; }
    // What computer players go by.
    float difficultyCalculated() const { return playingOnlineMode() ? difficultyRandom : difficultyValue; }
    float difficultyCalculatedInverse() const {
        return playingOnlineMode() ? difficultyRandomInverse : difficultyValueInverse;
    }

    // Whether the game accepts input.
    virtual bool canTap() const { return _canTap; }
    virtual void SetCanTap(bool value) { _canTap = value; }

    // ---- Scores: true when the game is won by this, or was before ----
    using VictoryCallback = Callback<void(Player)>;
    bool UpdatePlayerScore(
        Player player, double newScore, bool callVictoryCallbackAutomatically = true,
        VictoryCallback victoryCallback = {}, float victoryScreenDelay = 0,
        DifficultyCalculationType difficultyCalculationType = DifficultyCalculationType::Variable);
    bool IncreasePlayerScore(
        Player player, Points pointsToAdd = 1.0, bool callVictoryCallbackAutomatically = true,
        VictoryCallback victoryCallback = {}, float victoryScreenDelay = 0,
        DifficultyCalculationType difficultyCalculationType = DifficultyCalculationType::Variable);
    // For games that count lives: who has none left decides the game. The callback hears of that player, or
    // of the opponent.
    bool DecreasePlayerScore(
        Player player, long long pointsToRemove = 1, bool callVictoryCallbackAutomatically = false,
        VictoryCallback victoryCallback = {}, float victoryScreenDelay = 0,
        DifficultyCalculationType difficultyCalculationType = DifficultyCalculationType::Variable,
        bool invertVictoryCondition = false);
    long long GetPlayerScore(Player player) const { return scores().Get(player); }
    double GetPlayerScoreAsDouble(Player player) const { return scores().GetAsDouble(player); }
    Player GetPlayerWithHighestScore() const;
    // By how much RED leads BLUE.
    long long GetDifferenceInScores() const;

    // ---- The end. The victory screen comes after a delay in unscaled seconds ----
    // The scores decide.
    virtual void GameFinished(float victoryScreenDelay = 0);
    // This player wins, with the partner if there is one.
    virtual void GameFinished(Player winner, float victoryScreenDelay = 0);
    // One panel on the whole screen, for a game that RED plays alone.
    virtual void GameFinishedSingle(GameFinishedState state, float victoryScreenDelay = 0);

    // ---- Difficulty ----
    virtual Vec2 GetDifficultyInterval() const;
    void CalculateDifficulty(DifficultyCalculationType type = DifficultyCalculationType::Variable);
    void SetDifficulty(float value);
    // Shows the opponent's controls unless the computer plays, or as told.
    void SetControlliCPU() { SetControlliCPU(!isVsComputer); }
    void SetControlliCPU(bool value);

    // The countdown has ended: opens the input.
    virtual void Initialize();
    virtual void TurnTimerCompleted();
    virtual bool GameHasDoneSomething() { return true; }

    void OnStarted() override;
    void OnDestroyed() override {}

protected:
    // What both frames do at the start. The Italian one draws nothing there: its matches go by their seeds.
    void Start(bool drawsDifficulty);
    virtual void ShowExit(bool show) { gameView()->ShowCloseButton(show); }

    bool _canTap = false;

private:
    bool HasGameView() const;
    void Finish(float victoryScreenDelay, Callback<void()> showVictoryScreen);
    // After a change of the score. Gives back whether the game is decided.
    bool Decide(bool isDecided, bool finishes, float victoryScreenDelay, DifficultyCalculationType type);
};

} // namespace Ostrevan::Shared::NPlayers
