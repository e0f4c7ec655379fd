/*
 * Poses a set of objects from curves at one shared moment between 0 and 1. OnCreated notes where
 * they rest, OnFrame moves the moment on, and SetTempo writes the pose, so playing and scrubbing
 * go through the same code. SetTempo relies on what OnCreated stored.
 */
#include "framework/motion/Animazione.h"

#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/ui/Element.h"

DESCRIBE(Animazione, Component) {
    FIELDS(durata, isPlaying, ciclo, timeIndipendent, tracce);
    OPERATIONS(Play, SetTempo);
}

void Animazione::OnCreated() {
    for (Traccia& traccia : tracce) {
        // Read before SetTempo(0) below moves anything.
        traccia.inizio = traccia.oggetto->LocalPosition().xy();
        if (!traccia.alfa.IsEmpty()) traccia.grafico = ElementoGrafico(traccia.oggetto);
    }
    SetTempo(0);
}

void Animazione::Play() {
    isPlaying = true;
    SetTempo(0);
}

void Animazione::OnFrame() {
    if (!isPlaying || durata <= 0) return;
    const Clock& clock = TheWorld().clock;
    // With durata 3, a delta of 0.03 s moves it on by 0.01.
    const float next = tempo_ + (timeIndipendent ? clock.unscaledDelta : clock.delta) / durata;
    isPlaying = ciclo || next < 1;
    // Keeps the remainder, so 1.25 goes on at 0.25; without ciclo it ends exactly at 1.
    SetTempo(ciclo ? next - std::floor(next) : std::min(next, 1.0f));
}

void Animazione::SetTempo(float tempo) {
    tempo_ = tempo;
    const auto at = [&](const Curve& curve, float otherwise) {
        return curve.IsEmpty() ? otherwise : curve.At(tempo);
    };
    for (Traccia& traccia : tracce) {
        Object& thing = *traccia.oggetto;
        if (!traccia.x.IsEmpty() || !traccia.y.IsEmpty()) {
            auto* element = Has<Element>(thing);
            // An axis without a curve gets its present way written back, so it stays where other
            // code put it.
            const Vec2 now = element ? element->Offset() : thing.LocalPosition().xy() - traccia.inizio;
            const Vec2 way = {at(traccia.x, now.x), at(traccia.y, now.y)};
            if (element)
                element->SetOffset(way);
            else
                thing.SetLocalPosition({traccia.inizio + way, thing.LocalPosition().z});
        }
        if (!traccia.angolo.IsEmpty()) thing.SetLocalEuler({0, 0, traccia.angolo.At(tempo)});
        if (!traccia.scala.IsEmpty() || !traccia.scalaX.IsEmpty() || !traccia.scalaY.IsEmpty()) {
            // scala 2 and scalaX 0.5 give 1 across and 2 up.
            const float scale = at(traccia.scala, 1);
            thing.SetLocalScale({scale * at(traccia.scalaX, 1), scale * at(traccia.scalaY, 1), 1});
        }
        if (!traccia.alfa.IsEmpty()) traccia.grafico.SetAlpha(traccia.alfa.At(tempo));
    }
}
