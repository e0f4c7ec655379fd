// One spinning top. It lies in the plane y = 0, where its joystick or the computer pushes it, the middle of
// the arena draws it, and other tops knock it away.
#pragma once

#include "games/common/Game.h"
#include "runtime/physics3d/Contact3D.h"

namespace Ostrevan::Brisolas::Beyblade {

class ControllerBeyBlade;
class TopLook;

// The tuning for one count of players.
struct BeybladeConfig {
    float BeybladeScale = 1;
    float BeybladeVelocity = 15;
    float BeybladeVelocityLimit = 100;
    float BeybladeCollisionPower = 150;
    float BeybladeCenterAttractionForce = 2;
    float BeybladeRotationSpeed = 5000;
};
RECORD_FIELDS(BeybladeConfig, BeybladeScale, BeybladeVelocity, BeybladeVelocityLimit, BeybladeCollisionPower,
              BeybladeCenterAttractionForce, BeybladeRotationSpeed)

class Beyblade : public Component, public ContactListener3D {
public:
    // ---- From the template ----
    Player player = Player::RED;
    Ref<TrailRenderer> trail;
    Curve curvaCaduta; // of the shrinking as it falls
    Ref<ControllerBeyBlade> controller;
    Ref<Object> spriteRotazione;
    Ref<SphereCollider> collisore;
    Ref<TopLook> look;

    // ---- From the configuration ----
    float velocita = 1; // the acceleration of a full push
    float potenzaCollisione = 10, potenzaAttrazioneCentro = 10, velocitaMassima = 10;
    float velocitaRotazione = 0; // degrees a second
    Vec3 beybladeScale{1, 1, 1};

    // ---- As it plays ----
    bool CPU = false;
    Vec3 initialPosition;
    float rotationDirection = 1;
    Ref<Body3D> myBody;
    Vec3 direzioneCPU;
    bool morto = false;
    float difficolta = 0; // the chance that the computer pushes in a physics step
    bool inizializzato = false;
    Ref<JoystickMobile> joystick;

    void SetBeybladeConfig(const BeybladeConfig& config);
    void Muori();
    void Rinasci();
    void WonTurn();

    void OnCreated() override;
    void OnStarted() override { Run(Prepare()); }
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionBegan3D(const Contact3D& contact) override;

private:
    Routine Prepare();
    void DrawDifficulty();
    Vec3 PushDirection();
    void ResetSize();
};

} // namespace Ostrevan::Brisolas::Beyblade
