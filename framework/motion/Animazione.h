// Moves the things below its object along curves, all in step: a wave of the hand, a face that changes its
// mood, a scene that shows how a game goes. It plays round and round, or somebody scrubs it:
//
//   Animazione: {durata: 3, tracce: [{oggetto: '@/Hand', y: [[0, 0], [0.5, 90], [1, 0]]}]}
//
//   animazione->isPlaying = false;
//   animazione->SetTempo(0.5f);             the middle
//
// Curves run from 0 to 1, whatever the length.
#pragma once

#include "framework/graphics/ElementoGrafico.h"
#include "runtime/math/Curve.h"
#include "runtime/object/Component.h"
#include "runtime/object/FieldKind.h"

class Animazione : public Component {
public:
    // What one thing does. Without a curve, that side of it is left alone.
    struct Traccia {
        Ref<Object> oggetto;
        Curve x, y;                  // the way from its place at rest
        Curve angolo;                // degrees
        Curve scala, scalaX, scalaY; // multiply each other
        Curve alfa;

        Vec2 inizio; // its place at rest, where it is no element of the interface
        ElementoGrafico grafico;
    };

    float durata = 1; // seconds
    bool isPlaying = true;
    bool ciclo = true;           // goes round
    bool timeIndipendent = true; // goes on while the game stands still
    std::vector<Traccia> tracce;

    // From its beginning.
    void Play();
    // From 0 to 1; shows that moment.
    void SetTempo(float tempo);
    float Tempo() const { return tempo_; }

    void OnCreated() override;
    void OnFrame() override;

private:
    float tempo_ = 0;
};
RECORD_FIELDS(Animazione::Traccia, oggetto, x, y, angolo, scala, scalaX, scalaY, alfa)
