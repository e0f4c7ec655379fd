// Follows another object at the distance it has at the start.
#pragma once

#include "runtime/object/Component.h"

class Segui : public Component {
public:
    struct AssiBloccate {
        bool x = false, y = false, z = false;
        bool IsSomethingBlocked() const { return x || y || z; }
    };

    Ref<Object> target;
    float velocitaFollow = 0; // how quickly it closes the gap; 0 leaves none
    // Leaves its parent, keeps its distance in the target's surroundings and ends with the target.
    bool isShadow = false;
    AssiBloccate bloccaAssi; // where it stays as it is
    bool copiaRotazione = false;

    // Hidden while the target is switched off.
    bool rendererDisattivato = false;
    void SetRendererAttivo(bool valore);
    void Posiziona(Vec3 posizione);

    void OnStarted() override;
    void OnLateFrame() override;

private:
    Vec3 distanza_;
    Quat rotazioneIniziale_;
};
