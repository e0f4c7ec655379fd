/*
 * Takes a match from the countdown to the victory screen. OnStarted clears the scores and calls
 * Start, which settles the difficulty and hands Initialize to the countdown; Initialize then opens
 * the input. Score changes pass through Decide, which adapts the difficulty and may finish the
 * game. Each way of finishing ends in Finish, and the finished flag kept by GameView makes later
 * scores and endings count for nothing.
 */
#include "frames/LevelController.h"

#include "runtime/object/Describe.h"
#include "shared/log/Log.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::NPlayers {

DESCRIBE(LevelController, Component) {
    // Content sets these fields by name, so the odd spellings are part of its format: whoever
    // renames one has to change the content as well.
    FIELDS(scoreToWin, gameRotationSinglePlayer, gameRotationMultiplayerPlayer, turnDuration,
           difficultyInvervalEasy, difficultyInvervalMedium, difficultyInvervalHard, difficultyInvervalOnline,
           differenceOfScoreForExtremeDifficulty, difficultyRandomVariationPercentage);
    MAY_BE_NONE(playerControlsOpponent);
}

// ---- The start ----

void LevelController::OnStarted() {
    if (!*GameView::instance) {
        Log::Warning("GameView.instance is null");
        return;
    }
    // Comes before Start, because the difficulty worked out there depends on the lead of RED over
    // BLUE.
    scores().Reset();
    Start(true);
}

void LevelController::Start(bool drawsDifficulty) {
    SetGameWon(false);
    // These two are read first: the interval below depends on difficultySetting, and the
    // opponent's controls and the rotation depend on isVsComputer.
    isVsComputer = gameView()->playingAgainstBot();
    difficultySetting = gameView()->difficulty();
    if (drawsDifficulty) {
        const Vec2 interval = GetDifficultyInterval();
        // Stays the same for the whole match; CalculateDifficulty moves difficultyRandom around
        // it.
        difficultyRandomSelectedAtStart = TheWorld().random.Float(interval.x, interval.y);
    }
    CalculateDifficulty();
    SetControlliCPU();
    gameRotation = isVsComputer ? gameRotationSinglePlayer : gameRotationMultiplayerPlayer;
    gameView()->ShowCountdown(gameRotation, {this, &LevelController::Initialize});
}

void LevelController::Initialize() {
    SetCanTap(true);
    inited = true;
    ShowExit(true);
}

// ---- Scores ----

bool LevelController::HasGameView() const {
    if (*GameView::instance) return true;
    Log::Warning("Controller/GameView instance null, so not doing anything.");
    return false;
}

// The result says whether the game is decided, even when `finishes` is false; then the caller has
// to end the game, for instance in its victory callback. The difficulty comes first, so it already
// fits the last score when GameFinished runs.
bool LevelController::Decide(bool isDecided, bool finishes, float victoryScreenDelay,
                             DifficultyCalculationType type) {
    if (type != DifficultyCalculationType::None) CalculateDifficulty(type);
    if (isDecided && finishes) GameFinished(victoryScreenDelay);
    return isDecided;
}

bool LevelController::UpdatePlayerScore(Player player, double newScore, bool callVictoryCallbackAutomatically,
                                        VictoryCallback victoryCallback, float victoryScreenDelay,
                                        DifficultyCalculationType difficultyCalculationType) {
    if (!HasGameView()) return false;
    if (gameWon()) return true;
    gameView()->UpdateScore(player, newScore);
    if (!Decide(newScore >= scoreToWin, callVictoryCallbackAutomatically, victoryScreenDelay,
                difficultyCalculationType))
        return false;
    victoryCallback(player);
    return true;
}

bool LevelController::IncreasePlayerScore(Player player, Points pointsToAdd,
                                          bool callVictoryCallbackAutomatically,
                                          VictoryCallback victoryCallback, float victoryScreenDelay,
                                          DifficultyCalculationType difficultyCalculationType) {
    if (!HasGameView()) return false;
    // UpdatePlayerScore checks this too, but its argument is worked out before the call: without
    // this line, points would still be added after the win.
    if (gameWon()) return true;
    return UpdatePlayerScore(player, scores().Increase(player, pointsToAdd), callVictoryCallbackAutomatically,
                             std::move(victoryCallback), victoryScreenDelay, difficultyCalculationType);
}

bool LevelController::DecreasePlayerScore(Player player, long long pointsToRemove,
                                          bool callVictoryCallbackAutomatically,
                                          VictoryCallback victoryCallback, float victoryScreenDelay,
                                          DifficultyCalculationType difficultyCalculationType,
                                          bool invertVictoryCondition) {
    if (gameWon()) return true;
    const double score = scores().Decrease(player, pointsToRemove);
    gameView()->UpdateScore(player, score);
    // Not just equal to zero: taking 2 from a player who has 1 left decides the game too.
    if (!Decide(score <= 0, callVictoryCallbackAutomatically, victoryScreenDelay, difficultyCalculationType))
        return false;
    // With invertVictoryCondition the callback hears of the winner: if RED has lost the last life,
    // it gets RED's opponent.
    if (victoryCallback) victoryCallback(invertVictoryCondition ? PlayerMethods::Invert(player) : player);
    return true;
}

Player LevelController::GetPlayerWithHighestScore() const {
    return scores().GetPlayersWithPosition(gameView()->GetPlayersPlaying(), true).at(0).first;
}

long long LevelController::GetDifferenceInScores() const {
    return scores().Get(Player::RED) - scores().Get(Player::BLUE);
}

// ---- The end ----

void LevelController::Finish(float victoryScreenDelay, Callback<void()> showVictoryScreen) {
    if (gameWon()) {
        Log::Info("Game already finished");
        return;
    }
    // Set now and not after the delay, so that points scored while the victory screen is awaited
    // change nothing and a second ending stops above.
    SetGameWon(true);
    SetCanTap(false);
    ShowExit(false);
    // On the dispatcher, as a game may switch its controller off meanwhile; only a game that is gone shows
    // none.
    Utils::ThreadUtil::CallLater(victoryScreenDelay, [controller = Ref<Component>(*this), showVictoryScreen] {
        if (controller) showVictoryScreen();
    });
}

void LevelController::GameFinished(float victoryScreenDelay) {
    Finish(victoryScreenDelay, [] { GameView::instance->ShowVictoryScreen(); });
}

void LevelController::GameFinished(Player winner, float victoryScreenDelay) {
    const bool inTeams = gameView()->playingTeamMatch();
    const auto side = [&](Player player) { return inTeams ? PlayerMethods::Normalize(player) : player; };
    // The scores become 1 for the winning side and 0 for everybody else, since the victory screen
    // goes by scores. In a team match, Normalize makes partners compare equal, so both get 1.
    if (!gameWon()) // a later one takes nobody's win away while the victory screen is awaited
        for (const Player player : ALL_PLAYERS) scores().Set(player, side(player) == side(winner));
    GameFinished(victoryScreenDelay);
}

// Leaves the scores as they are; the state given here tells the screen how the game ended.
void LevelController::GameFinishedSingle(GameFinishedState state, float victoryScreenDelay) {
    Finish(victoryScreenDelay, [state] { GameView::instance->ShowVictoryScreenSinglePlayer(state); });
}

void LevelController::TurnTimerCompleted() {
    Log::Error("LevelController.TurnTimerCompleted is not implemented");
}

// ---- Difficulty ----

Vec2 LevelController::GetDifficultyInterval() const {
    // Relies on Online being the last valid value of the enum.
    if (difficultySetting > Difficulty::Online)
        Log::Warning("Invalid difficultySetting: " + std::string(NameOf(difficultySetting)));
    return OfDifficulty(difficultySetting, difficultyInvervalEasy, difficultyInvervalMedium,
                        difficultyInvervalHard, difficultyInvervalOnline, Vec2());
}

// Keeps two strengths, of which difficultyCalculated picks one: difficultyRandom online,
// difficultyValue otherwise. The first stays near the draw made at the start, the second may use
// the whole interval. A type other than Variable and Random changes neither and just renews the
// inverses.
void LevelController::CalculateDifficulty(DifficultyCalculationType type) {
    const Vec2 interval = GetDifficultyInterval();
    const auto vary = [&](float part) {
        // Kept within the interval. With {0.5, 0.75}, a start value of 0.7 and a variation of 0.2,
        // part 1 gives 0.9, cut to 0.75, and part -1 gives 0.5.
        difficultyRandom =
            std::max(interval.x, std::min(interval.y, difficultyRandomSelectedAtStart +
                                                          difficultyRandomVariationPercentage * part));
    };
    if (type == DifficultyCalculationType::Variable) {
        const long long lead = GetDifferenceInScores();
        vary(DifficultyForLead(lead, differenceOfScoreForExtremeDifficulty, {-1, 1}));
        difficultyValue = DifficultyForLead(lead, differenceOfScoreForExtremeDifficulty, interval);
    } else if (type == DifficultyCalculationType::Random) {
        vary(TheWorld().random.Float(-1, 1));
        difficultyValue = TheWorld().random.Float(interval.x, interval.y);
    }
    difficultyRandomInverse = 1 - difficultyRandom;
    difficultyValueInverse = 1 - difficultyValue;
}

// Has no effect on difficultyCalculated in online mode, which reads difficultyRandom. Elsewhere it
// lasts until the next Variable or Random calculation, and a score change makes one unless told
// None.
void LevelController::SetDifficulty(float value) {
    difficultyValue = value;
    difficultyValueInverse = 1 - value;
}

void LevelController::SetControlliCPU(bool value) {
    // Content may leave this out, as for a game without controls for an opponent.
    if (playerControlsOpponent) playerControlsOpponent->SetActive(value);
}

} // namespace Ostrevan::Shared::NPlayers
