#include "frames/ControllerLivello.h"

#include "runtime/object/Describe.h"
#include "shared/log/Log.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Brisolas::Kelvaro {

using Shared::Log;
using Shared::NPlayers::GameView;

DESCRIBE(ControllerLivello, Component) {
    FIELDS(punteggioPerVincere, gameRotationSinglePlayer, gameRotationMultiplayerPlayer,
           controlliGiocatoreCPU, intervalloDifficoltaEasy, intervalloDifficoltaMedium,
           intervalloDifficoltaHard, differenzaDiPunteggioPerEstremiDifficolta);
}

// ---- The start ----

void ControllerLivello::OnStarted() {
    controller = Controller::Instance();
    SetVinto(false);
    CPU = controller->CPU();
    impostazioneDifficolta = controller->impostazioneDifficolta();
    CalcolaDifficolta();
    SetControlliCPU();
    gameRotation = CPU ? gameRotationSinglePlayer : gameRotationMultiplayerPlayer;
    controller->AttivaCoolDown(gameRotation, {this, &ControllerLivello::Inizializza});
}

void ControllerLivello::Inizializza() {
    canTap = true;
    inizializzato = true;
    controller->SetExitActive(true);
}

// ---- Scores ----

bool ControllerLivello::Decidi(bool isDeciso, bool finisce, float tempoAttesa, TipoCalcoloDifficolta tipo) {
    if (tipo != TipoCalcoloDifficolta::Nessuno) CalcolaDifficolta(tipo);
    if (isDeciso && finisce) GameFinished(tempoAttesa);
    return isDeciso;
}

bool ControllerLivello::AumentaPunteggioGiocatore(GiocatoreOrPlayer giocatore, long long puntiDaAggiungere,
                                                  bool chiamaCallbackVittoriaAutomatica,
                                                  CallbackVittoria callbackVittoria,
                                                  float tempoAttesaVittoria,
                                                  TipoCalcoloDifficolta tipoCalcoloDifficolta) {
    if (vinto()) return true;
    const double punteggio = scores().Increase(GiocatoreMethods::ToPlayer(giocatore), puntiDaAggiungere);
    controller->Punto(giocatore, punteggio);
    if (!Decidi(punteggio >= punteggioPerVincere, chiamaCallbackVittoriaAutomatica, tempoAttesaVittoria,
                tipoCalcoloDifficolta))
        return false;
    callbackVittoria(giocatore);
    return true;
}

bool ControllerLivello::DiminuisciPunteggioGiocatore(GiocatoreOrPlayer giocatore, long long puntiDaTogliere,
                                                     bool chiamaCallbackVittoriaAutomatica,
                                                     CallbackVittoria callbackVittoria,
                                                     float tempoAttesaVittoria,
                                                     TipoCalcoloDifficolta tipoCalcoloDifficolta,
                                                     bool invertiCondizioneVittoria) {
    if (vinto()) return true;
    const double punteggio = scores().Decrease(GiocatoreMethods::ToPlayer(giocatore), puntiDaTogliere);
    controller->Punto(giocatore, punteggio);
    if (!Decidi(punteggio <= 0, chiamaCallbackVittoriaAutomatica, tempoAttesaVittoria, tipoCalcoloDifficolta))
        return false;
    callbackVittoria(invertiCondizioneVittoria ? GiocatoreMethods::Inverso(giocatore) : Giocatore(giocatore));
    return true;
}

long long ControllerLivello::GetPunteggioGiocatore(GiocatoreOrPlayer giocatore) const {
    return scores().Get(GiocatoreMethods::ToPlayer(giocatore));
}

Giocatore ControllerLivello::GetGiocatoreConPunteggioMaggiore() const {
    const auto positions = scores().GetPlayersWithPosition(GameView::instance->GetPlayersPlaying(), true);
    return Game::PlayerExtension::ToGiocatore(positions.at(0).first);
}

long long ControllerLivello::GetDifferenzaPunteggi() const {
    return controller->GetPlayerScore(Giocatore::ROSSO) - controller->GetPlayerScore(Giocatore::BLU);
}

// ---- The end ----

void ControllerLivello::Concludi(float victoryScreenDelay, Callback<void()> mostraVittoria) {
    if (vinto()) {
        Log::Info("Game already finished");
        return;
    }
    SetVinto(true);
    canTap = false;
    controller->SetExitActive(false);
    // On the dispatcher, as a game may switch its controller off meanwhile; only a game that is gone shows
    // none.
    Shared::Utils::ThreadUtil::CallLater(victoryScreenDelay,
                                         [livello = Ref<Component>(*this), mostraVittoria] {
                                             if (livello) mostraVittoria();
                                         });
}

void ControllerLivello::GameFinished(float victoryScreenDelay) {
    Concludi(victoryScreenDelay, [] { GameView::instance->ShowVictoryScreen(); });
}
void ControllerLivello::GameFinishedSingle(Shared::NPlayers::GameFinishedState state) {
    Concludi(0, [state] { GameView::instance->ShowVictoryScreenSinglePlayer(state); });
}
void ControllerLivello::Vittoria(std::optional<Giocatore>, float tempoAttesa) { GameFinished(tempoAttesa); }
void ControllerLivello::Tie(const std::vector<Shared::NPlayers::Player>&, float tempoAttesa) {
    GameFinished(tempoAttesa);
}

// ---- Difficulty ----

Vec2 ControllerLivello::PrendiIntervalloDifficolta() const {
    switch (impostazioneDifficolta) {
    case Difficolta::Easy:
        return intervalloDifficoltaEasy;
    case Difficolta::Medium:
        return intervalloDifficoltaMedium;
    case Difficolta::Hard:
        return intervalloDifficoltaHard;
    }
    Log::Warning("Invalid impostazioneDifficolta: " +
                 std::to_string(static_cast<int>(impostazioneDifficolta)));
    return {};
}

void ControllerLivello::CalcolaDifficolta(TipoCalcoloDifficolta tipo) {
    const Vec2 intervallo = PrendiIntervalloDifficolta();
    if (tipo == TipoCalcoloDifficolta::Elastico)
        difficoltaCalcolata = Shared::NPlayers::DifficultyForLead(
            GetDifferenzaPunteggi(), differenzaDiPunteggioPerEstremiDifficolta, intervallo);
    else if (tipo == TipoCalcoloDifficolta::Casuale)
        difficoltaCalcolata = TheWorld().random.Float(intervallo.x, intervallo.y);
    difficoltaCalcolataInversa = 1 - difficoltaCalcolata;
}

void ControllerLivello::ImpostaDifficolta(float valore) {
    difficoltaCalcolata = valore;
    difficoltaCalcolataInversa = 1 - valore;
}

void ControllerLivello::SetControlliCPU(bool valore) {
    if (controlliGiocatoreCPU) controlliGiocatoreCPU->SetActive(valore);
}

} // namespace Ostrevan::Brisolas::Kelvaro
