/*
 * Turns an object either by a steady step each frame, which bypasses the base class's cycle, or by
 * handing the frame to that cycle, whose curve value becomes an angle.
 */
#include "framework/motion/Rotazione.h"

#include "runtime/object/Describe.h"

DESCRIBE(Rotazione, CicloAnimazione) {
    FIELDS(tipoRotazione, asseRotazione, rotazione, coordinateLocali);
    OPERATIONS(SetAsseRotazione);
}

void Rotazione::OnStarted() {
    CicloAnimazione::OnStarted();
    asse_ = RastelFramework::Modifica(Vec3(), asseRotazione, 1);
}

void Rotazione::PlayOneShot() {
    if (IsRotazioneCurva()) return CicloAnimazione::PlayOneShot();
    PlatformLog(LogLevel::Warning, "Rotazione: usa una curva di animazione!");
}

void Rotazione::OnFrame() {
    if (IsRotazioneCurva()) return CicloAnimazione::OnFrame();
    if (!isPlaying || rotazione == Vec3()) return;
    const Quat turn = Quat::FromEuler(rotazione * (DeltaTime() * 100));
    // The order of the factors decides the axes: on the right the turn is about the object's own,
    // on the left about the world's.
    if (coordinateLocali == Coordinate::Local)
        object.SetLocalRotation((object.LocalRotation() * turn).Normalized());
    else
        object.SetRotation((turn * object.Rotation()).Normalized());
}
