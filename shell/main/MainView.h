// The menus around the games: home, the list, and the ways into a game and back. It stands in the main scene
// for the whole run.
//
//   MainView::instance->Home();
//   MainView::instance->OpenGamesList(2);
#pragma once

#include "frames/GameInfo.h"
#include "runtime/base/DateTime.h"
#include "runtime/object/Component.h"
#include "shell/IReferencesUpdater.h"
#include "shell/host/Menus.h"

class Graphic;

namespace Ostrevan::Brisolas::Main {

class PlayerScoreBar;

class MainView : public Component, public Game::Menus, public Shared::Views::IReferencesUpdater {
public:
    static inline PerWorld<Ref<MainView>> instance;

    static constexpr const char* INTERSTITIAL_PLACEMENT = "GameFinished";
    static constexpr float INTERSTITIAL_INTERVAL = 90;           // seconds from an advert to the next one
    static constexpr float INTERSTITIAL_HOUSE_AD_INTERVAL = 300; // between two of our own

    Ref<Object> container;        // what is behind the menus, switched off during a game
    Ref<Graphic> ground, pattern; // in it
    Ref<PlayerScoreBar> playerScoreBar;
    void UpdateReferences() override;

    // ---- The screens ----
    // By the loader, once everything is there.
    void Initialize();
    void Home();
    // 0 keeps the count that the list had, with its place and its counters.
    void OpenGamesList(int playersCount);
    void OpenSettings();
    void OpenAppStore();
    void Show(bool visible) { container->SetActive(visible); }

    // ---- Into a game and back ----
    void StartGame(const GameInfo& gameInfo, int playersCount) { Run(StartGameCo(gameInfo, playersCount)); }
    Routine StartGameCo(GameInfo gameInfo, int playersCount);
    // The cover hides the screen when this begins. At most one thing is asked of people after a game: stars,
    // or an advert.
    Routine ReturnFromGameCo(bool triggerRateApp) override;
    Routine ShowAdRoutine();
    void UpdatePlayerScore(Shared::NPlayers::Player winner);
    void UpdatePlayerScore(const std::vector<Shared::NPlayers::Player>& winners) override;

    void OnCreated() override;
    void OnDestroyed() override;
    void OnAppPaused(bool paused) override;

private:
    static void PlayMusic();
    void InterstitialIsOver(bool success, const std::string& info);
    void HouseAdIsOver() { isAdOver_ = true; }

    DateTime adLastShownAt;      // UTC; "never" until one has been shown
    DateTime houseAdLastShownAt; // the first one comes a while after the start
    bool isAdOver_ = false, hasAdShown_ = false;
};

} // namespace Ostrevan::Brisolas::Main
