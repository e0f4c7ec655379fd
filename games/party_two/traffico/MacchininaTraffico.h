// A player's car. Traffic damages it, other cars bump it, and beside the road is the sea.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Traffico {

class ControllerTraffico;

class MacchininaTraffico : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
    Color colore;
    Ref<ControllerTraffico> controller;
    Ref<Body> myRigid;

    // ---- Driving (MacchininaTraffico.cpp) ----
    float velocitaMovimento = 0; // a force
    Vec2 modificatoreDirezione{1, 1};
    float frequenzaCPU = 0.5f, frequenzaCPUMinima = 2; // seconds between the computer's looks at the middle
    Ref<Object> mesh, rotazioneMeshSu, rotazioneMeshGiu;
    float velocitaLerpSterzo = 0;
    Ref<SoundSource> motore;

    // ---- Mishaps (Incidenti.cpp) ----
    int viteMassime = 2; // hits that it survives; at most 3
    float tempoInvincibile = 0.5f, tempoImbizzarrito = 0, velocitaCaduta = 0;
    Curve curvaAnimazioneCaduta;
    float deadSpeed = 0;                        // of a wreck along the road
    std::vector<float> emissioneParticelleFumo; // both by its lives plus one
    std::vector<Color> coloriParticelleFumo;
    Ref<SpriteRenderer> meshMacchinina;
    Ref<Particles> particelleFumo, particelleSpruzzo, particelleEsplosione, particelleDanno;
    SoundRef suonoSplash, suonoDanno, suonoEsplosione, suonoImpatto;

    bool CPU = false, canMove = false, canTap = false;
    bool isCadendo = false, isEsplodendo = false, isImbizzarrito = false, invincibile = false;
    int vite = 0;
    float potenzaRimbalzo = 0, sterzo = 0, timerInivincibile = 0, timerCPU = 0;
    Vec2 posizioneDaRaggiungere, direzione;

    Player Seat() const { return GiocatoreMethods::ToPlayer(giocatore); }
    bool IsDead() const { return isCadendo || isEsplodendo; }

    void Inizializza();
    // As the screen shows it; the camera is turned so that the road runs up it.
    void OnJoystickKeep(Vec2 direzioneSchermo);
    void ApplicaMovimento(Vec2 verso);
    void Blocca();

    void Danno();
    void Impatto(const Contact& collisione);
    void Cadi();
    void Esplodi();

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnTriggerEntered(const Contact& contact) override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    void GuidaCPU();
    void Sterza(float frazione);
    void MostraFumo(int indice);
    void SpegniMotore(float secondi);
    void EsciDiGara(float secondiMotore);
    Routine ImpattoRoutine(Vec2 verso);
    Routine CadiRoutine();
    Routine EsplodiRoutine();

    Ref<JoystickMobile> joystick;
    TweenRef tweenMotore;
    std::array<Color, 3> colori; // by its lives
};

} // namespace Ostrevan::Brisolas::Traffico
