/*
 * Evaluates a cubic Bezier path whose four points are fixed or copied from four objects. Every
 * evaluation refreshes the points first, so the path bends with its objects while something moves
 * along it.
 */
#include "framework/tween/CurvaBezier.h"

#include "runtime/draw/LineRenderer.h"

CurvaBezier::CurvaBezier(Vec3 puntoIniziale, Vec3 manigliaIniziale, Vec3 manigliaFinale, Vec3 puntoFinale)
    : puntoIniziale(puntoIniziale),
      manigliaIniziale(manigliaIniziale),
      manigliaFinale(manigliaFinale),
      puntoFinale(puntoFinale) {}

CurvaBezier::CurvaBezier(Ref<Object> puntoIniziale, Ref<Object> manigliaIniziale, Ref<Object> manigliaFinale,
                         Ref<Object> puntoFinale) {
    AssegnaTransform(puntoIniziale, manigliaIniziale, manigliaFinale, puntoFinale);
    // Fills the points at once, so that they can be read before the first evaluation.
    Aggiorna();
}

void CurvaBezier::AssegnaTransform(Ref<Object> inizio, Ref<Object> primaManiglia, Ref<Object> secondaManiglia,
                                   Ref<Object> fine) {
    usaTransform = true;
    puntoInizialeTransform = inizio;
    manigliaInizialeTransform = primaManiglia;
    manigliaFinaleTransform = secondaManiglia;
    puntoFinaleTransform = fine;
}

void CurvaBezier::Aggiorna() {
    if (!usaTransform) return;
    const auto follow = [](Vec3& point, const Ref<Object>& object) {
        if (object) point = object->Position();
    };
    follow(puntoIniziale, puntoInizialeTransform);
    follow(manigliaIniziale, manigliaInizialeTransform);
    follow(manigliaFinale, manigliaFinaleTransform);
    follow(puntoFinale, puntoFinaleTransform);
}

Vec3 CurvaBezier::GetPosizione(float t) {
    Aggiorna();
    const float u = 1 - t;
    // The weights add up to 1: at t = 0.5 they are 0.125, 0.375, 0.375 and 0.125.
    return u * u * u * puntoIniziale + 3 * u * u * t * manigliaIniziale + 3 * u * t * t * manigliaFinale +
           t * t * t * puntoFinale;
}

void CurvaBezier::Disegna(LineRenderer& linea, int n) {
    if (usaTransform) linea.inWorld = true;
    linea.points.resize(std::size_t(std::max(n, 0)));
    // With n = 4, t takes 0, 0.25, 0.5 and 0.75. With n at 0 or below the line is emptied and
    // nothing is divided.
    for (int i = 0; i < n; ++i) linea.points[std::size_t(i)] = GetPosizione(float(i) / float(n));
}
