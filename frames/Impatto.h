// A short burst of rays, made by VFXManager.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/FieldKind.h"

class SortingGroup;
class SpriteRenderer;

namespace Ostrevan::Shared::Kelvaro {

// Rays to one side, all around, or a random half of those.
enum class TipoImpatto { Direzione, Radiale, RadialePiccolo };
ENUM_NAMES(TipoImpatto, Direzione, Radiale, RadialePiccolo)

class Impatto : public Component {
public:
    // How the rays grow and thin out again.
    struct Animazione {
        float durata = 0.35f;
        Curve lunghezza = Curve::Smooth(0, 0.3f, 0.6f, 1), larghezza = Curve::Smooth(0.3f, 1, 1, 0);
    };

    TipoImpatto tipoImpatto = TipoImpatto::Radiale; // of the next play
    Animazione animazione;
    std::vector<Ref<SpriteRenderer>> spicchi; // the rays, the first pointing up; at least 8
    Ref<SortingGroup> sortingGroup;

    void Play();
    void CambiaColore(Color colore);
    void SetSortingLayer(int numero);
    // Gives the burst back to its pool.
    void AnimazioneConclusa() { object.SetActive(false); }

private:
    void MostraSpicchi();
    void Anima(float progresso);
};
RECORD_FIELDS(Impatto::Animazione, durata, lunghezza, larghezza)

} // namespace Ostrevan::Shared::Kelvaro
