// The easing presets. Each leads progress from 0 to 1 to an eased value.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/math/Curve.h"

enum class TipoCurvaAnimazione {
    Lineare,            // t
    LineareInversa,     // falls from 1 to 0
    Smooth,             // leaves and arrives gently
    Esponenziale,       // leaves gently
    Logaritmica,        // arrives gently
    LogaritmicaInversa, // falls from 1 to 0, slowly at first
    BackOut,            // shoots over the end and comes back
    BackIn,             // takes a run-up below the start
    Pulse               // out to 1 and back to 0
};
ENUM_NAMES(TipoCurvaAnimazione, Lineare, LineareInversa, Smooth, Esponenziale, Logaritmica,
           LogaritmicaInversa, BackOut, BackIn, Pulse)

// They live as long as the program and never change. Content names them like the enumeration: `curva:
// BackOut`.
class CurvaAnimazione {
public:
    static const Curve& Lineare() { return TipoCurva(TipoCurvaAnimazione::Lineare); }
    static const Curve& LineareInversa() { return TipoCurva(TipoCurvaAnimazione::LineareInversa); }
    static const Curve& Smooth() { return TipoCurva(TipoCurvaAnimazione::Smooth); }
    static const Curve& Esponenziale() { return TipoCurva(TipoCurvaAnimazione::Esponenziale); }
    static const Curve& Logaritmica() { return TipoCurva(TipoCurvaAnimazione::Logaritmica); }
    static const Curve& LogaritmicaInversa() { return TipoCurva(TipoCurvaAnimazione::LogaritmicaInversa); }
    static const Curve& BackOut() { return TipoCurva(TipoCurvaAnimazione::BackOut); }
    static const Curve& BackIn() { return TipoCurva(TipoCurvaAnimazione::BackIn); }
    static const Curve& Pulse() { return TipoCurva(TipoCurvaAnimazione::Pulse); }

    // Smooth for a value outside the enumeration.
    static const Curve& TipoCurva(TipoCurvaAnimazione tipo);
    static bool IsPreset(const Curve& curve);
};
