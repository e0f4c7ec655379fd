// One shot each on every course. A ball in the hole is a point for its player; one that has bounced too often
// brakes to a stop, and is a point for everybody else.
#pragma once

#include "games/party_two/minigolf/MinigolfLook.h"
#include "games/party_two/minigolf/PistaMinigolf.h"
#include "games/party_two/minigolf/PlayerMinigolf.h"
#include "runtime/draw/MeshRenderer.h"

namespace Ostrevan::Brisolas::Minigolf {

class ControllerMinigolf : public ControllerLivello {
public:
    // ---- What the template sets ----
    int maxAmountRounds = 5;       // courses; once started, the number of the last one, counted from 0
    float modificatorePotenza = 0; // the ball's speed for each unit of the drag
    // The drags that count, in units of the world.
    float potenzaMinima = 1, potenzaMassima = 5;
    float potenzaMassimaCPUEasy = 0, potenzaMassimaCPUMedium = 0, potenzaMassimaCPUHard = 0;
    int rimbalziPrimaDiFermarsi = 0;
    float tempoFrenata = 0, delayBetweenTurns = 0.2f;
    // The one on the ball takes hold of it; the one behind everything follows the finger from there.
    Ref<Touchable> touchablePallina, touchableSfondo;
    Ref<LineRenderer> lineaTraiettoria;
    Ref<Object> pallinaTrans;
    Ref<Body> pallinaRigid;
    Ref<MeshRenderer> sfondoCampo;
    Ref<Object> buca, posizioneGiocatoreBlu, posizioneGiocatoreRosso, bordoSelezionato;
    SoundRef suonoPallaInBuca;
    std::vector<Ref<PistaMinigolf>> listaPiste; // not finished yet
    Ref<PlayerMinigolf> bluePlayer, redPlayer, yellowPlayer, greenPlayer, red2Player, blue2Player;
    Ref<MinigolfLook> look;

    // ---- The game as it runs ----
    bool pallinaPresa = false;
    Giocatore turno = Giocatore::ROSSO;
    int rimbalzi = 0, pistaCorrente = 0, currentRound = 0;
    std::vector<Ref<PlayerMinigolf>> playersInMatch; // who begins comes first
    std::vector<Player> playerListInGame;
    Ref<PlayerMinigolf> currentPlayer;
    Color redColor, blueColor, greenColor, yellowColor, red2Color, blue2Color;
    bool isCambiandoTurno = false, isFrenando = false;
    TweenRef tweenFrenata;
    Ref<GameView> gameView;

    // ---- Players and turns ----
    void PlayerAmountDecider();
    void OnPlayerSelect(Player player);
    void RemoveAndReorderList(Player player);
    int GetNextPlayerInTurnCycle(Player player) const;
    int GetPlayerIndexOnList(Player player) const;
    Ref<PlayerMinigolf> ReturnCurrentPlayerToMiniGolfPlayer(Giocatore giocatore) const;
    Color SetPlayerBackgroundColor(Giocatore giocatore) const; // only tells it
    void ShowNextPlayerTurn(Player player) { gameView->ChangeTurn(player); }
    void CambiaTurno(int playerIndex);
    void SwitchCourses();
    void CambiaPista();
    void PosizionaBucaPalla();
    void ControllaVittoria() { GameFinished(0); }

    // ---- A shot ----
    void PrendiPallina(ToccoRef tocco);
    void MuoviDito(ToccoRef tocco);
    void LasciaPallina(ToccoRef tocco);
    float PrendiPotenzaMassima() const;
    Vec3 VettoreDifficolta() const;
    void Lancia(Vec3 posizione);
    void Collisione();
    void PallaInBuca();
    void PlayerMissedShot(Giocatore giocatore);
    void PallaFerma();
    void BloccaPalla();
    void SbloccaPalla() { pallinaRigid->kind = BodyKind::Dynamic; }

    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    PistaMinigolf& Course() const { return *listaPiste.at(std::size_t(pistaCorrente)); }
    bool IsComputersTurn() const {
        return GameView::instance->IsPlayerBot(GiocatoreMethods::ToPlayer(turno));
    }
    int NextShooter() const;
    Routine PlayTurn();
    Routine PlayComputer();
    Vec2 ShotFrom(Vec3 releasePoint) const;

    bool isRolling_ = false; // struck, and neither holed nor missed yet
    float restingTime_ = 0;
};

} // namespace Ostrevan::Brisolas::Minigolf
