// LevelController in Italian: second names of its fields and operations.
//
//   void Rope::Tira(Player player) {
//       if (canTap) AumentaPunteggioGiocatore(player);
//   }
//
// Buttons tell a Player, who will do in place of a Giocatore. games/samples/reflex/ is a whole game on it.
#pragma once

#include "frames/Controller.h"
#include "frames/LevelController.h"

namespace Ostrevan::Brisolas::Kelvaro {

class ControllerLivello : public Shared::NPlayers::LevelController {
public:
    // ---- What the content may set ----
    int& punteggioPerVincere = scoreToWin;
    Ref<Object>& controlliGiocatoreCPU = playerControlsOpponent; // hidden when the computer plays
    // The computer's strength: from when ROSSO is far behind to when ROSSO is far ahead.
    Vec2 &intervalloDifficoltaEasy = difficultyInvervalEasy,
         &intervalloDifficoltaMedium = difficultyInvervalMedium,
         &intervalloDifficoltaHard = difficultyInvervalHard;
    int& differenzaDiPunteggioPerEstremiDifficolta = differenceOfScoreForExtremeDifficulty; // at least 1

    // ---- The game as it runs ----
    bool& CPU = isVsComputer;
    Difficolta& impostazioneDifficolta = difficultySetting;
    bool& canTap = _canTap;       // the game accepts input
    bool& inizializzato = inited; // the countdown has ended
    Ref<Controller> controller;
    // 0 is the weakest computer and 1 the strongest.
    float &difficoltaCalcolata = difficultyValue, &difficoltaCalcolataInversa = difficultyValueInverse;

    bool vinto() const { return gameWon(); }
    void SetVinto(bool valore) { SetGameWon(valore); }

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
    long long GetPunteggioGiocatore(GiocatoreOrPlayer giocatore) const {
        return GetPlayerScore(GiocatoreMethods::ToPlayer(giocatore));
    }
    Giocatore GetGiocatoreConPunteggioMaggiore() const {
        return Game::PlayerExtension::ToGiocatore(GetPlayerWithHighestScore());
    }
    // By how much ROSSO leads BLU.
    long long GetDifferenzaPunteggi() const { return GetDifferenceInScores(); }

    // ---- The end: the scores decide, as after GameFinished ----
    virtual void Vittoria(std::optional<Giocatore> = {}, float tempoAttesa = 0) { GameFinished(tempoAttesa); }
    void Tie(const std::vector<Shared::NPlayers::Player>&, float tempoAttesa = 0) {
        GameFinished(tempoAttesa);
    }
    // At once, also when the game counts as finished.
    void GameFinishedSingle(Shared::NPlayers::GameFinishedState state, float = 0) override {
        gameView()->ShowVictoryScreenSinglePlayer(state);
    }

    // ---- Difficulty ----
    Vec2 PrendiIntervalloDifficolta() const { return GetDifficultyInterval(); }
    void CalcolaDifficolta(TipoCalcoloDifficolta tipoCalcoloDifficolta = TipoCalcoloDifficolta::Elastico) {
        CalculateDifficulty(Shared::NPlayers::DifficultyCalculationType(tipoCalcoloDifficolta));
    }
    void ImpostaDifficolta(float valore) { SetDifficulty(valore); }
    // Its games know no more than three difficulties.
    Vec2 GetDifficultyInterval() const override;

    // The countdown has ended: opens the input.
    virtual void Inizializza() { LevelController::Initialize(); }
    void Initialize() final { Inizializza(); }
    void OnStarted() override;

protected:
    void ShowExit(bool show) override { controller->SetExitActive(show); } // greyed, and not out of sight
};

} // namespace Ostrevan::Brisolas::Kelvaro
