// A clockwork mouse. It runs straight ahead while its button is held, and turns on the spot while it isn't.
#pragma once

#include "games/party_two/topolini/PartiDaColorare.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::Topolini {

class ControllerTopolini;

class Topolino : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
    Ref<ControllerTopolini> controller;
    Ref<Bottone> playerButton;
    Ref<Body> myRigid;
    float velocitaGirata = 0, direzioneGirata = -1, velocitaMovimento = 0;

    // The computer.
    Vec2 intervalloFrequenzaCPU; // seconds between decisions: weakest, strongest
    float sogliaAngoloDotProduct = 0.1f, raggioCollisione = 0;
    LayerMask layerPericolo;

    Ref<Animator> animator;
    Ref<PartiDaColorare> colori;
    Ref<Particles> gocceSudore, stelline;
    float effectSize = 1;
    Ref<SoundSource> suonoWindUp;
    float volumeSuonoCorsa = 0.3f, velocitaLerpAudio = 0.2f;
    SoundRef suonoFormaggio, suonoPreso;

    bool isFermo = true, wasFermo = true, isStunnato = false;
    float frequenzaCPU = 0, timerCPU = 0;
    Ref<Collider> colliderTrovato, colliderTrovatoGoing;

    void OnPress();
    void OnRelease();
    void Ferma();
    void Blocca();
    void Sblocca() { myRigid->kind = BodyKind::Dynamic; }
    void PrendiDanno();
    void Stunna();

    void CalcolaFrequenzaCPU();
    // Whether it faces that place, as nearly as the computer's strength asks.
    bool RaggiungiPosizione(Vec3 posizione) const;
    bool IsSottoZampa();
    bool IsGoingSottoZampa();

    void OnStarted() override;
    void OnFrame() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    void Corri();
    void DecidiCPU();
    Ref<Collider> PericoloIn(Vec2 centro, float raggio) const;
    Routine StunnaRoutine();
};

} // namespace Ostrevan::Brisolas::Topolini
