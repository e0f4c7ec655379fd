// A seat's penguin. It walks while the joystick is held and slides on its belly when it is let go; it eats
// what it touches, and after a fall into the hole it comes back from beyond its own end of the ice.
#pragma once

#include "games/party_two/pinguini/PescePinguni.h"
#include "runtime/animate/Animator.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Pinguini {

struct Surface {
    float friction = 0, bounce = 0;
};
RECORD_FIELDS(Surface, friction, bounce)

class Pinguino : public Component {
public:
    enum class Stato { Camminata, Scivolata };

    // The way back: so long out of sight, then so long on the way to the start.
    static constexpr float secondsAway = 2, secondsHome = 2;

    // ---- What the template sets ----
    Giocatore giocatore = Giocatore::ROSSO;
    Color coloreRosso, coloreBlu, coloreGreen, coloreYellow;
    float velocitaCamminata = 100; // times the joystick's time step
    float velocitaCamminataCPU = 1;
    float velocitaScivolata = 340; // before the limit; the lower, the more the computer's error counts
    float sogliaFermo = 0.1f;
    float velocitaLerpRotazione = 20;
    float velocitaMassimaCamminata = 10, velocitaMassimaScivolata = 10;
    LayerMask layerBuco;
    Ref<Particles> eatFishParticle; // a model, switched off
    Ref<Object> ombra, corpo;
    Ref<ControllerPinguini> controller;
    std::vector<Ref<SpriteRenderer>> partiDaColorare;
    Ref<Animator> animator;
    Ref<Object> pernoRotazione; // its top points backwards
    Ref<Body> myRigid;
    Ref<CircleCollider> collisore;  // takes the surfaces
    Ref<CircleCollider> myCollider; // off during a fall
    Surface materialeScivolata, materialeCamminata;
    Ref<TrailRenderer> scia;
    Ref<Object> pernoScia;
    Ref<SoundSource> audioCamminata, audioScivolata;
    std::vector<SoundRef> suoniRimbalzo, suoniPescePreso, suoniSplash, suoniCaduta;

    // ---- As it plays ----
    Stato stato = Stato::Camminata;
    bool isFermo = false, wasFermo = false;
    bool canTap = false, CPU = false;
    bool isCadendo = false, isRinascendo = false;
    float velocitaIstantanea = 0;
    Vec3 posizionePartenza;
    TweenRef tweenFadeInAudioScivolata, tweenFadeOutAudioScivolata;
    TweenRef tweenFadeInAudioCamminata, tweenFadeOutAudioCamminata;
    TweenRef tweenCaduta;
    Ref<JoystickMobile> joystick;
    Ref<GameView> gameView;
    Event<Vec3> onEaten;   // where the fish lay
    Event<Vec2> onBounced; // the contact's normal

    void Inizializza();
    void OnJoystickPress();
    void OnJoystickKeep(Vec2 direzione);
    void OnJoystickRelease();
    void SetStato(Stato nuovo);
    void SetFermo(bool valore);
    bool IsModalitaScivolata() const { return stato == Stato::Scivolata; }
    bool IsModalitaCamminata() const { return stato == Stato::Camminata; }
    void Cadi();
    void Rinasci();
    // The game is over.
    void Blocca();

    void Colora();
    Color GetPlayerColor(Giocatore di) const;
    void ColorParticleEffect(Giocatore di);
    void FadeInCamminata(float durata);
    void FadeOutCamminata(float durata);
    void FadeInScivolata(float durata);
    void FadeOutScivolata(float durata);

    // ---- The computer (PinguinoCPU.cpp) ----
    Ref<PescePinguni> bersaglioCPU;      // kept after a miss, until any fish is eaten
    bool isAggiustandoPosizione = false; // it walks sideways, as the hole is in the way
    float sogliaAzioneCPU = 0, timerAzioneCPU = 0;

    void InseguiBersaglio();
    void TogliBersaglio();
    void CalcolaSogliaAzioneCPU();

    void OnStarted() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnCollisionBegan(const Contact& contact) override;
    void OnTriggerEntered(const Contact& contact) override;
    void OnTriggerStayed(const Contact& contact) override;

private:
    void PlayComputer();
    void ShowMotion();
    TweenRef ScaleTrail(float length, float seconds);
    void Halt();
    bool IsNearestTo(Vec2 place) const;
    Routine Fall();
    Routine Return();
};

} // namespace Ostrevan::Brisolas::Pinguini
