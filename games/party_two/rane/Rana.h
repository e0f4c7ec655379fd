// A frog. It turns with its lily pad and jumps straight ahead: onto the next pad, or into the water.
#pragma once

#include "framework/motion/Rotazione.h"
#include "games/common/Face.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::Rane {

class ControllerRane;

class Rana : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
    Ref<ControllerRane> controller;
    Ref<Bottone> playerButton;

    // A jump is a circle cast from the mouth.
    Ref<Object> posizioneBocca;
    LayerMask layerMaskNinfee, layerMaskInsetti;
    float distanzaMassimaSalto = 5, raggioRana = 1;
    float velocitaSalto = 0.3f; // seconds
    Curve curvaSalto;
    int flyPoints = 1, libellulaPoints = 5;
    float sogliaAttesa = 3; // seconds that the computer waits for an insect

    Ref<Collider> myCollider;
    Ref<Rotazione> scriptRotazione;
    Ref<Object> posizioneNascostaSpawn;
    Ref<Animator> animator;
    Ref<Face> faccia;
    std::vector<Ref<SpriteRenderer>> partiDaColorare;
    Ref<Particles> splashAcqua, flyCollectEffect, libellulaCollectEffect, onde;
    Ref<FloatingTexts> scritte;
    std::vector<SoundRef> suoni, suonoSplash, suoniSlurp;
    SoundRef suonoCapocciata, suonoCalcio;

    bool cpu = false, isJumping = false, isMorto = false;
    bool subisciCollisione = false; // the other frog has just handled their contact
    Ref<Object> ninfeaSopra;
    float timerAzioneCPU = 0, sogliaAzioneCPU = 0, timerAttesa = 0;

    static Vec3 GetPlayerDirection(Giocatore giocatore);
    // The first thing of these layers that a jump in a direction would meet.
    RayHit Cerca(LayerMask layers, Vec2 direzione) const;

    void Salta();
    void Muori();
    Routine Rinasci();
    void Subisci();
    void ColoraRana(Giocatore colore);
    void ImpostaSogliaCPU();

    void OnStarted() override;
    void OnFrame() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    Player Seat() const { return GiocatoreMethods::ToPlayer(giocatore); }
    Vec2 Avanti() const { return posizioneBocca->Up().xy(); }
    Routine SaltoRoutine();
    void DecidiCPU();
    void Mangia(Object& insetto, Particles& effetto, int punti);
    void Urta(Rana& altra);

    RoutineHandle routineSalto;
    TweenRef tweenSalto;
};

} // namespace Ostrevan::Brisolas::Rane
