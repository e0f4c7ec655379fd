// Copies of one object, made in advance and used again and again: coins, bullets, bursts. Whoever got one
// gives it back by switching it off.
//
//   PoolSystem: {modello: '@/Coin', numeroOggetti: 20, container: '@'}
//
//   if (Object* coin = pool->Istanzia(place)) coin->Get<Coin>()->Fly();
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Event.h"
#include "runtime/object/Routine.h"

class PoolSystem : public Component {
public:
    Ref<Object> modello;
    bool disattivaModello = true;
    int numeroOggetti = 10; // made at first; later how many there are
    bool disattivaOggettiPool = true;
    // Around the copies, which go with it. None: the root of the pool's own scene. But a pool on that root
    // needs one, or its copies stay in the world.
    Ref<Object> container;
    bool onStart = true;   // fills itself in its first frame
    bool canExpand = true; // makes one more when none is free
    bool inizializzato = false;
    // Seconds of unscaled time: before it fills itself, and after each copy, so that many don't hold up a
    // frame.
    float delay = 0, tempoYieldCiclo = 0;
    Event<> callbackInizializzazione;
    std::vector<Ref<Object>> oggettiPool;

    void Inizializza() { Inizializza(nullptr); }
    void Inizializza(Callback<void()> callbackInizializzazioneRuntime);
    // The first one that is switched off; none before the pool is filled.
    Maybe<Object> GetItemDisponibile();

    // Places a free one and switches it on; none if there is none. Places are those in the world, angles
    // local degrees.
    Maybe<Object> Instantiate(Vec3 posizione, Quat rotazione, bool usaRotazioneInEulerAngles = false,
                              Vec3 rotazioneEuler = {});
    Maybe<Object> Instantiate(Vec3 posizione) { return Instantiate(posizione, Quat()); }
    Maybe<Object> Instantiate(Vec3 posizione, Vec3 rotazioneLocale) {
        return Instantiate(posizione, Quat(), true, rotazioneLocale);
    }
    Maybe<Object> Istanzia(Vec3 posizione) { return Instantiate(posizione); }
    Maybe<Object> Istanzia(Vec3 posizione, Vec3 rotazioneLocale) {
        return Instantiate(posizione, rotazioneLocale);
    }
    // Takes all back.
    void DisattivaTutti();

    void OnStarted() override;

private:
    Routine Fill(Callback<void()> done);
    Object& MakeCopy();
};
