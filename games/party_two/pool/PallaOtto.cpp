/*
 * Each frame carries the label about the object's centre and spins it by the same angle, so its
 * distance to it stays.
 */
#include "games/party_two/pool/PallaOtto.h"

namespace Ostrevan::Brisolas::Pool {

DESCRIBE(PallaOtto, Component) { FIELDS(myBody, scritta); }

void PallaOtto::OnFrame() {
    const Quat turn = Quat::AroundZ(myBody->velocity.Length());
    const Vec3 center = object.Position();
    scritta->SetPosition(center + turn * (scritta->Position() - center));
    scritta->SetRotation(turn * scritta->Rotation());
}

} // namespace Ostrevan::Brisolas::Pool
