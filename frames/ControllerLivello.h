// The base of the rules of the older games: LevelController in their own words. It counts down, lets people
// play, keeps the score and finishes, once:
//
//   void Rope::Tira(Giocatore giocatore) {
//       if (canTap) AumentaPunteggioGiocatore(giocatore);
//   }
//
// A Player will do in place of a Giocatore. games/samples/reflex/ is a whole game on it.
#pragma once

#include "frames/Controller.h"

namespace Ostrevan::Brisolas::Kelvaro {

class ControllerLivello : public Component {
public:
    // ---- What the content may set ----
    int punteggioPerVincere = 0;
    // Degrees by which the countdown is turned.
    float gameRotationSinglePlayer = 0, gameRotationMultiplayerPlayer = 0;
    Ref<Object> controlliGiocatoreCPU; // hidden when the computer plays
    // The computer's strength: from when ROSSO is far behind to when ROSSO is far ahead.
    Vec2 intervalloDifficoltaEasy{0.1f, 0.4f}, intervalloDifficoltaMedium{0.5f, 0.75f},
        intervalloDifficoltaHard{0.75f, 1};
    int differenzaDiPunteggioPerEstremiDifficolta = 5; // at least 1

    // ---- The game as it runs ----
    bool CPU = false;
    Difficolta impostazioneDifficolta = Difficolta::Easy;
    float gameRotation = 0;
    bool canTap = false;        // the game accepts input
    bool inizializzato = false; // the countdown has ended
    Ref<Controller> controller;
    // 0 is the weakest computer and 1 the strongest.
    float difficoltaCalcolata = 0, difficoltaCalcolataInversa = 0;

    bool vinto() const { return controller->vinto(); }
    void SetVinto(bool valore) { controller->SetVinto(valore); }
    static Shared::NPlayers::Scores& scores() { return Shared::NPlayers::GameView::instance->scores(); }

    // ---- Scores: true when the game is won by this, or was before ----
    using CallbackVittoria = Callback<void(Giocatore)>;
    bool
    AumentaPunteggioGiocatore(GiocatoreOrPlayer giocatore, long long puntiDaAggiungere = 1,
                              bool chiamaCallbackVittoriaAutomatica = true,
                              CallbackVittoria callbackVittoria = {}, float tempoAttesaVittoria = 0,
                              TipoCalcoloDifficolta tipoCalcoloDifficolta = TipoCalcoloDifficolta::Elastico);
    // For games that count lives: who has none left decides the game. The callback hears of that player, or
    // of the opponent.
    bool DiminuisciPunteggioGiocatore(
        GiocatoreOrPlayer giocatore, long long puntiDaTogliere = 1,
        bool chiamaCallbackVittoriaAutomatica = false, CallbackVittoria callbackVittoria = {},
        float tempoAttesaVittoria = 0,
        TipoCalcoloDifficolta tipoCalcoloDifficolta = TipoCalcoloDifficolta::Elastico,
        bool invertiCondizioneVittoria = false);
    long long GetPunteggioGiocatore(GiocatoreOrPlayer giocatore) const;
    Giocatore GetGiocatoreConPunteggioMaggiore() const;
    // By how much ROSSO leads BLU.
    long long GetDifferenzaPunteggi() const;

    // ---- The end: the scores decide. The victory screen comes after a delay in unscaled seconds ----
    virtual void GameFinished(float victoryScreenDelay = 0);
    virtual void Vittoria(std::optional<Giocatore> giocatore = {}, float tempoAttesa = 0);
    void Tie(const std::vector<Shared::NPlayers::Player>& winners, float tempoAttesa = 0);
    // One panel on the whole screen, for a game that ROSSO plays alone.
    void GameFinishedSingle(Shared::NPlayers::GameFinishedState state);

    // ---- Difficulty ----
    Vec2 PrendiIntervalloDifficolta() const;
    void CalcolaDifficolta(TipoCalcoloDifficolta tipoCalcoloDifficolta = TipoCalcoloDifficolta::Elastico);
    void ImpostaDifficolta(float valore);
    // Shows the opponent's controls unless the computer plays, or as told.
    void SetControlliCPU() { SetControlliCPU(!CPU); }
    void SetControlliCPU(bool valore);

    // The countdown has ended: opens the input.
    virtual void Inizializza();
    void OnStarted() override;

private:
    void Concludi(float victoryScreenDelay, Callback<void()> mostraVittoria);
    // After a change of the score. Gives back whether the game is decided.
    bool Decidi(bool isDeciso, bool finisce, float tempoAttesa, TipoCalcoloDifficolta tipo);
};

} // namespace Ostrevan::Brisolas::Kelvaro
