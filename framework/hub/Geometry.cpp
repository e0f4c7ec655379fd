/*
 * Computes centroids, grid positions and angles about an axis, and draws a short-lived cross at a
 * point. An empty list or a grid of size zero is logged as an error and answered with a fallback
 * value, before it can lead to a division by zero.
 */
#include "framework/hub/Geometry.h"

#include "runtime/draw/LineRenderer.h"
#include "runtime/object/Describe.h"

Vec3 RastelFramework::Centroide(std::span<const Vec3> vettori) {
    if (vettori.empty()) {
        PlatformLog(LogLevel::Error, "Centroide richiede un array di Vector3!");
        return {};
    }
    Vec3 sum;
    for (const Vec3 vettore : vettori) sum += vettore;
    return sum / float(vettori.size());
}

float RastelFramework::Snap(float coordinata, float dimensioneGriglia, TipoSnap tipoSnap) {
    if (dimensioneGriglia == 0) {
        PlatformLog(LogLevel::Error, "SNAP: hai assegnato ZERO come dimensione griglia!");
        return coordinata;
    }
    const float grid = std::abs(dimensioneGriglia), rest = Modulo(coordinata, grid);
    if (rest == 0) return coordinata;
    // The remainder has no sign, so negative numbers need their own formula. For -7 on a grid of 5
    // it is 2: lower is -7 + 2 - 5 = -10, upper is -7 + 2 = -5.
    const float lower = coordinata < 0 ? coordinata + rest - grid : coordinata - rest;
    const float upper = coordinata < 0 ? coordinata + rest : lower + grid;
    if (tipoSnap == TipoSnap::Floor) return lower;
    if (tipoSnap == TipoSnap::Ceil) return upper;
    return coordinata >= Lerp(lower, upper, 0.5f) ? upper : lower;
}

float RastelFramework::Angle360(Vec3 from, Vec3 to, Vec3 axis, bool, bool antiorario) {
    const float lengths = std::sqrt(from.SquaredLength() * to.SquaredLength());
    // Rounding can push the cosine just past 1, where acos gives nan, hence the clamp. A vector of
    // no length counts as no turn.
    float angle = lengths < 1e-15f
                      ? 0
                      : std::acos(std::clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * RADIANS_TO_DEGREES;
    if (angle > 0 && Dot(axis, Cross(from, to)) < 0) angle = 360 - angle;
    return antiorario ? angle : 360 - angle;
}

void RastelFramework::DrawPoint(Vec3 posizione, Color colore, float lunghezzaAssi) {
    Object& cross = Object::Create("DrawPoint");
    for (const Vec3 axis : {Vec3(0, 1, 0), Vec3(0, 0, 1), Vec3(1, 0, 0)}) {
        auto& line = cross.Add<LineRenderer>();
        line.sortingLayer = SortingLayer::Overlay;
        line.inWorld = true;
        line.width = 0.02f;
        line.color = colore;
        line.points = {posizione - axis * lunghezzaAssi, posizione + axis * lunghezzaAssi};
    }
    cross.Destroy(); // it is seen until the frame ends
}
