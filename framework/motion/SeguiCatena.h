// Links of a chain, each following the one before it.
#pragma once

#include "runtime/object/Component.h"

#include <vector>

// Keeps its distance, like a trailer.
class SeguiCatena : public Component {
public:
    Ref<Object> target;
    float velocitaFollow = 20; // how quickly it closes the gap
    float distanzaMinima = 1;

    void OnFrame() override;
};

// Goes exactly where the target went, some steps of the physics later.
class SeguiCatenaFisso : public Component {
public:
    Ref<Object> target;
    int posizioniPerFrame = 60; // places it remembers
    int frameDiDistacco = 30;   // steps it is behind
    bool attivo = true;
    std::vector<Vec3> listaPosizioniPassate; // the newest first

    // It waits until it knows enough places again.
    void SvuotaLista() { listaPosizioniPassate.clear(); }

    void OnPhysicsStep() override;
};
