/*
 * Passes what a game asks of its host on to the GameView of the running match, and keeps no score,
 * turn or result itself. Seats arrive as Giocatore or Player and are turned into a Player on the
 * way, since the GameView knows no other.
 */
#include "frames/Controller.h"

#include "frames/seats/GameCloseButtonView.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Kelvaro {

using Game::GameCloseButtonView;
using Shared::NPlayers::GameView;

DESCRIBE(Controller, Component) {}

static Shared::NPlayers::Player ToPlayer(Giocatore giocatore) {
    return GiocatoreMethods::ToPlayer(giocatore);
}

Difficolta Controller::impostazioneDifficolta() const { return GameView::instance->difficulty(); }
bool Controller::CPU() const { return GameView::instance->playingAgainstBot(); }
bool Controller::vinto() const { return GameView::instance->finished(); }
void Controller::SetVinto(bool vinto) { GameView::instance->SetFinished(vinto); }

void Controller::AttivaCoolDown(float gameRotation, Callback<void()> inizializza) {
    GameView::instance->ShowCountdown(gameRotation, std::move(inizializza));
}
// The winner named here is not passed on. The exit is switched off first, so that it is already
// inactive when the victory screen comes.
void Controller::Vittoria(std::optional<Giocatore>) {
    SetExitActive(false);
    GameView::instance->ShowVictoryScreen();
}
long long Controller::GetPlayerScore(GiocatoreOrPlayer giocatore) const {
    return GameView::instance->scores().Get(ToPlayer(giocatore));
}
void Controller::Punto(GiocatoreOrPlayer giocatore, double punteggioGiocatore) {
    GameView::instance->UpdateScore(ToPlayer(giocatore), punteggioGiocatore);
}
void Controller::ShowBannerAd() { GameView::instance->ShowBannerAd(); }
void Controller::Turno(GiocatoreOrPlayer giocatore) { GameView::instance->ChangeTurn(ToPlayer(giocatore)); }
Giocatore Controller::GetNextStartingPlayer() {
    // One of these two, with equal chances, however many play.
    return TheWorld().random.Chance(0.5f) ? Giocatore::BLU : Giocatore::ROSSO;
}

void Controller::SetExitActive(bool active) {
    // Without a close button in the scene there is nothing to switch, and the call does nothing.
    if (*GameCloseButtonView::Instance) GameCloseButtonView::Instance->SetButtonActive(active);
}

} // namespace Ostrevan::Brisolas::Kelvaro
