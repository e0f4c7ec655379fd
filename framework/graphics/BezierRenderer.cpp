/*
 * Draws a curve into a line at the start and late in each frame, as the two flags allow.
 */
#include "framework/graphics/BezierRenderer.h"

#include "runtime/draw/LineRenderer.h"
#include "runtime/object/Describe.h"

DESCRIBE(BezierRenderer, Component) {
    FIELDS(onStart, onUpdate, risoluzioneLinea, curva);
    MAY_BE_NONE(linea);
    OPERATIONS(Disegna);
}

void BezierRenderer::Disegna() {
    // A line once found is kept; without one nothing is drawn, and the next call looks again.
    if (!linea) linea = object.Get<LineRenderer>();
    if (linea) curva.Disegna(*linea, risoluzioneLinea);
}

void BezierRenderer::OnStarted() {
    if (onStart) Disegna();
}

void BezierRenderer::OnLateFrame() {
    if (onUpdate) Disegna();
}
