// The host of the running game, as games see it: who plays, how hard, and everything around the game itself,
// from the countdown to the victory screen. There is one for the whole run:
//
//   GameView::instance->ChangeTurn(Player::BLUE);
//
// What the base cannot do by itself is logged as an error and answered with something neutral.
#pragma once

#include "frames/Difficulty.h"
#include "frames/Scores.h"
#include "runtime/object/Component.h"
#include "runtime/object/World.h"

class JoystickMobile;

namespace Ostrevan::Shared::NPlayers {

class GameJoystickView;
class GameTurnView;

// How a game for one person alone ended.
enum class GameFinishedState { PLAYER_WIN, BOT_WIN, TIE, SINGLE_WIN, SINGLE_LOSE, SINGLE_GAME_OVER };
ENUM_NAMES(GameFinishedState, PLAYER_WIN, BOT_WIN, TIE, SINGLE_WIN, SINGLE_LOSE, SINGLE_GAME_OVER)

class GameView : public Component {
public:
    static inline PerWorld<Ref<GameView>> instance;

    // The way around the table in which turns go.
    static const std::vector<Player> DEFAULT_PLAYERS_ORDER;

    Color blueColor, blueBackgroundColor, redColor, redBackgroundColor;
    Color greenColor, greenBackgroundColor, yellowColor, yellowBackgroundColor;

    // ---- What is being played ----
    Scores& scores() { return _scores; }
    virtual Difficulty difficulty() const { return _difficulty; }
    virtual void SetDifficulty(Difficulty difficulty) { _difficulty = difficulty; }
    // 1 to 4, or TEAM_MATCH.
    virtual int playersCount() const { return _playersCount; }
    virtual void SetPlayersCount(int count) { _playersCount = count; }
    virtual bool playingTeamMatch() const { return _playingTeamMatch; }
    virtual void SetPlayingTeamMatch(bool playing) { _playingTeamMatch = playing; }
    virtual bool playingAgainstBot() const { return _playingAgainstBot; }
    virtual void SetPlayingAgainstBot(bool playing) { _playingAgainstBot = playing; }
    // The game is over, or is being left.
    virtual bool finished() const { return _finished; }
    virtual void SetFinished(bool finished) { _finished = finished; }
    virtual std::string gameId();

    // ---- Seats and turns ----
    virtual bool IsPlayerPlaying(Player player);
    virtual bool IsPlayerBot(Player player);
    std::vector<Player> GetPlayersPlaying();
    // The next one who plays; the same again if nobody else does.
    virtual Player GetNextPlayerInTurnCycle(Player player);
    Player GetNextPlayerInTurnCycle(const std::vector<Player>& playersOrder, Player player);
    // Who begins: another one each time it is asked.
    virtual Player GetNextStartingPlayer();
    // Shows whose turn it is.
    virtual void ChangeTurn(Player player);
    virtual void StartTurnTimer(Player player, float duration, Callback<void()> onCompleted);
    virtual void StopTurnTimer();
    virtual void PrepareTurnTimer();

    // ---- The course of a game ----
    // Counts down, turned by some degrees towards the players, then lets them play and calls back.
    virtual void ShowCountdown(float gameRotation, Callback<void()> initialize);
    virtual void StopCountdown();
    virtual void MakeCountdownClickThrough();
    // Draws who begins, in place of the countdown, then lets them play and calls back.
    virtual void ShowPlayerStartSelection(Callback<void(Player)> onSelected);
    // Both end the game. Controllers call them when they finish; games rarely do.
    virtual void ShowVictoryScreen();
    virtual void ShowVictoryScreenSinglePlayer(GameFinishedState state);
    // Leaves the game before its end.
    virtual void Exit();

    // ---- Scores ----
    // Partners share the score.
    virtual void UpdateScore(Player player, double score);
    virtual void UpdateScoreSingle(double score);
    virtual void ShowUIScore(bool show);

    // ---- Controls ----
    virtual void ShowCloseButton(bool show);
    // Greys a seat's button or gives it back. A greyed one stays so through a countdown or the draw of who
    // begins.
    virtual void SetButtonActive(Player player, bool active);
    virtual void SetJoystickActive(Player player, bool active);
    virtual Ref<JoystickMobile> GetJoystickMobile(Player player);

    virtual void PlaceUIExitAtTop();
    virtual void PlaceUIExitAtBottom();
    virtual void PlaceUIExitAtBottomCenter();
    virtual void PlaceUIScoreAtTop();
    virtual void PlaceUIScoreAtTopCenter();
    virtual void PlaceUIScoreAtBottom();

    // ---- Adverts ----
    virtual void ShowBannerAd();
    virtual bool IsRewardedAdReady();
    virtual void ShowRewardedAd(Callback<void(bool success, const std::string& info)> callback);
    virtual void ShowHouseAd(int countdownSeconds, Callback<void()> callback);

    // ---- The views of the seats introduce themselves ----
    virtual void InitTurnView(GameTurnView& view);
    virtual void InitGameJoystickView(GameJoystickView& view);

    void OnCreated() override;
    void OnAppQuits() override { quits_ = true; }
    void OnDestroyed() override;

protected:
    Scores _scores;
    Difficulty _difficulty = Difficulty::Medium;
    bool _playingTeamMatch = false, _playingAgainstBot = false;
    bool _finished = false;
    int _playersCount = 0;

private:
    void NotImplemented(std::string_view operation) const;

    bool quits_ = false;
};

} // namespace Ostrevan::Shared::NPlayers
