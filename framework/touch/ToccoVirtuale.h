// A scripted finger for the computer's players. It touches where its object is, and to what it touches it is
// like any other finger.
//
//   finger->SetPosizione(hole->object.Position());
//   finger->Tap();
#pragma once

#include "framework/touch/Tocco.h"
#include "runtime/object/Component.h"

class Routine;

class ToccoVirtuale : public Component {
public:
    struct ListaTouchables {
        std::vector<Ref<Touchable>> lista;

        void AggiungiTouchable();
    };

    bool specificaTouchable = false; // touches only those listed instead of all there are
    ListaTouchables listaTouchable;

    bool haPremuto = false, isTapping = false;
    std::vector<ToccoRef> listaTocchiCreati;

    void SetPosizione(Vec3 posizione) { object.SetPosition(posizione); }
    void Press();
    void Release();
    // Takes the finger away; nothing comes of the press.
    void Cancel();
    // Both run on scaled time, and do nothing during a press or another tap.
    void Tap();
    void DoubleTap();
    void PrendiTouchables();

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    using Fine = void (Touchable::*)(ToccoRef);
    void Finisci(Fine fine);
    Routine Batti(int volte);

    Fine ultimaFine_ = nullptr;
};
RECORD_FIELDS(ToccoVirtuale::ListaTouchables, lista)
