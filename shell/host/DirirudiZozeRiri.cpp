/*
 * Takes a game from loading to the return to the menus. StartGameCo loads a template, sets up the
 * host's state and puts a copy into the world; a countdown or a draw then holds interaction back
 * until its callback. An ending, whether by victory screen, EndGame or Exit, has to pass BeginEnd,
 * whose flag lets one through per game, and arrives in EndGameRoutine, which destroys the copy and
 * calls the menus. The victory panels register themselves through InitVictoryView and are looked
 * up by player.
 */
#include "shell/host/DirirudiZozeRiri.h"

#include "frames/LevelController.h"
#include "frames/seats/GameCloseButtonView.h"
#include "frames/seats/GameNavigation.h"
#include "popups/ToastPopupView.h"
#include "runtime/base/Text.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Journal.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"
#include "shared/ads/AdsManager.h"
#include "shared/log/Log.h"
#include "shared/models/RateApp.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/utils/ThreadUtil.h"
#include "shell/host/Countdown.h"
#include "shell/host/GameVictoryView.h"
#include "shell/host/Menus.h"
#include "shell/host/PlayerStartSelection.h"
#include "shell/loader/AdPlacement.h"
#include "shell/loader/LoaderView.h"
#include "shell/trackings/Tracking.h"
#include "util/time/Timers.h"

namespace Ostrevan::Brisolas::Game {

using HalvexShared::ActiveSeconds;
using Shared::Log;
using Shared::Ads::AdsManager;
using Shared::Loader::LoaderView;
using Shared::Utils::ThreadUtil;
using Trackings::Tracking;

// The banner calls below share this key, so that what is hidden and unregistered is what was shown
// and registered.
static const std::string BANNER_PLACEMENT(NameOf(Models::AdPlacement::InGame));

DESCRIBE(Ostrevan::Brisolas::Game::DirirudiZozeRiri, SeatHost) {
    FIELDS(delayToShowVictoryScreen, delayToShowNextMedal, durationVictoryScreenCompleted);
}

void DirirudiZozeRiri::OnCreated() {
    SeatHost::OnCreated();
    instance = Ref<DirirudiZozeRiri>(*this);
    UpdateReferences();
}

// Looks among inactive children too, since the container is switched off between games.
void DirirudiZozeRiri::UpdateReferences() {
    container = object.Find("Container");
    countdown = object.GetInChildren<Countdown>(Include::Inactive);
    playerStartSelection = object.GetInChildren<PlayerStartSelection>(Include::Inactive);
}

void DirirudiZozeRiri::OnStarted() {
    loaderAudioListener = TheWorld().Find<Listener>(); // no game is there yet
}

// ---- The life of a game ----

std::string DirirudiZozeRiri::DifficultyName() const {
    return playingAgainstBot() ? std::string(NameOf(difficulty())) : "";
}

// People would be caught in a game that lacks one of the two: without rules nothing begins, and until then
// the exit waits, too.
static bool CanBeLeft(const Object& game) {
    const bool hasRules = game.GetInChildren<Shared::NPlayers::LevelController>(Include::Inactive);
    // A model with both or with neither passes. Rules without an exit, or an exit without rules,
    // is logged and refused.
    if (hasRules == bool(game.GetInChildren<GameCloseButtonView>(Include::Inactive))) return true;
    Log::Error(game.name + (hasRules ? " has no exit: it must include InGame" : " has no LevelController"));
    return false;
}

Routine DirirudiZozeRiri::StartGameCo(Main::GameInfo gameInfo, int playersCount) {
    const std::string id = gameInfo.id;
    Log::Info(Format("Starting {0} with {1} players", id, playersCount));
    float since = ActiveSeconds();
    templates->Prepare(id);
    co_await Until([] { return !drawing->pictures.AreReading(); });
    // Checked after the wait, because another start may have put its game there in the meantime.
    // Nothing of the host's state has been changed yet, so the running game goes on undisturbed.
    if (_game) throw std::logic_error(Format("{0} cannot start while {1} runs", id, _gameInfo.id));
    Object* model = templates->Load(id); // only now: a hot reload takes away what was loaded before
    // A refused game leaves _gameInfo, isEnding_ and _game as they were. The message is shown only
    // once the menus are back.
    if (!model || !CanBeLeft(*model)) {
        const std::string message = "Game cannot be loaded: " + id;
        Log::Error(message);
        co_await menus->ReturnFromGameCo(false);
        Shared::Popups::ToastPopupView::ShowToast(message);
        Log::Info("Started " + id);
        co_return;
    }
    Log::Info(Format("Loading {0} took {1:0.000} s", id, ActiveSeconds() - since));

    since = ActiveSeconds();
    // The host's state is set before the copy is made, so what the new game's components ask of
    // the host already belongs to this game.
    _gameInfo = std::move(gameInfo);
    isEnding_ = false;
    InitializeGame(playersCount);
    if (loaderAudioListener) loaderAudioListener->SetEnabled(false); // the game brings its own
    _game = model->Copy();
    Show(true);
    Log::Info(Format("Instantiating {0} took {1:0.000} s", id, ActiveSeconds() - since));

    gameStartedAt = ActiveSeconds();
    Tracking::instance->TrackLevelBegin(id, playersCount, DifficultyName());
    co_await EndOfFrame();
    UpdateScoreLayout();
    Log::Info("Started " + id);
}

// Only the first end of a game counts.
bool DirirudiZozeRiri::BeginEnd() {
    if (std::exchange(isEnding_, true)) {
        Log::Info(_gameInfo.id + " already finished");
        return false;
    }
    // Goes through the virtual method, so that a countdown or draw still running is stopped with
    // every ending.
    SetFinished(true);
    return true;
}

void DirirudiZozeRiri::SetFinished(bool finished) {
    SeatHost::SetFinished(finished);
    if (!finished) return;
    // Either would open the game again.
    countdown->Stop();
    playerStartSelection->Stop();
}

// Unlike Exit, this does not ask finished(): a game may first call SetFinished(true) and end
// itself afterwards.
void DirirudiZozeRiri::EndGame(bool triggerRateApp) {
    if (BeginEnd()) Run(EndGameRoutine(Ending::Finished, triggerRateApp));
}

void DirirudiZozeRiri::Exit() {
    // The exit does nothing once the game counts as finished, for instance while the medals are
    // shown, so a finished game is not tracked as quit.
    if (finished()) return Log::Info(_gameInfo.id + " already finished");
    if (BeginEnd()) Run(EndGameRoutine(Ending::Quit, false));
}

// The order matters: the banner's listener is removed while the game is still there, and the game
// is destroyed only under the closed cover. The loader's listener comes back after the game is
// gone, and the menus come last.
Routine DirirudiZozeRiri::EndGameRoutine(Ending ending, bool triggerRateApp) {
    const std::string id = _gameInfo.id;
    Log::Info("Ending " + id);
    HideBannerAd();
    // Taken before the fade, so that the fade does not count. After a victory screen the time
    // spent on that screen is included.
    const float playTime = ActiveSeconds() - gameStartedAt;
    if (ending == Ending::Quit)
        Tracking::instance->TrackLevelQuit(id, playersCount(), DifficultyName(), playTime);
    else
        Tracking::instance->TrackLevelFinished(id, playersCount(), DifficultyName(), playTime);
    co_await LoaderView::instance->FadeInCoverCo();

    Show(false);
    if (_game) _game->Destroy();
    countdown->Stop();
    if (loaderAudioListener) loaderAudioListener->SetEnabled(true);
    co_await NextFrame();
    // Nothing of it stays: pictures and sounds go with the last who hold them.
    templates->Forget();
    TheWorld().ForgetDestroyed();
    // The clock belongs to the world, not to the game: a scale that the game left behind would
    // otherwise go on in the menus.
    TheWorld().clock.scale = 1;
    co_await menus->ReturnFromGameCo(triggerRateApp);
    Log::Info("Ended " + id);
}

// Medals take time, also in a game that has stopped it at the last blow.
void DirirudiZozeRiri::OnLateFrame() {
    float& scale = TheWorld().clock.scale;
    // Only a full stop is lifted, and only while the game is ending, so a pause during play holds.
    // A scale of 0.5 stays and makes the medals take twice as long.
    if (_game && isEnding_ && scale == 0) scale = 1;
}

// ---- Before the game: countdown or roulette ----

Player DirirudiZozeRiri::DrawStartingPlayer() {
    // Configured anew for each draw, since the number of players and the teams may differ from the
    // last game.
    playerStartSelection->ConfigurePlayers(playersCount(), playingTeamMatch());
    return playerStartSelection->GetRandomPlayer();
}

void DirirudiZozeRiri::SwitchInteractionOffSoon() {
    // At most one switch is pending, because each call stops the previous one before it sets its
    // own.
    switchingOff_.Stop(); // that of a countdown which a draw replaces
    // The views of the seats have introduced themselves by then.
    switchingOff_ = ThreadUtil::CallLater(*this, 0.1f, [this] { SetGameInteractionActive(false); });
}

void DirirudiZozeRiri::SwitchInteractionOn() {
    switchingOff_.Stop(); // a short countdown may be over sooner
    SetGameInteractionActive(true);
    journal->Note("play");
}

// With the default tick of 0.7 seconds interaction goes off after 0.1 seconds and comes back at
// 2.8, just before initialize is called. That callback is called without a check, so it must not
// be empty.
void DirirudiZozeRiri::ShowCountdown(float gameRotation, Callback<void()> initialize) {
    if (finished()) return; // a next round would begin over the medals
    countdown->SetGameRotation(gameRotation);
    countdown->Play([this, initialize = std::move(initialize)] {
        SwitchInteractionOn();
        initialize();
    });
    SwitchInteractionOffSoon();
}

void DirirudiZozeRiri::MakeCountdownClickThrough() { countdown->MakeCountdownClickThrough(); }

void DirirudiZozeRiri::ShowPlayerStartSelection(Callback<void(Player)> onSelected) {
    if (finished()) return;
    // A stopped countdown never calls back, so only the draw's callback begins the game.
    countdown->Stop();
    playerStartSelection->ConfigurePlayers(playersCount(), playingTeamMatch());
    playerStartSelection->StartSelection([this, onSelected = std::move(onSelected)](Player player) {
        SwitchInteractionOn();
        onSelected(player);
    });
    SwitchInteractionOffSoon();
}

// ---- After it: the victory screen ----

void DirirudiZozeRiri::InitVictoryView(GameVictoryView& view) {
    // The first panel of a player stays registered; a further one for the same player is hidden
    // here and not used afterwards.
    victoryViewsByPlayer.try_emplace(view.player, view);
    view.Hide();
}

// Throws std::out_of_range for a player without a panel. LayOutVictory asks for RED, BLUE and
// YELLOW in games of two as well, so these three must have registered by then.
GameVictoryView& DirirudiZozeRiri::PanelOf(Player player) const { return *victoryViewsByPlayer.at(player); }

void DirirudiZozeRiri::ShowVictoryScreen() {
    if (!BeginEnd()) return;
    SetGameInteractionActive(false);
    Places places = scores().GetPlayersWithPosition(GetPlayersPlaying(), true);
    NotePlaces(places);
    // Journal and winners are taken from the full table, because LayOutVictory removes entries in
    // a team match. The routine gets the shortened table, and the menus still credit each winning
    // member of a team.
    std::vector<Player> winners;
    for (const auto& [player, place] : places)
        if (place == 1) winners.push_back(player);
    LayOutVictory(places);
    Run(VictoryRoutine(std::move(places)));
    menus->UpdatePlayerScore(winners);
}

void DirirudiZozeRiri::ShowVictoryScreenSinglePlayer(GameFinishedState state) {
    if (!BeginEnd()) return;
    SetGameInteractionActive(false);
    const bool hasWon = state == GameFinishedState::SINGLE_WIN;
    // Any state but SINGLE_WIN gives RED second place, which brings a medal and the consolation
    // but no particles or victory text.
    const Places places = {{Player::RED, hasWon ? 1 : 2}};
    NotePlaces(places);
    PanelOf(Player::RED).SetScreenFullLayout();
    Run(VictoryRoutine(places));
    if (hasWon) menus->UpdatePlayerScore({Player::RED});
}

void DirirudiZozeRiri::NotePlaces(const Places& places) const {
    std::vector<JournalValue> values;
    for (const auto& [player, place] : places) values.emplace_back(NameOf(player), place);
    journal->Note("victory", Journal::Values(values));
}

void DirirudiZozeRiri::LayOutVictory(Places& places) {
    GameVictoryView &red = PanelOf(Player::RED), &blue = PanelOf(Player::BLUE),
                    &yellow = PanelOf(Player::YELLOW);
    if (playingTeamMatch()) {
        // One panel a team.
        std::erase_if(places, [](const auto& entry) { return !PlayerMethods::IsSecond(entry.first); });
        return;
    }
    if (playersCount() <= 2) {
        for (const Player player : {Player::RED, Player::BLUE}) {
            PanelOf(player).SetScreenHalfLayout();
            PanelOf(player).SetParticlesOrientation(IsLeftHanded(player));
        }
        return;
    }
    // Only a game of three asks for RED's hand: a left-handed RED moves to the left corner and
    // YELLOW's panel to the right. With four, RED is always right and YELLOW left.
    const bool redIsLeft = playersCount() == 3 && IsLeftHanded(Player::RED);
    if (redIsLeft) {
        red.SetLeftCornerLayout();
        yellow.SetRightCornerLayout();
    } else {
        red.SetRightCornerLayout();
        yellow.SetLeftCornerLayout();
    }
    red.SetParticlesOrientation(redIsLeft);
    blue.SetRightCornerLayout();
    blue.SetParticlesOrientation(false);
}

// With the default delays and four entries the panels come after 2 seconds, the medals at 2.25,
// 2.5, 2.75 and 3, and the end begins at 6.
Routine DirirudiZozeRiri::VictoryRoutine(Places places) {
    for (const auto& [player, place] : places)
        if (place == 1) PanelOf(player).ShowVictoryParticles();
    co_await Seconds(delayToShowVictoryScreen);

    for (const auto& [player, place] : places) PanelOf(player).ShowVictoryScreen();
    // In a game of three nobody plays YELLOW, whose panel only fills the empty corner and gets no
    // medal.
    if (playersCount() == 3) PanelOf(Player::YELLOW).ShowNotPlaying();
    for (const auto& [player, place] : places) {
        co_await Seconds(delayToShowNextMedal);
        PanelOf(player).ShowVictoryMedal(place);
    }
    // Relies on the table being ordered by place. Places 1, 1 are a draw; 1, 1, 2 are not, as
    // somebody has lost. A single entry is never a draw, so a win against the computer reads as a
    // victory.
    const bool isDraw = places.size() > 1 && places.back().second == 1; // the last one has won too
    for (const auto& [player, place] : places)
        if (place == 1) PanelOf(player).ShowVictoryText(isDraw);
    co_await Seconds(durationVictoryScreenCompleted);

    // Nobody who has just lost against the computer likes to be asked for stars.
    const bool hasRedWon = std::ranges::find(places, std::pair(Player::RED, 1)) != places.end();
    // Started beside this routine instead of awaited, so the panels can be hidden half a second
    // into the ending and not only after the menus are back.
    Run(EndGameRoutine(Ending::Finished, !playingAgainstBot() || hasRedWon));
    co_await Seconds(0.5f);
    for (const auto& [player, view] : victoryViewsByPlayer) view->Hide();
}

// ---- Banner ----

static GameNavigation* Navigation() { return (*GameNavigation::instance).Get(); }

void DirirudiZozeRiri::ShowBannerAd() {
    const auto* session = *Shared::Trackings::SessionTracking::instance;
    // No banner before the user has been asked for a rating at least once, nor in a session marked
    // as free of adverts. A missing session does not prevent it.
    if (Shared::Models::RateApp::instance->askedCount == 0 || (session && session->noAdsInSession())) return;
    if (!Navigation()) return;
    // Registered before the banner is shown, so that the navigation hears of its first height too.
    AdsManager::instance->AddBannerHeightListener(BANNER_PLACEMENT,
                                                  {Navigation(), &GameNavigation::OnBannerHeight});
    AdsManager::instance->ShowBanner(BANNER_PLACEMENT);
}

// Runs at every ending, so it copes with a game that never showed a banner: the listener is
// removed only if there is a navigation, the banner hidden only if it is active.
void DirirudiZozeRiri::HideBannerAd() {
    if (Navigation())
        AdsManager::instance->RemoveBannerHeightListener(BANNER_PLACEMENT,
                                                         {Navigation(), &GameNavigation::OnBannerHeight});
    if (AdsManager::instance->IsBannerActive(BANNER_PLACEMENT))
        AdsManager::instance->HideBanner(BANNER_PLACEMENT);
}

} // namespace Ostrevan::Brisolas::Game
