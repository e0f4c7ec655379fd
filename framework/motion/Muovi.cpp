/*
 * Adds the curve's value times a vector to the start place, or blends between two other objects,
 * and writes the result to an interface element, the local or the world position.
 */
#include "framework/motion/Muovi.h"

#include "runtime/object/Describe.h"
#include "runtime/ui/Element.h"

DESCRIBE(Muovi, CicloAnimazione) {
    FIELDS(tipoMovimento, isLocale, vettoreMovimento);
    MAY_BE_NONE(posizioneIniziale, posizioneFinale);
}

Muovi::Muovi() {
    velocita = 5;
    curva = CurvaAndataRitorno();
    oldPercentualeProgresso = 0;
}

void Muovi::OnStarted() {
    CicloAnimazione::OnStarted();
    elemento_ = object.Get<Element>();
    // Read in the same space that Applica writes to, or the object would jump on its first move.
    inizio_ = elemento_ ? elemento_->Offset() : isLocale ? object.LocalPosition() : object.Position();
}

void Muovi::Applica(float valore) {
    const Vec3 place = inizio_ + vettoreMovimento * valore;
    if (IsMovimentoTraPunti())
        object.SetPosition(Lerp(posizioneIniziale->Position(), posizioneFinale->Position(), valore));
    else if (elemento_)
        elemento_->SetOffset(place.xy());
    else if (isLocale)
        object.SetLocalPosition(place);
    else
        object.SetPosition(place);
}
