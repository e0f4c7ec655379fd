// Two fingers on a Touchable, followed together: they pinch, pan and turn.
#pragma once

#include "framework/touch/Tocco.h"

class Gesture;
using GestureRef = std::shared_ptr<Gesture>;
using EventoGesture = Event<GestureRef>;

class Gesture {
public:
    Ref<Touchable> manager;
    ToccoRef tocco_1, tocco_2;
    Ref<Object> oggetto;

    // In seconds of unscaled time.
    float tempoGesture = 0;
    double tempoInizioGesture = 0, tempoFineGesture = 0;

    // The middle between the fingers: at the start, now, and its change in the last update.
    Vec3 posizioneMediaInizialeScreen, posizioneMediaInizialeWorld;
    Vec3 posizioneMediaScreen, posizioneMediaWorld;
    Vec3 deltaPosizioneScreen, deltaPosizioneWorld;
    // From one finger to the other.
    float distanzaTocchiInizialeScreen = 0, distanzaTocchiScreen = 0, deltaDistanzaTocchiScreen = 0;
    float distanzaTocchiInizialeWorld = 0, distanzaTocchiWorld = 0, deltaDistanzaTocchiWorld = 0;
    // Of the line between them, as the camera sees it, in degrees.
    float rotazioneIniziale = 0, rotazione = 0, deltaRotazione = 0;

    bool hasPinched = false, hasPanned = false, hasRotated = false;

    Ref<Touchable> GetTouchable() const { return manager; }
    float GetRotation() const;

private:
    friend class Touchable;

    void Misura();
    void Inizia();
    void Aggiorna(float deltaTime);
};

template <> struct FieldCodec<GestureRef> {
    static void Read(GestureRef&, const Node& node, ContentReader& reader) {
        reader.Fail(node, "only two fingers make this value; leave the brackets out");
    }
};
