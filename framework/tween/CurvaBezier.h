// A path through space: from a start to an end, bent by two handles. Its four points stand still or follow
// four objects.
#pragma once

#include "runtime/object/FieldKind.h"

class LineRenderer;

class CurvaBezier {
public:
    bool usaTransform = false;
    Vec3 puntoIniziale, manigliaIniziale, manigliaFinale, puntoFinale;
    Ref<Object> puntoInizialeTransform, manigliaInizialeTransform, manigliaFinaleTransform,
        puntoFinaleTransform;

    CurvaBezier() = default;
    CurvaBezier(Vec3 puntoIniziale, Vec3 manigliaIniziale, Vec3 manigliaFinale, Vec3 puntoFinale);
    CurvaBezier(Ref<Object> puntoIniziale, Ref<Object> manigliaIniziale, Ref<Object> manigliaFinale,
                Ref<Object> puntoFinale);

    // From now on the path follows these objects.
    void AssegnaTransform(Ref<Object> puntoIniziale, Ref<Object> manigliaIniziale, Ref<Object> manigliaFinale,
                          Ref<Object> puntoFinale);
    // Reads where the four objects are; one that is gone leaves its point where it was.
    void Aggiorna();
    // t goes from 0 to 1 along the path, and beyond.
    Vec3 GetPosizione(float t);
    // Gives a line n points along the path. The last lies one step before the end.
    void Disegna(LineRenderer& linea, int n);
    // An outline for an editor's scene view; the app draws none.
    void Disegna(int, std::optional<Color> = {}) const {}
};
RECORD_FIELDS(CurvaBezier, usaTransform, puntoIniziale, manigliaIniziale, manigliaFinale, puntoFinale,
              puntoInizialeTransform, manigliaInizialeTransform, manigliaFinaleTransform,
              puntoFinaleTransform)
