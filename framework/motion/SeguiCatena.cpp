/*
 * Moves links behind a target, one by keeping a set distance on the straight line to it, the other
 * by replaying the positions that it records from the target in each physics step.
 */
#include "framework/motion/SeguiCatena.h"

#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

DESCRIBE(SeguiCatena, Component) {
    FIELDS(velocitaFollow, distanzaMinima);
    MAY_BE_NONE(target);
}
DESCRIBE(SeguiCatenaFisso, Component) {
    FIELDS(posizioniPerFrame, frameDiDistacco, attivo);
    MAY_BE_NONE(target);
    OPERATIONS(SvuotaLista);
}

void SeguiCatena::OnFrame() {
    if (!target) return;
    const Vec3 own = object.Position(), end = target->Position();
    // Closer than distanzaMinima the link is pushed away: from (1, 1) with the target at (0, 0)
    // and a distance of 2, it heads for (1.41, 1.41).
    const Vec3 wanted = end - (end - own).Normalized() * distanzaMinima;
    object.SetPosition(Lerp(own, wanted, Clamp01(TheWorld().clock.delta * velocitaFollow)));
}

void SeguiCatenaFisso::OnPhysicsStep() {
    if (!attivo || !target) return;
    std::vector<Vec3>& places = listaPosizioniPassate;
    places.insert(places.begin(), target->Position());
    if (int(places.size()) > posizioniPerFrame) places.pop_back();
    // A distance below 0 is beyond all of them.
    if (const auto back = std::size_t(frameDiDistacco); back < places.size())
        object.SetPosition(places[back]);
}
