// A ship: thrust from a joystick or the computer, the wrap at the edges, and what it runs into.
#pragma once

#include "games/party_two/astronavi/ShipLook.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Astronavi {

class ControllerAstronavi;

class Astronave : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
    bool CPU = false;
    float difficolta = 0; // the computer's share of the thrust on its way to the star
    float potenzaMotori = 0;
    float velocitaLerpRotazione = 100;
    float velocitaMinimaPerAurea = 1, velocitaMassimaPerAurea = 10; // where the glow begins, and is full
    float potenzaRimbalzo = 5;                                      // the asteroid's impulse
    Color coloreAurea, coloreSfondo;                                // the glow at full speed, and at rest
    Ref<ControllerAstronavi> controller;
    Ref<SoundSource> rumoreMotore;
    Ref<JoystickMobile> joystick;
    Ref<Particles> particellaMotore;
    Ref<Object> mesh; // turned towards the thrust
    Ref<SpriteRenderer> spriteAurea;
    Ref<TrailRenderer> trailAurea;
    SoundRef suonoImpattoAsteroide;
    Ref<ShipLook> look;

    // ---- As it flies ----
    float velocita = 0;
    bool motoreAcceso = false;
    Vec2 direzione;
    Ref<Body> rigid;

    // ---- The joystick's events ----
    void OnPress() { SetEngine(true); }
    void OnKeep();
    void OnRelease();

    void Teletrasporto();
    Player Seat() const { return GiocatoreMethods::ToPlayer(giocatore); }
    bool IsThrusting() const { return motoreAcceso && Dot(direzione, direzione) >= 1e-10f; }

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnTriggerEntered(const Contact& contact) override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    void SetEngine(bool isOn);
    void FlyComputer();
    void ShowThrust();
    void Glow();
};

} // namespace Ostrevan::Brisolas::Astronavi
