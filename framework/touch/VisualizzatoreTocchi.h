// Shows where the screen is touched, for recordings: one finger or the mouse as a pointing hand, more as a
// halo each. It stands on a canvas.
#pragma once

#include "runtime/input/Input.h"
#include "runtime/object/Component.h"

class VisualizzatoreTocchi : public Component {
public:
    int numeroDitaMassime = 10;
    Ref<Object> graficaDito, modelloAlone;
    Ref<Object> targetDito; // the hand's top points at it
    Ref<Object> containerAloni;

    std::vector<Ref<Object>> listaAloni;
    int oldNumeroTocchi = 0;

    void CompariDito();
    void ScompariDito();
    void DisattivaAloni();
    void PosizionaDito(Vec3 posizione); // in the world
    static bool IsToccoDown(const Touch& touch) { return touch.phase == Touch::Phase::Began; }
    static bool IsToccoUp(const Touch& touch) { return !touch.IsDown(); }

    void OnStarted() override;
    void OnFrame() override;

private:
    Vec3 Punto(const Touch& touch) const;
    void SeguiMouse();

    std::vector<Vec3> dita_; // of this frame
};
