// Squashes and stretches its object along an axis without changing its volume: by a curve, by the object's
// own speed, or by whoever sets `stretch`.
#pragma once

#include "framework/motion/CicloAnimazione.h"

class SquashStretch : public CicloAnimazione {
public:
    float stretch = 0;      // from -1, flat, to 1, long
    float modificatore = 3; // how many times as long it gets, 1 or more
    Asse asse = Asse::Y;
    bool mantieniPivotAllaBase = false; // its lower end stays in place; nothing else can move it then
    bool isVelocityBased = false;
    float velocitaLerpVelocityBased = 10;
    float direzioneAsse = 1; // -1 turns stretching and squashing round

    void OnStarted() override;
    void OnFrame() override;

protected:
    void Applica(float valore) override;

private:
    void SeguiVelocita();
    void Deforma();

    Vec3 scala_, posizioneLocale_, posizionePrecedente_;
};
