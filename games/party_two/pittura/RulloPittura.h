// A paint roller: it turns towards the joystick, is pushed the way it faces, and its trail paints the floor.
#pragma once

#include "framework/motion/Limiti.h"
#include "games/party_two/pittura/ControllerPittura.h"
#include "runtime/draw/MeshRenderer.h"

namespace Ostrevan::Brisolas::Pittura {

class RulloPittura : public Component {
public:
    // ---- What the template sets ----
    Giocatore giocatore = Giocatore::ROSSO;
    float velocitaMovimento = 0;        // the push
    float velocitaGirata = 0;           // how quickly it turns
    float velocitaRotazioneTexture = 0; // turns of the sleeve a second, with the joystick at its limit
    float durataVelocita = 5, durataIngrandimento = 5;
    float scalaIngrandimento = 1;
    float velocitaDurantePowerUp = 0, linearDragDurantePowerUp = 0, velocitaMassimaDurantePowerUp = 0;

    // ---- What it is made of ----
    Ref<ControllerPittura> controller;
    Ref<Body> myRigid;
    Ref<Object> meshRullo; // its forward axis is the way it is pushed
    MaterialRef materialeRulloBase;
    Ref<MeshRenderer> meshTextureRullo;
    Ref<SpriteRenderer> spriteRullo;
    Ref<LimitaVelocita> scriptLimitaVelocita;
    Ref<Particles> particelleVelocita, particelleBomba;
    Ref<TrailRenderer> trail;

    // ---- As it runs ----
    bool inizializzato = false;
    bool powerUpVelocita = false, powerUpIngrandimento = false;
    float timerVelocita = 0, timerIngrandimento = 0; // since each was taken
    float velocitaMovimentoAttuale = 0;
    Vec2 direzioneRandom; // the computer's
    float timerCPU = 0;   // since it was chosen

    void Inizializza();
    void Muovi(Vec2 direzione);
    void OnRelease();

    void MettiPowerUpVelocita();
    void TogliPowerUpVelocita();
    void MettiPowerUpIngrandimento();
    void TogliPowerUpIngrandimento();
    void PowerUpBomba();

    void OnStarted() override { Run(Join()); }
    void OnFrame() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    Routine Join();
    bool IsComputer() const { return GameView::instance->IsPlayerBot(GiocatoreMethods::ToPlayer(giocatore)); }
    void DriveAsComputer(float seconds);
    Vec2 ChooseDirection() const;
    void SetDrive(float push, float drag, float limit);

    MaterialRef materialeRullo;
    float dragIniziale = 0, velocitaMassimaIniziale = 0, scalaIniziale = 1;
    float brushWidth_ = 0; // at scale 1
};

} // namespace Ostrevan::Brisolas::Pittura
