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

// The same with English names beside the Italian ones. Buttons and transitions hold this one, so that both
// of their faces read and write the same values.
struct AnimationParameters : ParametriAnimazione {
    float& duration = durata;
    Curve& curve = curva;

    AnimationParameters() = default;
    // Keeps a given curve even if it has no keys.
    AnimationParameters(float delay, float duration, const Curve& curve = CurvaAnimazione::Smooth())
        : ParametriAnimazione(delay, duration) {
        curva = curve;
    }
    AnimationParameters(const ParametriAnimazione& other) : ParametriAnimazione(other) {}
    AnimationParameters(const AnimationParameters& other) : ParametriAnimazione(other) {}
    AnimationParameters& operator=(const AnimationParameters& other) {
        ParametriAnimazione::operator=(other);
        return *this;
    }

    float OverallDuration() const { return DurataComplessiva(); }
};
RECORD_FIELDS(AnimationParameters, delay, durata, curva, duration, curve)
