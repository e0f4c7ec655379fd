/*
 * Supplies what a host can do without a screen: it makes itself the instance, works out whose turn
 * is next and stores scores. The rest logs an error and gives a neutral answer, for a derived host
 * to override. The list of players and the turn cycle both rest on IsPlayerPlaying, so overriding
 * that one method changes them too. Countdown and adverts still call back, so that a waiting game
 * goes on.
 */
#include "frames/GameView.h"

#include "runtime/object/Describe.h"
#include "shared/log/Log.h"

DESCRIBE(Ostrevan::Shared::NPlayers::GameView, Component) {
    FIELDS(blueColor, blueBackgroundColor, redColor, redBackgroundColor, greenColor, greenBackgroundColor,
           yellowColor, yellowBackgroundColor);
}

namespace Ostrevan::Shared::NPlayers {

// With only RED and BLUE playing, the seats between them are skipped, and the two simply
// alternate.
const std::vector<Player> GameView::DEFAULT_PLAYERS_ORDER = {Player::GREEN, Player::RED,  Player::YELLOW,
                                                             Player::BLUE,  Player::RED2, Player::BLUE2};

void GameView::OnCreated() { instance = Ref<GameView>(*this); }

void GameView::OnDestroyed() {
    // One host serves the whole run, so its end is expected only after OnAppQuits has set quits_.
    if (!quits_) Log::Warning(Type().fullName + ".OnDestroyed was called");
}

void GameView::NotImplemented(std::string_view operation) const {
    Log::Error(Type().fullName + "." + std::string(operation) + " requires implementation!");
}

// ---- Seats and turns ----

std::vector<Player> GameView::GetPlayersPlaying() {
    std::vector<Player> playing;
    // The result follows ALL_PLAYERS, which need not be the order of turns.
    for (const Player player : ALL_PLAYERS)
        if (IsPlayerPlaying(player)) playing.push_back(player);
    return playing;
}

Player GameView::GetNextPlayerInTurnCycle(Player player) {
    return GetNextPlayerInTurnCycle(DEFAULT_PLAYERS_ORDER, player);
}

Player GameView::GetNextPlayerInTurnCycle(const std::vector<Player>& playersOrder, Player player) {
    const std::size_t count = playersOrder.size();
    const std::size_t at = std::find(playersOrder.begin(), playersOrder.end(), player) - playersOrder.begin();
    // Who is not in the order is followed by its first.
    const std::size_t first = at == count ? 0 : at + 1;
    // Starts behind the player and wraps around. For BLUE, at 3 of the default six, first is 4:
    // RED2, BLUE2, GREEN, RED and YELLOW are tried, and last BLUE itself at (4 + 5) % 6 = 3.
    for (std::size_t i = 0; i < count; ++i)
        if (const Player next = playersOrder[(first + i) % count]; IsPlayerPlaying(next)) return next;
    // Reached when nobody in the order plays. An empty order ends here too, as the loop never runs
    // and nothing is divided by zero.
    throw std::logic_error("Cannot find {player} in playersOrder!");
}

void GameView::ShowPlayerStartSelection(Callback<void(Player)> onSelected) {
    // Nothing is drawn on the screen here; the callback runs before this method returns.
    onSelected(GetNextStartingPlayer());
}

// ---- Scores ----

void GameView::UpdateScore(Player player, double score) {
    _scores.Set(PlayerMethods::Normalize(player), score);
}
// The score of a game for one is kept in RED's entry of the same table.
void GameView::UpdateScoreSingle(double score) { _scores.Set(Player::RED, score); }

// ---- What only a host can do ----

std::string GameView::gameId() {
    NotImplemented("gameId");
    return {};
}
bool GameView::IsPlayerPlaying(Player) {
    NotImplemented("IsPlayerPlaying");
    // False would leave the turn cycle without anyone to return, and it would throw.
    return true;
}
bool GameView::IsPlayerBot(Player) {
    NotImplemented("IsPlayerBot");
    return false;
}
Player GameView::GetNextStartingPlayer() {
    NotImplemented("GetNextStartingPlayer");
    return Player::RED;
}
void GameView::ShowCountdown(float, Callback<void()> initialize) {
    NotImplemented("ShowCountdown");
    // Called at once, without a countdown, because a game may wait for this call to begin.
    initialize();
}
bool GameView::IsRewardedAdReady() {
    NotImplemented("IsRewardedAdReady");
    return false;
}
void GameView::ShowRewardedAd(Callback<void(bool, const std::string&)> callback) {
    NotImplemented("ShowRewardedAd");
    // Reports failure, so that no reward is given, but still answers the caller.
    callback(false, {});
}
void GameView::ShowHouseAd(int, Callback<void()> callback) {
    NotImplemented("ShowHouseAd");
    callback();
}
Ref<JoystickMobile> GameView::GetJoystickMobile(Player) {
    NotImplemented("GetJoystickMobile");
    // Callers have to expect null, as Hand::Joystick does.
    return nullptr;
}
void GameView::ChangeTurn(Player) { NotImplemented("ChangeTurn"); }
// The callback is dropped and not called: calling it at once would tell the game that the time had
// run out.
void GameView::StartTurnTimer(Player, float, Callback<void()>) { NotImplemented("StartTurnTimer"); }
void GameView::StopTurnTimer() { NotImplemented("StopTurnTimer"); }
void GameView::PrepareTurnTimer() { NotImplemented("PrepareTurnTimer"); }
void GameView::StopCountdown() { NotImplemented("StopCountdown"); }
void GameView::MakeCountdownClickThrough() { NotImplemented("MakeCountdownClickThrough"); }
void GameView::ShowVictoryScreen() { NotImplemented("ShowVictoryScreen"); }
void GameView::ShowVictoryScreenSinglePlayer(GameFinishedState) {
    NotImplemented("ShowVictoryScreenSinglePlayer");
}
void GameView::Exit() { NotImplemented("Exit"); }
void GameView::ShowUIScore(bool) { NotImplemented("ShowUIScore"); }
void GameView::ShowCloseButton(bool) { NotImplemented("ShowCloseButton"); }
void GameView::SetButtonActive(Player, bool) { NotImplemented("SetButtonActive"); }
void GameView::SetJoystickActive(Player, bool) { NotImplemented("SetJoystickActive"); }
void GameView::PlaceUIExitAtTop() { NotImplemented("PlaceUIExitAtTop"); }
void GameView::PlaceUIExitAtBottom() { NotImplemented("PlaceUIExitAtBottom"); }
void GameView::PlaceUIExitAtBottomCenter() { NotImplemented("PlaceUIExitAtBottomCenter"); }
void GameView::PlaceUIScoreAtTop() { NotImplemented("PlaceUIScoreAtTop"); }
void GameView::PlaceUIScoreAtTopCenter() { NotImplemented("PlaceUIScoreAtTopCenter"); }
void GameView::PlaceUIScoreAtBottom() { NotImplemented("PlaceUIScoreAtBottom"); }
void GameView::ShowBannerAd() { NotImplemented("ShowBannerAd"); }
void GameView::InitTurnView(GameTurnView&) { NotImplemented("InitTurnView"); }
void GameView::InitGameJoystickView(GameJoystickView&) { NotImplemented("InitGameJoystickView"); }

} // namespace Ostrevan::Shared::NPlayers
