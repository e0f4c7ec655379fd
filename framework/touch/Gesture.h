// Two fingers on a Touchable, followed together: they pinch, pan and turn.
#pragma once

#include "framework/touch/Tocco.h"

class Gesture;
using GestureRef = std::shared_ptr<Gesture>;
using EventoGesture = Event<GestureRef>;

class Gesture {
public:
    // For Touchable::CreaGesture, which starts it at once.
    Gesture(Touchable& owner, ToccoRef tocco1, ToccoRef tocco2);
    virtual ~Gesture() = default;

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

    // ---- Its life, as its Touchable runs it ----
    void Start();
    void Update();
    void Distruggi();
    void Cancella();

    void OnGestureBegin() { Chiama(PairEvent::Begin, "OnGestureBegin"); }
    void OnGestureKeep() { Chiama(PairEvent::Keep, "OnGestureKeep"); }
    void OnPinchBegin() { Chiama(PairEvent::PinchBegin, "OnPinchBegin"); }
    void OnPinchChanged() { Chiama(PairEvent::PinchChanged, "OnPinchChanged"); }
    void OnPanBegin() { Chiama(PairEvent::PanBegin, "OnPanBegin"); }
    void OnPanChanged() { Chiama(PairEvent::PanChanged, "OnPanChanged"); }
    void OnRotateBegin() { Chiama(PairEvent::RotateBegin, "OnRotateBegin"); }
    void OnRotateChanged() { Chiama(PairEvent::RotateChanged, "OnRotateChanged"); }
    void OnGestureEnd() { Chiama(PairEvent::End, "OnGestureEnd"); }
    void OnGestureCancel() { Chiama(PairEvent::Cancel, "OnGestureCancel"); }

private:
    template <class> friend class Recycler;

    void Misura();
    void Riconosci();
    void Chiama(PairEvent evento, std::string_view nome);

    std::weak_ptr<Gesture> self_;
};

template <> struct FieldCodec<GestureRef> : MadeByFingers<Gesture> {};
