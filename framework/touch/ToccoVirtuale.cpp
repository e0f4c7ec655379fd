/*
 * Puts one scripted finger on each listed Touchable, moves them with the object and takes them
 * away again. Press fills listaTocchiCreati, OnFrame carries its fingers along, and Release,
 * Cancel and OnDisabled empty it through Finisci. Tap and DoubleTap play Press and Release from a
 * timed routine.
 */
#include "framework/touch/ToccoVirtuale.h"

#include "framework/hub/Lists.h"
#include "framework/touch/Touchable.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Routine.h"

DESCRIBE(ToccoVirtuale, Component) {
    FIELDS(specificaTouchable, listaTouchable);
    OPERATIONS(Press, Release, Cancel, Tap, DoubleTap, SetPosizione, PrendiTouchables);
}

void ToccoVirtuale::ListaTouchables::AggiungiTouchable() {
    RastelFramework::AggiungiAllArray(lista, nullptr);
}

void ToccoVirtuale::PrendiTouchables() {
    listaTouchable.lista.assign(Touchable::Attivi().begin(), Touchable::Attivi().end());
}

void ToccoVirtuale::OnStarted() {
    if (!specificaTouchable) PrendiTouchables();
}

void ToccoVirtuale::Press() {
    if (haPremuto) return;
    if (!specificaTouchable) PrendiTouchables();
    haPremuto = true;
    // Walks by index and asks haPremuto each time, since listeners run inside CreaToccoVirtuale
    // and may change the list or end the press.
    for (std::size_t i = 0; i < listaTouchable.lista.size() && haPremuto; ++i) {
        const Ref<Touchable> touchable = listaTouchable.lista[i];
        const ToccoRef tocco = touchable ? touchable->CreaToccoVirtuale(object.Position(), true) : nullptr;
        if (!tocco) continue;
        listaTocchiCreati.push_back(tocco);
        // Whoever heard of the press may have ended it before the finger was in the list.
        if (!haPremuto) Finisci(ultimaFine_);
    }
}

void ToccoVirtuale::OnFrame() {
    for (const ToccoRef& tocco : listaTocchiCreati) tocco->SetPosizioneVirtuale(object.Position(), true);
}

void ToccoVirtuale::Release() { Finisci(&Touchable::DistruggiTocco); }
void ToccoVirtuale::Cancel() { Finisci(&Touchable::CancellaTocco); }

void ToccoVirtuale::Finisci(Fine fine) {
    ultimaFine_ = fine;
    while (!listaTocchiCreati.empty()) {
        const ToccoRef tocco = std::move(listaTocchiCreati.back());
        // Out of the list before the call, so a listener that ends the press again does not meet
        // it twice.
        listaTocchiCreati.pop_back();
        if (tocco->manager) ((*tocco->manager).*fine)(tocco);
    }
    haPremuto = false;
}

void ToccoVirtuale::OnDisabled() {
    StopRoutines();
    // The stopped routine never reaches its own reset, and without this one no tap could start
    // again.
    isTapping = false;
    Cancel();
}

// ---- Taps ----

void ToccoVirtuale::Tap() {
    if (!haPremuto && !isTapping) Run(Batti(1));
}
void ToccoVirtuale::DoubleTap() {
    if (!haPremuto && !isTapping) Run(Batti(2));
}

// Two taps press at 0 and 0.2 seconds and release at 0.1 and 0.3.
Routine ToccoVirtuale::Batti(int volte) {
    isTapping = true;
    for (int i = 0; i < volte; ++i) {
        if (i > 0) co_await Seconds(0.1f);
        Press();
        co_await Seconds(0.1f);
        Release();
    }
    isTapping = false;
}
