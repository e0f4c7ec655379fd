/*
 * Moves people between the menus and a game while the loader's cover hides each change.
 * StartGameCo closes the popups, switches the container off and hands over to the game's host;
 * ReturnFromGameCo undoes this and asks for stars or tries an advert before the list is seen.
 * Adverts report back through callbacks that set isAdOver_, which ShowAdRoutine waits for. The
 * menus reach the game side through Game::menus, set on creation and cleared on destruction.
 */
#include "shell/main/MainView.h"

#include "framework/sound/MusicManager.h"
#include "popups/PopupManager.h"
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"
#include "shared/ads/AdsManager.h"
#include "shared/log/Log.h"
#include "shared/models/OstrevanApp.h"
#include "shared/models/RateApp.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/ApplicationUtil.h"
#include "shared/utils/Now.h"
#include "shell/adverts/HouseAdPopupView.h"
#include "shell/host/DirirudiZozeRiri.h"
#include "shell/loader/LoaderView.h"
#include "shell/main/PlayerScoreBar.h"
#include "shell/menus/GamesListPopupView.h"
#include "shell/menus/HomePopupView.h"
#include "shell/rate/RateAppV5PopupView.h"
#include "shell/settings/SettingsPopupView.h"

namespace Ostrevan::Brisolas::Main {

using Game::DirirudiZozeRiri;
using Popups::GamesList::GamesListPopupView;
using Popups::Settings::SettingsPopupView;
using Shared::Log;
using Shared::LogFailure;
using Shared::Ads::AdsManager;
using Shared::Loader::LoaderView;
using Shared::Models::RateApp;
using Shared::Popups::RateAppV5PopupView;
using Shared::Trackings::SharedTracking;
using Shared::Utils::UtcNow;
using Shared::Views::PopupManager;

DESCRIBE(Ostrevan::Brisolas::Main::MainView, Component) {
    FIELDS(ground, pattern);
    OPERATIONS(Home, OpenGamesList, OpenSettings, OpenAppStore);
}

void MainView::OnCreated() {
    instance = Ref<MainView>(*this);
    Game::menus = this;
    // Counts as a first showing, so no advert of our own comes in the first 300 seconds.
    houseAdLastShownAt = UtcNow();
    UpdateReferences();
}

// Before the popup manager takes the popups over.
void MainView::UpdateReferences() {
    container = object.Find("Container");
    playerScoreBar = object.GetInChildren<PlayerScoreBar>(Include::Inactive);
}

void MainView::OnDestroyed() {
    // Cleared only while it still points here, so that a view which has registered since keeps its
    // place.
    if (*Game::menus == this) Game::menus = nullptr;
}

void MainView::OnAppPaused(bool paused) {
    if (SharedTracking::initialized())
        LogFailure([&] { SharedTracking::instance->TrackApplicationPause(paused); });
}

// ---- The screens ----

void MainView::PlayMusic() { MusicManager::Instance().Play("Music/MainMenu", 1); }

void MainView::Initialize() {
    Log::Info("MainView.Initialize");
    Home();
}

void MainView::Home() {
    Show(true);
    PopupManager::instance->CloseAllPopups();
    PopupManager::instance->OpenPopup<Popups::HomePopupView>();
    // Music that is already playing goes on, so coming home from the list does not start the track
    // again.
    if (!MusicManager::Instance().isPlaying) PlayMusic();
}

void MainView::OpenGamesList(int playersCount) {
    Show(true);
    PopupManager::instance->CloseAllPopups();
    GamesListPopupView::OpenPopup(playersCount);
}

void MainView::OpenSettings() {
    Log::Info("OpenSettings");
    // A second press while the settings are open does nothing instead of stacking another popup.
    if (!PopupManager::instance->IsPopupOpen<SettingsPopupView>())
        PopupManager::instance->OpenPopup<SettingsPopupView>();
}

void MainView::OpenAppStore() {
    if (const auto* app = Shared::Models::OstrevanApp::Find("Brisolas"))
        Shared::Utils::ApplicationUtil::OpenURL(app->GetPlayStoreURL());
}

// ---- Into a game and back ----

// The game and its pictures are read as soon as the cover hides that a frame takes longer.
static Routine ReadAheadCo(std::string game) {
    // Counted from the start of the fade, this falls inside the one-second wait of StartGameCo and
    // leaves about 0.6 seconds before the menus go.
    co_await Seconds(0.4f);
    templates->Prepare(game);
}

// Both parameters are taken by value because the routine outlives the call that started it; a
// reference to the caller's GameInfo could dangle after the first wait.
Routine MainView::StartGameCo(GameInfo gameInfo, int playersCount) {
    LoaderView::instance->FadeInCover();
    Run(ReadAheadCo(gameInfo.id));
    MusicManager::Instance().Stop(2);
    co_await Seconds(1);
    // Only after the wait, when the cover has had a second to fade in; sooner, people would see
    // the menus vanish.
    PopupManager::instance->CloseAllPopups();
    Show(false);
    co_await DirirudiZozeRiri::instance->StartGameCo(gameInfo, playersCount);
    LoaderView::instance->FadeOutCover();
}

Routine MainView::ReturnFromGameCo(bool triggerRateApp) {
    Show(true);
    // Trigger is called only if the caller asks for it, so other returns do not count towards the
    // next request for stars.
    const bool showRateApp = triggerRateApp && RateApp::instance->Trigger();
    if (!showRateApp) co_await ShowAdRoutine();
    GamesListPopupView::OpenPopup(0);
    // The list is opened first, so that it is there when the cover goes. The request for stars
    // comes last, on top of it.
    LoaderView::instance->FadeOutCover();
    PlayMusic();
    if (!showRateApp) co_return;
    const Callback<void(RateAppV5PopupView&)> asItIs;
    co_await PopupManager::instance->OpenAndWaitForPopupCo<RateAppV5PopupView>(asItIs, false);
}

static double SecondsSince(DateTime then) { return UtcNow() - then; }

void MainView::InterstitialIsOver(bool success, const std::string&) {
    // A failed advert leaves the time alone, so the next return may try again at once.
    if (success) adLastShownAt = UtcNow();
    hasAdShown_ = success;
    isAdOver_ = true;
}

// Full-screen adverts stop the game's time, so all waits here are in unscaled time.
Routine MainView::ShowAdRoutine() {
    // No adverts until people have been asked for stars at least once. After that, a return 80
    // seconds after an interstitial shows nothing, as 80 < 90, and one after 95 seconds goes on.
    if (RateApp::instance->askedCount == 0 || SecondsSince(adLastShownAt) < INTERSTITIAL_INTERVAL) co_return;
    AdsManager& ads = *AdsManager::instance;
    // Must be reset before either advert is opened, since the callback may come before the opening
    // call returns; a later reset would lose it and the wait would never end.
    isAdOver_ = false;
    if (ads.IsInterstitialReady(INTERSTITIAL_PLACEMENT)) {
        co_await RealSeconds(0.2f);
        ads.ShowInterstitial(INTERSTITIAL_PLACEMENT, {this, &MainView::InterstitialIsOver});
        co_await Until([&] { return isAdOver_; });
        if (hasAdShown_) co_await RealSeconds(0.2f);
        co_return;
    }
    ads.TrackInterstitialNotReady(INTERSTITIAL_PLACEMENT);
    if (SecondsSince(houseAdLastShownAt) < INTERSTITIAL_HOUSE_AD_INTERVAL) co_return;
    // Noted before opening, so even an attempt that finds nothing to show puts off the next one by
    // 300 seconds. adLastShownAt is untouched, so an interstitial may still follow at the next
    // return.
    houseAdLastShownAt = UtcNow();
    Popups::HouseAdPopupView::Open(5, {this, &MainView::HouseAdIsOver});
    if (isAdOver_) co_return; // there was none to show
    // Our own advert is a popup beneath the cover, so the cover makes way for it and then returns,
    // because ReturnFromGameCo has yet to open the list.
    LoaderView::instance->FadeOutCover();
    co_await Until([&] { return isAdOver_; });
    LoaderView::instance->FadeInCover();
}

void MainView::UpdatePlayerScore(Shared::NPlayers::Player winner) {
    playerScoreBar->IncreaseScoreForPlayer(winner);
}
void MainView::UpdatePlayerScore(const std::vector<Shared::NPlayers::Player>& winners) {
    // One point for each entry; a player listed twice gets two.
    for (const auto winner : winners) UpdatePlayerScore(winner);
}

} // namespace Ostrevan::Brisolas::Main
