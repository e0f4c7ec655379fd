/*
 * Keeps the three descriptions of a box in step: corner objects lead to corner points, and these
 * to the bounds. Aggiorna picks the direction by tipoBox, and the tests, the clamping and the
 * random point read only the bounds.
 */
#include "framework/hub/Shapes.h"

#include "framework/hub/Randomness.h"
#include "framework/hub/Scalars.h"

Box::Box(float xMinima, float xMassima, float yMinima, float yMassima, float zMinima, float zMassima)
    : tipoBox(TipoBox::Coordinate),
      xMinima(xMinima),
      xMassima(xMassima),
      yMinima(yMinima),
      yMassima(yMassima),
      zMinima(zMinima),
      zMassima(zMassima) {}

Box::Box(Vec3 verticeAngoloUno, Vec3 verticeAngoloDue)
    : tipoBox(TipoBox::Vertici),
      verticeAngoloUno(verticeAngoloUno),
      verticeAngoloDue(verticeAngoloDue) {
    Aggiorna();
}

// The kind keeps its default, Transform, so Aggiorna reads the objects' positions right away.
Box::Box(Ref<Object> verticeTransformUno, Ref<Object> verticeTransformDue)
    : verticeTransformUno(verticeTransformUno),
      verticeTransformDue(verticeTransformDue) {
    Aggiorna();
}

void Box::Aggiorna() {
    if (TipoCoordinate()) {
        // Here the bounds lead, and the corner points are derived from them.
        verticeAngoloUno = {xMassima, yMassima, zMassima};
        verticeAngoloDue = {xMinima, yMinima, zMinima};
        return;
    }
    if (TipoTransform()) CalcolaVettoriVertici();
    CalcolaCoordinate();
}

void Box::CalcolaVettoriVertici() {
    // With either object missing the former corner points stay, and the bounds are still worked
    // out from them.
    if (!verticeTransformUno || !verticeTransformDue) return;
    verticeAngoloUno = verticeTransformUno->Position();
    verticeAngoloDue = verticeTransformDue->Position();
}

void Box::CalcolaCoordinate() {
    // Sorts each axis by itself, as the corners may be any opposite pair: x of 3 and -1 gives -1
    // to 3.
    std::tie(xMinima, xMassima) = std::minmax({verticeAngoloUno.x, verticeAngoloDue.x});
    std::tie(yMinima, yMassima) = std::minmax({verticeAngoloUno.y, verticeAngoloDue.y});
    std::tie(zMinima, zMassima) = std::minmax({verticeAngoloUno.z, verticeAngoloDue.z});
}

bool Box::IsPositionInside(Vec3 p) const {
    return xMinima <= p.x && p.x <= xMassima && yMinima <= p.y && p.y <= yMassima && zMinima <= p.z &&
           p.z <= zMassima;
}

Vec3 Box::Clampa(Vec3 p) const {
    using RastelFramework::Clamp;
    return {Clamp(p.x, xMinima, xMassima), Clamp(p.y, yMinima, yMassima), Clamp(p.z, zMinima, zMassima)};
}

Vec3 Box::Random() const { return RastelFramework::RandomInsideBox(*this); }
