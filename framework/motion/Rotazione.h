// Turns its object: evenly, or through a full turn as its curve says.
#pragma once

#include "framework/motion/CicloAnimazione.h"

class Rotazione : public CicloAnimazione {
public:
    enum class TipoRotazione { Lineare, Curva };

    TipoRotazione tipoRotazione = TipoRotazione::Lineare;
    Asse asseRotazione = Asse::Z;
    Vec3 rotazione; // in hundreds of degrees a second
    Coordinate coordinateLocali = Coordinate::Local;

    Rotazione() { curva = Curve::Smooth(0, 0, 1, 1); }
    bool IsRotazioneCurva() const { return tipoRotazione == TipoRotazione::Curva; }
    // Counts when the object starts.
    void SetAsseRotazione(Asse asse) { asseRotazione = asse; }
    void PlayOneShot() override;
    void OnStarted() override;
    void OnFrame() override;

protected:
    void Applica(float valore) override { object.SetLocalEuler(asse_ * (valore * 360)); }

private:
    Vec3 asse_;
};
ENUM_NAMES(Rotazione::TipoRotazione, Lineare, Curva)
