// Simple shapes in the world: play areas, places to appear in, bounds for a piece. Games keep them as fields.
#pragma once

#include "runtime/object/FieldKind.h"

// A box along the axes, given by two corner objects, two corner points or its bounds. After a change to what
// it is given by, Aggiorna brings the rest up to date. Corner objects are not followed by themselves.
//
//   campo: {tipoBox: Coordinate, xMinima: -2, xMassima: 2, yMinima: -4, yMassima: 4}
class Box {
public:
    enum class TipoBox { Transform, Vertici, Coordinate };

    TipoBox tipoBox = TipoBox::Transform;
    Ref<Object> verticeTransformUno, verticeTransformDue;
    Vec3 verticeAngoloUno, verticeAngoloDue; // in the world, in any order
    float xMinima = 0, xMassima = 0, yMinima = 0, yMassima = 0, zMinima = 0, zMassima = 0;

    Box() = default;
    Box(float xMinima, float xMassima, float yMinima, float yMassima, float zMinima = 0, float zMassima = 0);
    Box(Vec3 verticeAngoloUno, Vec3 verticeAngoloDue);
    Box(Ref<Object> verticeTransformUno, Ref<Object> verticeTransformDue);

    void Aggiorna();
    // From the corner objects, if both are there, to the corner points, and from these to the bounds.
    void CalcolaVettoriVertici();
    void CalcolaCoordinate();

    // The surface belongs to the inside.
    bool IsPositionInside(Vec3 posizione) const;
    bool IsPositionOutside(Vec3 posizione) const { return !IsPositionInside(posizione); }
    Vec3 Clampa(Vec3 posizione) const;
    // Any point inside, at random.
    Vec3 Random() const;
    // An outline for an editor's scene view; the app draws none.
    void Disegna(std::optional<Color> = {}) const {}

    float width() const { return xMassima - xMinima; }
    float height() const { return yMassima - yMinima; }
    float depth() const { return zMassima - zMinima; }
    Vec3 GetDimensioni() const { return {width(), height(), depth()}; }
    Vec3 centro() const { return Lerp(verticeAngoloUno, verticeAngoloDue, 0.5f); }
    Vec3 GetCentro() const { return centro(); }

    bool TipoTransform() const { return tipoBox == TipoBox::Transform; }
    bool TipoVertici() const { return tipoBox == TipoBox::Vertici; }
    bool TipoCoordinate() const { return tipoBox == TipoBox::Coordinate; }
};
ENUM_NAMES(Box::TipoBox, Transform, Vertici, Coordinate)
RECORD_FIELDS(Box, tipoBox, verticeTransformUno, verticeTransformDue, verticeAngoloUno, verticeAngoloDue,
              xMinima, xMassima, yMinima, yMassima, zMinima, zMassima)

struct Sfera {
    Vec3 origineSfera;
    float raggioSfera = 0;
};
RECORD_FIELDS(Sfera, origineSfera, raggioSfera)

struct Linea {
    Vec3 puntoA, puntoB;

    float lunghezza() const { return Distance(puntoA, puntoB); }
};
RECORD_FIELDS(Linea, puntoA, puntoB)
