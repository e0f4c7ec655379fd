// When one part of an animation begins, how long it takes and how it eases.
#pragma once

#include "framework/tween/CurvaAnimazione.h"
#include "runtime/object/FieldKind.h"

struct ParametriAnimazione {
    float delay = 0, durata = 0.2f; // seconds
    Curve curva = CurvaAnimazione::Smooth();

    ParametriAnimazione() = default;
    // Without a curve, or with an empty one, it eases in and out.
    ParametriAnimazione(float delay, float durata, const Curve& curva = {})
        : delay(delay),
          durata(durata),
          curva(curva.IsEmpty() ? CurvaAnimazione::Smooth() : curva) {}

    float DurataComplessiva() const { return durata + delay; }
};
RECORD_FIELDS(ParametriAnimazione, delay, durata, curva)
