// A seat's launcher: a pinwheel that spins with one rocket in its socket, and lets it go at a press.
#pragma once

#include "games/party_two/fireworks/Razzo.h"

namespace Ostrevan::Brisolas::Fireworks {

class GirandolaRazzi : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
    Ref<ControllerFireworks> controllerFireworks;
    Ref<Object> pinwheel, incavo; // the spinning part, and the socket on it
    Ref<Razzo> rocket;
    Ref<Object> container;          // the parent of rockets that have left
    Vec2 minMaxValueAngle;          // between these angles of the wheel a rocket gets the aim help
    Ref<Object> botDetectionObject; // the computer looks along its up axis
    // No rule reads these.
    SoundRef suonoColpito;
    Ref<Object> muro, cheatRocketPosition;

    // ---- From the controller ----
    float wheelSpeed = 0, rocketSpeed = 0, curveValue = 0;
    bool useCurve = false, cpu = false;

    // ---- As it runs ----
    float minRotationValue = 0, maxRotationValue = 0;
    bool isRazzoDisponibile = false, isCreatingRocket = false, isShooting = false, playingAgainstCPU = false;
    RoutineHandle cpuRoutine;

    void Premi();
    void SetupPlayer();
    void CreateRocket(float delay);
    void ReleaseRocket() { Release(false); }
    bool RocketAngleCheck() const;
    void InizializzaCPU() { cpu = true; }
    // Whether a rocket released now would get the aim help.
    bool HelpsAim() const;
    // The rocket has blown up, perhaps in the socket: nothing is ready, about to be, or about to be fired.
    void LoseRocket();
    Player Seat() const { return GiocatoreMethods::ToPlayer(giocatore); }

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    Routine Reload(float delay);
    Routine ShootAsComputer();
    bool SeesTarget() const;
    void Release(bool withAimHelp);

    RoutineHandle reload_;
};

} // namespace Ostrevan::Brisolas::Fireworks
