// Short bursts where things hit, land or score. The main scene holds one (frames/templates/VFX.yaml):
//
//   VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, ball.Position(), Palette::Ink, 1, 5);
//
// Sizes are factors: 1 is about as large as a thumb. When too many burn at once, a new one stays out.
#pragma once

#include "frames/Impatto.h"
#include "framework/Singleton.h"

class PoolSystem;

namespace Ostrevan::Shared::Kelvaro {

class VFXManager : public Singleton<VFXManager> {
public:
    enum class PianoImpatto { FrontView, TopView };

    Ref<PoolSystem> pool;
    Color coloreNero{0, 0, 0};

    // `asseUp` is where the burst faces, `asseForward` where its first ray points.
    void Esplosione(TipoImpatto tipo, Vec3 posizione, Vec3 asseUp, Vec3 asseForward, Color colore,
                    float dimensione, int orderLayer);
    // In the plane of a flat game, upwards and leaning to either side at random.
    void EsplosioneFrontView(TipoImpatto tipo, Vec3 posizione, Color colore, float dimensione,
                             int orderLayer);
    // On the ground under a camera that looks down; always dark.
    void EsplosioneTopView(TipoImpatto tipo, Vec3 posizione, float dimensione, int orderLayer);
    void ImpattoScenaPerformance();
    // Ends all bursts.
    void ResettaEsplosioni();
};

} // namespace Ostrevan::Shared::Kelvaro
