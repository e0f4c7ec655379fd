/*
 * Lays a line between two objects as a sine wave that flattens as they move apart. Each frame
 * turns the direction object along the rope, measures the stretch, picks the axis of the waves and
 * rewrites the points.
 */
#include "framework/graphics/Corda.h"

#include "framework/hub/Scalars.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/object/Describe.h"

DESCRIBE(Corda, Component) {
    FIELDS(risoluzione, frequenzaCreste, ampiezzaMassima, curvaAmpiezza, estensioneMassima, estensioneMinima,
           offsetGuardaTelecamera, angoloRotazione, direzioneCordaTransform, puntoIniziale, puntoFinale,
           linea);
    MAY_BE_NONE(telecamera);
}

void Corda::InizializzaCorda() {
    linea->inWorld = true;
    linea->points.resize(std::size_t(risoluzione));
}

void Corda::OnFrame() {
    const Vec3 start = puntoIniziale->Position(), end = puntoFinale->Position();
    Object& direction = *direzioneCordaTransform;
    // Two ends in one place give no direction, so the object keeps its own.
    const Vec3 along = end == start ? direction.Forward() : end - start;
    direction.SetRotation(Quat::Looking(along));

    lunghezzaCorda = along.Length();
    lunghezzaCordaNormalizzata =
        Clamp01(RastelFramework::Remappa(lunghezzaCorda, estensioneMinima, estensioneMassima, 0, 1));
    // With limits of 1 and 4, a length of 2.5 is a stretch of 0.5 and leaves half of
    // `ampiezzaMassima`.
    ampiezza = ampiezzaMassima * (1 - lunghezzaCordaNormalizzata);
    if (offsetGuardaTelecamera) {
        direzioneOffset = Cross(along.Normalized(), telecamera->Forward());
    } else {
        const float angle = angoloRotazione * DEGREES_TO_RADIANS;
        direzioneOffset = {std::cos(angle), direction.LocalPosition().y, std::sin(angle)};
    }

    InizializzaCorda(); // `risoluzione` may have changed
    const float height = curvaAmpiezza.At(lunghezzaCordaNormalizzata) * ampiezza;
    for (int i = 0; i < risoluzione; ++i) {
        const float t = float(i) / float(risoluzione);
        // `frequenzaCreste` counts full waves. With one wave and 20 points, point 5 has t = 0.25
        // and lies at full height.
        const float wave = height * std::sin(t * float(frequenzaCreste) * 2 * PI);
        linea->points[std::size_t(i)] = Lerp(start, end, t) + direzioneOffset * wave;
    }
}
