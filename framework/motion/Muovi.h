// Moves its object to and fro: along a way from its place, or between two others.
#pragma once

#include "framework/motion/CicloAnimazione.h"

class Element;

class Muovi : public CicloAnimazione {
public:
    enum class TipoMovimento { Vettore, TraPunti };

    TipoMovimento tipoMovimento = TipoMovimento::Vettore;
    bool isLocale = false;
    Vec3 vettoreMovimento;
    Ref<Object> posizioneIniziale, posizioneFinale;

    Muovi();
    bool IsMovimentoTraPunti() const { return tipoMovimento == TipoMovimento::TraPunti; }
    void OnStarted() override;
    // Onto its way again, after whoever moved the two places.
    void Riposiziona() { Applica(valoreParametro); }

protected:
    void Applica(float valore) override;
    void Concludi(float) override { Applica(0); }

private:
    Vec3 inizio_;
    Element* elemento_ = nullptr; // interface elements move from where they rest
};
ENUM_NAMES(Muovi::TipoMovimento, Vettore, TraPunti)
