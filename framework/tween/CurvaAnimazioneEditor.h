// For whoever tunes a curve: lists its keys, and loads a preset to start from. It does nothing by itself.
#pragma once

#include "framework/tween/CurvaAnimazione.h"
#include "runtime/object/Component.h"

class CurvaAnimazioneEditor : public Component {
public:
    Curve curva{{{0, 0}, {1, 0}}};
    std::vector<Curve::Key> keyframesCurva;                             // copies
    TipoCurvaAnimazione curvaAnimazione = TipoCurvaAnimazione::Lineare; // the preset to load

    void AggiornaListaKeyframe() { keyframesCurva = curva.keys; }
    void CaricaCurva() { curva = CurvaAnimazione::TipoCurva(curvaAnimazione); }
    void Stampa() const;
};
