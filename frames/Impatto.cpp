/*
 * Shows a burst by scaling a fixed set of rays along two curves. Play picks the rays, then starts
 * a tween that drives Anima and a delayed call that switches the object off, both lasting
 * animazione.durata.
 */
#include "frames/Impatto.h"

#include "framework/tween/RastelTween.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Kelvaro {

DESCRIBE(Impatto, Component) { FIELDS(tipoImpatto, animazione, spicchi, sortingGroup); }

void Impatto::MostraSpicchi() {
    for (std::size_t i = 0; i < spicchi.size(); ++i) {
        bool visibile = true;
        if (tipoImpatto == TipoImpatto::Direzione) visibile = i < 2 || i == 6 || i > 7;
        // Drawn for each ray by itself, so the number of rays varies from play to play.
        if (tipoImpatto == TipoImpatto::RadialePiccolo) visibile = TheWorld().random.Value() > 0.5f;
        spicchi[i]->object.SetActive(visibile);
    }
}

void Impatto::Play() {
    RastelTween::Cancella(object); // what is left of a burst that was cut short
    MostraSpicchi();
    object.SetActive(true);
    // Sets the first scale at once; otherwise the rays could appear in the size that the last play
    // left.
    Anima(0);
    RastelTween::Valore(object, 0.0f, 1.0f, animazione.durata)->SetOnUpdate({this, &Impatto::Anima});
    RastelTween::DelayedCall(object, {this, &Impatto::AnimazioneConclusa}, animazione.durata);
}

void Impatto::Anima(float progresso) {
    const Vec3 scala(animazione.larghezza.At(progresso), animazione.lunghezza.At(progresso), 1);
    for (const auto& spicchio : spicchi) spicchio->object.SetLocalScale(scala);
}

void Impatto::CambiaColore(Color colore) {
    // Hidden rays too, so the colour also holds for a later play that shows others.
    for (const auto& spicchio : spicchi) spicchio->color = colore;
}

void Impatto::SetSortingLayer(int numero) { sortingGroup->order = numero; }

} // namespace Ostrevan::Shared::Kelvaro
