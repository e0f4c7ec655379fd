// Takes over another object's place, size and turn, at once or smoothly.
#pragma once

#include "runtime/object/Component.h"

class CopiaAttributi : public Component {
public:
    Ref<Object> target;
    Vec3 offsetPosizione;
    bool posizione = true, scala = true, rotazione = true;
    bool lerpaPosizione = false, lerpaScala = false, lerpaRotazione = false;
    bool timeIndipendent = false;
    float velocitaLerpPosizione = 5, velocitaLerpScala = 5, velocitaLerpRotazione = 5;

    bool IsLerpAttivo() const { return lerpaPosizione || lerpaScala || lerpaRotazione; }
    void OnLateFrame() override;
};
