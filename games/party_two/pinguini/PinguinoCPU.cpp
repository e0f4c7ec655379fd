// The computer's penguin: it thinks a while, picks the nearest fish and slides at it once.
#include "games/party_two/pinguini/Pinguino.h"

namespace Ostrevan::Brisolas::Pinguini {

// While a target is held only a sidestep is repeated. Once the slide is launched this returns
// without steering again, until TogliBersaglio clears the target.
void Pinguino::PlayComputer() {
    if (bersaglioCPU) {
        if (isAggiustandoPosizione) InseguiBersaglio();
        return;
    }
    timerAzioneCPU += TheWorld().clock.delta;
    if (timerAzioneCPU <= sogliaAzioneCPU) return;
    CalcolaSogliaAzioneCPU();
    timerAzioneCPU = 0;
    bersaglioCPU = controller->PrendiPesceEdibilePiuVicino(object.Position());
    if (bersaglioCPU) InseguiBersaglio();
}

void Pinguino::CalcolaSogliaAzioneCPU() {
    // With an inverse difficulty of 0.5 the wait lies between 0.5 and 1.3 seconds.
    sogliaAzioneCPU = controller->difficoltaCalcolataInversa * TheWorld().random.Float(0.5f, 1.3f) * 2;
}

void Pinguino::InseguiBersaglio() {
    if (!canTap || !bersaglioCPU) return;
    const Vec2 here = object.Position().xy();
    const Vec2 way = (bersaglioCPU->object.Position().xy() - here).Normalized();
    const Vec2 error = TheWorld().random.InUnitCircle() * (20 * controller->difficoltaCalcolataInversa);

    // Asked anew on each call, so the sidestep ends in a slide as soon as the way no longer meets
    // the hole.
    isAggiustandoPosizione = bool(physics->CastCircle(here, 2, way, 20, layerBuco));
    if (isAggiustandoPosizione) {
        // A quarter turn to the left: a way of (1, 0) becomes (0, 1).
        myRigid->velocity = Vec2(-way.y, way.x) * velocitaCamminataCPU;
    } else {
        SetStato(Stato::Scivolata);
        myRigid->velocity = way * velocitaScivolata + error;
    }
}

void Pinguino::TogliBersaglio() {
    bersaglioCPU = nullptr;
    SetStato(Stato::Camminata);
    Halt();
    isAggiustandoPosizione = false;
    // The next choice waits for the whole threshold drawn when this target was sought.
    timerAzioneCPU = 0;
}

} // namespace Ostrevan::Brisolas::Pinguini
