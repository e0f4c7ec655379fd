/*
 * Lets an insect appear at one of the given places after a random wait. OnFrame keeps the time and
 * calls CompariMosca, which frees abandoned places, checks the limit and tries a single place.
 */
#include "games/party_two/rane/ControllerRane.h"

namespace Ostrevan::Brisolas::Rane {

DESCRIBE(ControllerRane, ControllerLivello) {
    FIELDS(ranaBlu, poolMosche, poolLibellule, sogliaSpawnMinima, sogliaSpawnMassima,
           moscheMassimeContemporaneamente, valoreSogliaCPU);
    NOT_EMPTY(posizioniSpawnMosca);
}

void ControllerRane::OnStarted() {
    ControllerLivello::OnStarted();
    ranaBlu->cpu = CPU;
    for (const Ref<Object>& posizione : posizioniSpawnMosca)
        posizioniMosca.push_back({.posizione = posizione});
    ImpostaSogliaSpawn();
    // Comes after the list is filled, because the range of the draw is its size.
    randomizzatore.emplace(0, int(posizioniMosca.size()));
}

void ControllerRane::ImpostaSogliaSpawn() {
    sogliaSpawn = TheWorld().random.Float(sogliaSpawnMinima, sogliaSpawnMassima);
}

void ControllerRane::OnFrame() {
    timerSpawn += TheWorld().clock.delta;
    if (timerSpawn < sogliaSpawn) return;
    // Takes off the old wait before a new one is drawn, and keeps the rest: 4.02 seconds against 4
    // leave 0.02.
    timerSpawn = std::fmod(timerSpawn, sogliaSpawn);
    ImpostaSogliaSpawn();
    CompariMosca();
}

void ControllerRane::CompariMosca() {
    // Must come before the count, or places whose insect is gone would still fill the limit.
    SvuotaPosizioniLibere();
    if (ContaMosche() > moscheMassimeContemporaneamente) return;
    PosizioneMosca& posto = posizioniMosca[randomizzatore.value().Estrai()];
    // If the place drawn is taken, nothing appears until the next wait is over.
    if (!posto.occupata) SpawnaMosca(posto);
}

void ControllerRane::SvuotaPosizioniLibere() {
    for (PosizioneMosca& posto : posizioniMosca)
        if (!posto.mosca || !posto.mosca->IsActive()) posto = {.posizione = posto.posizione};
}

int ControllerRane::ContaMosche() const {
    return int(std::ranges::count(posizioniMosca, true, &PosizioneMosca::occupata));
}

void ControllerRane::SpawnaMosca(PosizioneMosca& posizioneMosca) {
    PoolSystem& pool = TheWorld().random.Chance(0.2f) ? *poolLibellule : *poolMosche;
    posizioneMosca.mosca = pool.Istanzia(posizioneMosca.posizione->Position());
    // Marked even if the pool gave nothing; the next SvuotaPosizioniLibere frees it again.
    posizioneMosca.occupata = true;
    if (posizioneMosca.mosca) posizioneMosca.mosca->Get<Animator>()->Play("Arrive");
}

} // namespace Ostrevan::Brisolas::Rane
