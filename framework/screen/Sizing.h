// Components that take a size from a place or a distance in the world.
#pragma once

#include "framework/events/EventoWrapped.h"
#include "framework/hub/Scalars.h"
#include "framework/tween/CurvaAnimazione.h"
#include "runtime/math/Color.h"
#include "runtime/object/Component.h"

class SpriteRenderer;

// Scales its object by one of its world coordinates, as if it went into the distance.
class ScalaInBaseAdAltezza : public Component {
public:
    struct IntervalloScala {
        float coordinataA = 0, scalaA = 1;
        float coordinataB = 10, scalaB = 2;
        Curve curvaScala = CurvaAnimazione::Lineare();
        EventoWrappedFloat eventoOnUpdate; // how far it is from A to B, from 0 to 1
    };

    Asse asse = Asse::Y;
    // Of those that overlap the last decides; outside all the scale stays.
    std::vector<IntervalloScala> intervalli = {IntervalloScala()};
    float coordinataAttuale = 0;

    float PrendiCoordinata() const;
    void AggiungiElemento() { intervalli.emplace_back(); }
    void OnLateFrame() override;
};
RECORD_FIELDS(ScalaInBaseAdAltezza::IntervalloScala, coordinataA, scalaA, coordinataB, scalaB, curvaScala,
              eventoOnUpdate)

// Draws a tiled or sliced sprite as wide as two objects are apart.
class SpriteStretcher : public Component {
public:
    bool onStart = true, onUpdate = false;
    float modificatoreScala = 1, offset = 0; // the distance times the one, less the other
    Ref<Object> vincoloA, vincoloB;
    Ref<SpriteRenderer> spriteRenderer; // none: its own

    void Allunga();
    void OnStarted() override;
    void OnFrame() override;
};

// Measures the distance between two objects, for laying out a level. It draws nothing.
class Righello : public Component {
public:
    Ref<Object> uno, due;
    float modificatore = 1;
    int cifreDecimali = 2;
    // How an editor would draw it.
    bool mostraCoordinate = true;
    float raggioSfere = 0.1f;
    Color coloreLinea = {1, 235 / 255.0f, 4 / 255.0f, 1}, coloreSfere = {1, 0, 0, 1};

    float misura = 0;
    std::string testoMisura = "0";

    // Makes the ends that are missing, as children.
    void Inizializza();
    void AggiornaScritta();
    void OnFrame() override;
};
