/*
 * Runs the match turn by turn. OnStarted fills the map of tops and the list of who plays;
 * Inizializza then adds the joysticks and starts the first turn. A top that leaves the trigger is
 * taken off playersAlive and falls, and when one is left, CompleteTurn closes the turn.
 * CompleteTurnRoutine scores, waits a second, and either ends the game or starts the next turn
 * from playersPlaying and brings the tops back.
 */
#include "games/party_two/beyblade/ControllerBeyBlade.h"

namespace Ostrevan::Brisolas::Beyblade {

DESCRIBE(ControllerBeyBlade, ControllerLivello) {
    FIELDS(beybladeRed, beybladeBlue, beybladeGreen, beybladeYellow, beybladeRed2, beybladeBlue2, flash,
           texts, partnersLeft, beybladeConfigDefault, beybladeConfigFor3Players, beybladeConfigFor4Players);
    NOT_EMPTY(suoniClang);
}

// ---- Setting up ----

void ControllerBeyBlade::OnStarted() {
    ControllerLivello::OnStarted();
    ConfigureGame();
}

void ControllerBeyBlade::ConfigureGame() {
    playersBeyblade = {{Player::RED, beybladeRed},     {Player::BLUE, beybladeBlue},
                       {Player::GREEN, beybladeGreen}, {Player::YELLOW, beybladeYellow},
                       {Player::RED2, beybladeRed2},   {Player::BLUE2, beybladeBlue2}};
    beybladeBlue->CPU = CPU;
    const int count = GameView::instance->playersCount();
    // Any count other than 3 and 4 takes the default.
    ApplyBeybladeConfiguration(count == 4   ? beybladeConfigFor4Players
                               : count == 3 ? beybladeConfigFor3Players
                                            : beybladeConfigDefault);
    // The map runs in the order of Player, which playersPlaying and its copy playersAlive keep.
    // Players are appended, so a second call would list them twice.
    for (const auto& [player, top] : playersBeyblade) {
        const bool plays = GameView::instance->IsPlayerPlaying(player);
        if (plays) playersPlaying.push_back(player);
        top->object.SetActive(plays);
    }
}

void ControllerBeyBlade::ApplyBeybladeConfiguration(const BeybladeConfig& config) {
    for (const auto& [player, top] : playersBeyblade) top->SetBeybladeConfig(config);
}

void ControllerBeyBlade::Inizializza() {
    ControllerLivello::Inizializza();
    // Must come before StartTurn, which looks up the joysticks with at, and that throws for a
    // player who has no entry.
    ConfigureJoysticks();
    StartTurn();
}

void ControllerBeyBlade::ConfigureJoysticks() {
    for (const auto& [player, top] : playersBeyblade)
        playersJoystick[player] = top->joystick = GameView::instance->GetJoystickMobile(player);
    if (beybladeBlue->joystick) beybladeBlue->joystick->object.SetActive(!CPU);
}

void ControllerBeyBlade::SetJoystickActive(Player player, bool active) {
    if (const Ref<JoystickMobile>& joystick = playersJoystick.at(player)) joystick->SetJoystickActive(active);
}

// ---- A turn ----

void ControllerBeyBlade::StartTurn() {
    lastBeybladeAlive = nullptr;
    completedTurn = false;
    playersAlive = playersPlaying;
    for (const Player player : playersAlive) SetJoystickActive(player, true);
}

void ControllerBeyBlade::OnTriggerLeft3D(const Contact3D& contact) {
    const auto top = contact.Get<Beyblade>();
    // The winner can still leave the trigger while its turn is being closed; without this check it
    // would fall although it has won.
    if (top && top != lastBeybladeAlive.Get()) BeybladeFellOff(*top);
}

void ControllerBeyBlade::BeybladeFellOff(Beyblade& beyblade) {
    // A top that is switched off leaves the trigger too, but only one that is in the turn can fall.
    if (std::erase(playersAlive, beyblade.player) == 0) return;
    SetJoystickActive(beyblade.player, false);
    beyblade.Muori();
    if (playersAlive.size() <= 1)
        CompleteTurn();
    else if (playersAlive.size() == 2 &&
             PlayerMethods::Normalize(playersAlive[0]) == PlayerMethods::Normalize(playersAlive[1]))
        texts->Show(partnersLeft.GetStringaTradotta(), playersAlive[0], {});
}

void ControllerBeyBlade::CompleteTurn() {
    // A turn closes once, or its point would be given twice.
    if (std::exchange(completedTurn, true)) return;
    // Needs one top left in the turn, as at(0) throws on an empty list.
    lastPlayerAlive = playersAlive.at(0);
    SetJoystickActive(lastPlayerAlive, false);
    lastBeybladeAlive = playersBeyblade.at(lastPlayerAlive);
    lastBeybladeAlive->WonTurn();
    Run(CompleteTurnRoutine());
}

Routine ControllerBeyBlade::CompleteTurnRoutine() {
    IncreaseScoreForPlayer(lastPlayerAlive);
    co_await Seconds(1);
    // Checked after the pause, with the new point already counted. A won match does not reach
    // StartTurn, so no joystick is switched on again here.
    if (PlayerIsWinner(lastPlayerAlive)) {
        GameFinished(0);
    } else {
        StartTurn();
        ResetBeyblades();
    }
}

void ControllerBeyBlade::IncreaseScoreForPlayer(Player player) {
    // Partners share one score: a point won by RED2 goes to RED, and PlayerIsWinner reads it from
    // there.
    AumentaPunteggioGiocatore(PlayerMethods::Normalize(player), 1, false);
}

bool ControllerBeyBlade::PlayerIsWinner(Player player) const {
    return controller->GetPlayerScore(PlayerMethods::Normalize(player)) >= punteggioPerVincere;
}

void ControllerBeyBlade::ResetBeyblades() {
    flash->SetActive(true);
    // Includes the winner, whose move home is cut short and which is put exactly at its start.
    for (const Player player : playersPlaying) playersBeyblade.at(player)->Rinasci();
}

} // namespace Ostrevan::Brisolas::Beyblade
