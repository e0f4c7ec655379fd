#include "framework/touch/Tocco.h"

#include "framework/touch/Touchable.h"
#include "runtime/draw/Camera.h"
#include "runtime/ui/Pointers.h"

bool Tocco::isOverUI() const {
    return tipoTocco != TipoTocco::Virtuale && pointers->IsOverInterface(fingerId);
}

void Tocco::SetPosizioneVirtuale(Vec3 posizione, bool usaPosizioneWorld) {
    posizioneVirtuale = usaPosizioneWorld ? manager->telecamera->WorldToScreen(posizione) : posizione;
}
