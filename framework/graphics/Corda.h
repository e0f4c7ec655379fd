// A rope between two objects: slack it lies in waves, the more it is stretched the straighter it gets.
#pragma once

#include "runtime/math/Curve.h"
#include "runtime/object/Component.h"

class LineRenderer;

class Corda : public Component {
public:
    int risoluzione = 0; // points of the line
    int frequenzaCreste = 1;
    float ampiezzaMassima = 1; // of the waves when slack
    Curve curvaAmpiezza;       // a factor for them, by how far the rope is stretched
    float estensioneMassima = 4, estensioneMinima = 1;
    // The waves lie across the camera's view, or else at an angle.
    bool offsetGuardaTelecamera = false;
    Ref<Object> telecamera;
    float angoloRotazione = 0;
    Ref<LineRenderer> linea;
    Ref<Object> direzioneCordaTransform; // turned along the rope in every frame
    Ref<Object> puntoIniziale, puntoFinale;

    float lunghezzaCorda = 0, lunghezzaCordaNormalizzata = 0, ampiezza = 0;
    Vec3 direzioneOffset;

    void InizializzaCorda();
    // An editor's button. The content brings the rope's objects, so there is nothing to create.
    void CreaCorda() {}

    void OnStarted() override { InizializzaCorda(); }
    void OnFrame() override;
};
