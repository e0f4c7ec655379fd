/*
 * Gives a zone's strength at a place and announces the zone to the shakers of the world, which
 * decide by their own mode whether to list it.
 */
#include "framework/shake/Shaker.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

DESCRIBE(VolumeShaker, Component) {
    FIELDS(attivo, intensitaAlCentro, curvaFalloff, raggio, mandaEventiObserver, notificaRegister,
           notificaUnregister, disegnaGizmo);
    OPERATIONS(RegistraVolume, UnregistraVolume);
}

float VolumeShaker::IntensitaIn(Vec3 posizione) const {
    const float distance = Distance(posizione, object.Position());
    // A zone that is off can stay listed; it just adds nothing.
    if (!attivo || !IsActive() || distance > raggio) return 0;
    return curvaFalloff.At(distance / raggio) * intensitaAlCentro;
}

void VolumeShaker::RegistraVolume() {
    // Inactive shakers are told too, so that they know the zone once they wake.
    for (Shaker* shaker : TheWorld().All<Shaker>(Include::Inactive)) shaker->RegistraVolume(*this);
}
void VolumeShaker::UnregistraVolume() {
    for (Shaker* shaker : TheWorld().All<Shaker>(Include::Inactive)) shaker->UnregistraVolume(*this);
}
