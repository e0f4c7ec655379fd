/*
 * Makes copies of a model, spread over frames if wanted, and lends them out. Being switched off is
 * the only mark of a free copy, so no list of loans is kept. Fill has to finish before anything is
 * handed out; from then on Instantiate takes a free copy or adds one.
 */
#include "framework/pool/PoolSystem.h"

#include "runtime/object/Describe.h"

DESCRIBE(PoolSystem, Component) {
    FIELDS(modello, disattivaModello, numeroOggetti, disattivaOggettiPool, onStart, canExpand, delay,
           tempoYieldCiclo, callbackInizializzazione);
    MAY_BE_NONE(container);
    // Inizializza is overloaded, so the cast picks the one without arguments.
    type.Operation<static_cast<void (PoolSystem::*)()>(&PoolSystem::Inizializza)>("Inizializza");
    OPERATIONS(DisattivaTutti);
}

void PoolSystem::OnStarted() {
    if (onStart) Inizializza();
}

void PoolSystem::Inizializza(Callback<void()> callbackInizializzazioneRuntime) {
    if (disattivaModello) modello->SetActive(false);
    Run(Fill(std::move(callbackInizializzazioneRuntime)));
}

Object& PoolSystem::MakeCopy() {
    Object* parent = container.Get();
    if (!parent && object.Parent()) parent = &object.Root(); // they outlive the pool, but not its scene
    return modello->Copy(parent, Vec3());
}

Routine PoolSystem::Fill(Callback<void()> done) {
    if (delay != 0) co_await RealSeconds(delay);
    // Read once, so a change during the waits can't push the index past the list.
    const int wanted = numeroOggetti;
    oggettiPool.assign(std::size_t(wanted), nullptr);
    for (int i = 0; i < wanted; ++i) {
        Object& copy = MakeCopy();
        oggettiPool[std::size_t(i)] = copy;
        if (disattivaOggettiPool) copy.SetActive(false);
        if (tempoYieldCiclo != 0) co_await RealSeconds(tempoYieldCiclo);
    }
    // Set before the callbacks, so that they can already take copies.
    inizializzato = true;
    callbackInizializzazione.Invoke();
    done();
}

Maybe<Object> PoolSystem::GetItemDisponibile() {
    if (!inizializzato) return nullptr;
    numeroOggetti = int(oggettiPool.size());
    // Skips copies destroyed elsewhere. Only a copy's own switch counts: one that is on under a
    // switched-off parent is still taken.
    for (const Ref<Object>& copy : oggettiPool)
        if (copy && !copy->IsActiveSelf()) return copy.Get();
    return nullptr;
}

Maybe<Object> PoolSystem::Instantiate(Vec3 posizione, Quat rotazione, bool usaRotazioneInEulerAngles,
                                      Vec3 rotazioneEuler) {
    if (!inizializzato) return nullptr;
    Object* copy = GetItemDisponibile();
    if (!copy) {
        if (!canExpand) return nullptr;
        copy = &MakeCopy();
        oggettiPool.push_back(copy);
        ++numeroOggetti;
    }
    // Placed while still off, so it is never active at its old place.
    copy->SetPosition(posizione);
    if (usaRotazioneInEulerAngles)
        copy->SetLocalEuler(rotazioneEuler);
    else
        copy->SetRotation(rotazione);
    copy->SetActive(true);
    return copy;
}

void PoolSystem::DisattivaTutti() {
    for (const Ref<Object>& copy : oggettiPool)
        if (copy) copy->SetActive(false);
}
