// A seat's fish. It turns to where the joystick points and pushes itself the way it faces. The computer
// steers its fish from gate to gate.
#pragma once

#include "frames/seats/GameJoystickView.h"
#include "framework/motion/Pendolo.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Sottacqua {

class ControllerSottacqua;

class PesceSottacqua : public Component {
public:
    enum class TipoDanno { Corallo, Pirana };

    Giocatore giocatore = Giocatore::ROSSO;
    Ref<ControllerSottacqua> controller;
    Ref<GameJoystickView> playerJoystick;

    // ---- Swimming ----
    float velocitaRotazione = 0, velocitaAccelerazione = 0, velocitaMassima = 0;
    Vec2 intervalloVelocitaPendolo; // swings a second, at rest and at full speed
    Ref<Body> bodyPesce;
    Ref<CapsuleCollider> fishCollider;
    Ref<Object> pesce; // the part that turns
    Ref<Pendolo> pendoloCoda, pendoloCorpo;
    std::vector<SoundRef> suonoBolla;

    // ---- Being hurt ----
    int dannoPirana = 0, dannoCorallo = 0; // points for each of the others
    float potenzaSbalzo = 0;               // the speed of the knock-back
    float durataInvicibilitaDanno = 0;
    float velocitaLampeggia = 0; // seconds until the flash is full
    Color coloreLampeggia;
    Ref<SpriteRenderer> spriteCorpo;
    std::vector<SoundRef> suonoMorso, suonoDannoCorallo;
    Event<> onHurt;
    Ref<Object> pointsPlace; // where its own points pop up

    // ---- Losing ----
    TipoCurvaAnimazione easingCurve = TipoCurvaAnimazione::Lineare;
    float deathAnimation = 0; // seconds
    Ref<Object> deadEye;
    Ref<Particles> deadEffect;

    // ---- The computer ----
    float distanzaMassimaCheckpoint = 10;
    Ref<Object> checkpointSenzaMeta; // its target while no gate is in reach

    // ---- As it runs ----
    bool isAlive = false;
    bool isPrendendoDanno = false; // immune
    float velocitaAttuale = 0;
    Vec3 direzioneAttuale;
    float timerControlloCPU = 0;
    Color coloreOriginale;

    bool IsPlaying() const;
    void Inizializza();
    // For each physics step in which the joystick is held.
    void Muovi(Vec2 direzione);
    void LimitaVelocita();
    float PrendiFrequenzaControlloCPU() const;
    // The first gate ahead of the camera, if it is nearer than that.
    Ref<Object> PrendiCheckPoint(float distanzaMassimaRicerca) const;
    void PrendiDanno(int danno, Vec3 posizione, Vec2 posizioneContatto, TipoDanno tipoDanno);

    void OnStarted() override { Run(JoinOrLeave()); }
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionBegan(const Contact& contact) override { Touch(contact); }
    void OnCollisionStayed(const Contact& contact) override { Touch(contact); }
    void OnTriggerEntered(const Contact& contact) override { Touch(contact); }
    void OnTriggerStayed(const Contact& contact) override { Touch(contact); }

private:
    Routine JoinOrLeave();
    bool IsComputer() const;
    void SteerByComputer();
    void Touch(const Contact& contact);
    Routine PrendiDannoRoutine(int danno, Vec3 posizione, TipoDanno tipoDanno);
    void Die();
};

} // namespace Ostrevan::Brisolas::Sottacqua
