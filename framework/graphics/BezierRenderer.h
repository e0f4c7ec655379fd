// Draws a path as a line, and draws it again while its handles move.
//
//   BezierRenderer: {curva: {usaTransform: true, puntoInizialeTransform: Rod, ...}}
#pragma once

#include "framework/tween/CurvaBezier.h"
#include "runtime/object/Component.h"

class BezierRenderer : public Component {
public:
    bool onStart = true, onUpdate = true;
    int risoluzioneLinea = 30; // points of the line
    Ref<LineRenderer> linea;   // none: the object's own
    CurvaBezier curva;

    void Disegna();

    void OnStarted() override;
    void OnLateFrame() override;
};
