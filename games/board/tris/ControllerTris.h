// Tic-tac-toe. The first line of three wins the match; a full board without one is wiped, and play goes on.
#pragma once

#include "games/board/tris/Tripletta.h"

namespace Ostrevan::NPlayers::Tris {

class ControllerTris : public LevelController {
public:
    // ---- Set in the template ----
    float tempoAttesa = 1;          // seconds between a mark and the next turn
    Ref<Camera> telecamera;         // its background has the colour of whose turn it is
    Ref<Object> trisTransform;      // the board
    Ref<Object> containerSegni;     // around the marks
    Ref<PoolSystem> pool_X, pool_O; // know the marks to copy
    std::vector<Ref<Object>> posizioniGriglia;
    std::vector<Ref<Object>> righeBianche;       // the stroke through each line
    std::vector<Ref<Object>> inviti_X, inviti_O; // the faint marks in free places that tell who may go
    SoundRef suonoSegno, suonoRigaBianca, suonoPareggio;

    // ---- The game as it runs ----
    std::array<Cella, 9> griglia;
    std::array<Tripletta, 8> tripletteDaControllare;
    std::vector<Ref<Object>> listaSegni;
    TweenRef tweenColore; // of the ground
    Player currentPlayer = Player::RED;

    Player turno() const { return PlayerMethods::Normalize(currentPlayer); }
    bool cpuIsPlaying() const { return gameView()->IsPlayerBot(currentPlayer); }

    void RiempiCella(int numeroCella, TipoTris tipoTris);
    // The first line that a player has completed, or -1.
    int ControllaSeVinto(Player player) const;
    bool ControllaSePareggio() const { return IsGrigliaPiena(); }
    bool IsGrigliaPiena() const;

    void VittoriaTris(int triplettaVittoria);
    // Wipes the board after a draw.
    void Resetta();
    void CambiaTurno();

    // ---- The computer: wins if it can, else blocks, else goes anywhere. Places, or -1 ----
    void TurnoCPU();
    int ControllaSePuoiVincereCPU() const;
    int ControllaSePuoiBloccare() const;
    int MettilaDoveVuoi() const;

    void OnStarted() override;
    void Initialize() override;

private:
    void DisegnaSegno(Cella& cella);
    // Turns the ground into the colour of whose turn it is.
    TweenRef ColoraSfondo(float tempo);
    void MostraTurno();
    void MostraInviti();
    // Lets the player or the computer go.
    void ApriTurno();
    void SvuotaGriglia();
};

} // namespace Ostrevan::NPlayers::Tris
