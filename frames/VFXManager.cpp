/*
 * Takes a burst from the pool, places, sizes and colours it, and plays it. The front, top and
 * scene variants just fill in arguments for Esplosione, so a request that the pool cannot serve
 * ends there without effect. Size stays on the pooled object, so each burst sets its own and the
 * reset puts back 1.
 */
#include "frames/VFXManager.h"

#include "framework/pool/PoolSystem.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Kelvaro {

DESCRIBE(VFXManager, Component) {
    FIELDS(pool, coloreNero);
    OPERATIONS(ResettaEsplosioni);
}

static constexpr Vec3 RIGHT{1, 0, 0}, UP{0, 1, 0}, FORWARD{0, 0, 1};

// Up to 45 degrees to either side.
static Vec3 Leaning(Vec3 direction) {
    // Both callers pass a unit axis at right angles to RIGHT, so the sum cannot be zero. For UP, a
    // draw of 1 gives (1, 1, 0) and 45 degrees, 0.5 about 27.
    return (direction + RIGHT * TheWorld().random.Float(-1, 1)).Normalized();
}

void VFXManager::Esplosione(TipoImpatto tipo, Vec3 posizione, Vec3 asseUp, Vec3 asseForward, Color colore,
                            float dimensione, int orderLayer) {
    const auto burst = pool->Instantiate(posizione, Quat::Looking(asseUp, asseForward));
    if (!burst) return;
    burst->SetLocalScale(dimensione);
    auto& impatto = *burst->Get<Impatto>();
    impatto.SetSortingLayer(orderLayer);
    impatto.tipoImpatto = tipo;
    impatto.CambiaColore(colore);
    impatto.Play();
}

void VFXManager::EsplosioneFrontView(TipoImpatto tipo, Vec3 posizione, Color colore, float dimensione,
                                     int orderLayer) {
    Esplosione(tipo, posizione, FORWARD, Leaning(UP), colore, dimensione, orderLayer);
}

void VFXManager::EsplosioneTopView(TipoImpatto tipo, Vec3 posizione, float dimensione, int orderLayer) {
    Esplosione(tipo, posizione, UP, Leaning(FORWARD), coloreNero, dimensione, orderLayer);
}

void VFXManager::ImpattoScenaPerformance() {
    Esplosione(TipoImpatto::Direzione, {0, -3, 11}, FORWARD * -1, UP, Color(0, 0, 0), 0.3f, -1);
}

void VFXManager::ResettaEsplosioni() {
    pool->DisattivaTutti();
    for (const Ref<Object>& burst : pool->oggettiPool) burst->SetLocalScale(1);
}

} // namespace Ostrevan::Shared::Kelvaro
