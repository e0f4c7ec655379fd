// The app's host of games: loads one, serves it while it runs, and hands back to the menus. It stands in the
// main scene for the whole run (shell/templates/GameHost.yaml).
//
//   DirirudiZozeRiri::instance->UpdateDifficulty(Difficulty::Hard);
//   co_await DirirudiZozeRiri::instance->StartGameCo(gameInfo, 2);      ends when the game can be seen
//
// The game itself runs from the next frame on. When it has ended, the host calls Menus::ReturnFromGameCo.
#pragma once

#include "frames/GameInfo.h"
#include "frames/seats/SeatHost.h"
#include "runtime/object/Routine.h"
#include "shell/IReferencesUpdater.h"

class Listener;

namespace Ostrevan::Brisolas::Game {

class Countdown;
class GameVictoryView;
class PlayerStartSelection;

class DirirudiZozeRiri : public SeatHost, public Shared::Views::IReferencesUpdater {
public:
    static inline PerWorld<Ref<DirirudiZozeRiri>> instance;

    // ---- What the content may set, in seconds ----
    float delayToShowVictoryScreen = 2; // from the winners' particles to the panels
    float delayToShowNextMedal = 0.25f;
    float durationVictoryScreenCompleted = 3;

    // ---- Its own interface, switched on while a game is there ----
    Ref<Object> container; // the child "Container"
    Ref<Countdown> countdown;
    Ref<PlayerStartSelection> playerStartSelection;
    void UpdateReferences() override;

    // ---- For the menus ----
    // With a game that cannot be loaded it brings the menus back itself. Throws while another one runs.
    Routine StartGameCo(Main::GameInfo gameInfo, int playersCount);
    void UpdateDifficulty(Difficulty difficulty) { SetDifficulty(difficulty); }
    // The host's own interface.
    void Show(bool visible) { container->SetActive(visible); }
    // Ends the game as a finished one, without a victory screen.
    void EndGame(bool triggerRateApp);
    // The game that runs or ran last, and its objects, none between games.
    const Main::GameInfo& gameInfo() const { return _gameInfo; }
    Ref<Object> game() const { return _game; }

    // ---- For games, through GameView ----
    // What has finished doesn't begin any more: its countdown or draw ends.
    void SetFinished(bool finished) override;
    void ShowBannerAd() override;
    void ShowCountdown(float gameRotation, Callback<void()> initialize) override;
    void StopCountdown() override {}
    void MakeCountdownClickThrough() override;
    void ShowPlayerStartSelection(Callback<void(Player)> onSelected) override;
    void ShowVictoryScreen() override;
    void ShowVictoryScreenSinglePlayer(GameFinishedState state) override;
    void Exit() override;
    // Everybody finds the exit and the scores where the in-game interface puts them.
    void PlaceUIExitAtTop() override {}
    void PlaceUIScoreAtTop() override {}
    void PlaceUIScoreAtBottom() override {}

    void InitVictoryView(GameVictoryView& view);

    void OnCreated() override;
    void OnStarted() override;
    void OnLateFrame() override;

private:
    enum class Ending { Finished, Quit };
    using Places = Scores::Table<int>;

    Player DrawStartingPlayer() override;
    std::string DifficultyName() const;
    bool BeginEnd();
    void NotePlaces(const Places& places) const;
    void HideBannerAd();
    void SwitchInteractionOffSoon();
    void SwitchInteractionOn();
    GameVictoryView& PanelOf(Player player) const;
    void LayOutVictory(Places& places);
    Routine VictoryRoutine(Places places);
    Routine EndGameRoutine(Ending ending, bool triggerRateApp);

    Main::GameInfo _gameInfo;
    Ref<Object> _game;
    RoutineHandle switchingOff_;
    std::map<Player, Ref<GameVictoryView>> victoryViewsByPlayer;
    float gameStartedAt = 0; // in seconds that people spent in the app
    Ref<Listener> loaderAudioListener;
    bool isEnding_ = true; // there is nothing to end yet
};

} // namespace Ostrevan::Brisolas::Game
