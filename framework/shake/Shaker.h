// Shakes its object: by jolts that games ask for, by a constant tremble, and by zones of the world that it
// comes near. It sits on the parent of a camera, on a panel or on any other thing.
//
//   shaker->OneShot(0.5f, 0.15f);
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/math/Curve.h"
#include "runtime/object/Component.h"

class Element;
class VolumeShaker;

// A jolt that dies away.
struct OneShotShake {
    float intensita = 0.5f, tempo = 0.15f; // 0 to 1, and seconds
    Curve curva{{{0, 0, 2, 2}, {1, 1}}};
    float intensitaCorrente = 0, timerLifeTime = 0;
    bool terminato = false;

    void Aggiorna(float deltaTime);
    float GetIntensitaCorrente() const { return intensitaCorrente; }
    float GetLifeTime() const { return timerLifeTime; }
    bool IsTerminato() const { return terminato; }
};

class Shaker : public Component {
public:
    enum class TipoRicercaVolumi { Manuale, Continua, Observer };

    bool attivo = true;
    Vec3 modificatoreIntensita{1, 1, 1}; // how far it goes at full intensity
    float tempoMovimento = 0.01f;        // seconds from one point to the next
    Curve curvaMovimento{{{0, 0, 2, 2}, {1, 1}}};
    bool usaCostante = false;
    float intensitaCostante = 0;
    bool usaVolumi = false;
    bool prendiAncheVolumiInattivi = true;
    bool cercaVolumiOnEnable = false;
    // Zones are looked for on demand, every few seconds, or tell of themselves.
    TipoRicercaVolumi metodoRicercaVolumi = TipoRicercaVolumi::Manuale;
    float frequenzaAggiornamentoRicercaVolumi = 1;
    std::vector<Ref<VolumeShaker>> listaVolumi;

    float intensita = 0;                    // now, from 0 to 1
    std::vector<OneShotShake> listaOneShot; // those that have ended are used again

    // Without a curve it dies away slowly at first.
    void OneShot(float intensita, float tempo, const Curve& curva = {});
    void OneShot(const OneShotShake& oneShot) { OneShot(oneShot.intensita, oneShot.tempo, oneShot.curva); }
    void Attiva();
    // Goes back to where it belongs.
    void Disattiva();

    void CercaVolumi();
    void RegistraVolume(VolumeShaker& volume);
    void UnregistraVolume(VolumeShaker& volume);
    bool IsRicercaManuale() const { return metodoRicercaVolumi == TipoRicercaVolumi::Manuale; }
    bool IsRicercaContinua() const { return metodoRicercaVolumi == TipoRicercaVolumi::Continua; }
    bool IsRicercaObserver() const { return metodoRicercaVolumi == TipoRicercaVolumi::Observer; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Vec3 Posizione() const;
    void SetPosizione(Vec3 posizione);
    float SommaVolumi();
    void GeneraPosizioneRandom();

    Element* elemento_ = nullptr;
    Vec3 posizioneLocalIniziale_, posizioneRandomPrecedente_, posizioneRandom_;
    float timer_ = 0, timerRicerca_ = 0;
};
ENUM_NAMES(Shaker::TipoRicercaVolumi, Manuale, Continua, Observer)

// A zone in which shakers shake, most in its middle.
class VolumeShaker : public Component {
public:
    enum class TipoNotificaRegister { OnStart, OnAttivazione, OnAwake, Manuale };
    enum class TipoNotificaUnregister { OnDistruzione, OnDisattivazione, Manuale };

    bool attivo = true;
    float intensitaAlCentro = 0.5f;
    Curve curvaFalloff{{{0, 1}, {1, 0, -2, 2}}}; // over the distance, the rim being 1
    float raggio = 10;
    // Tells shakers of its coming and going.
    bool mandaEventiObserver = false;
    TipoNotificaRegister notificaRegister = TipoNotificaRegister::OnStart;
    TipoNotificaUnregister notificaUnregister = TipoNotificaUnregister::OnDistruzione;

    void RegistraVolume();
    void UnregistraVolume();
    // What it adds to a shaker at a place.
    float IntensitaIn(Vec3 posizione) const;

    void OnCreated() override { Notifica(TipoNotificaRegister::OnAwake); }
    void OnStarted() override { Notifica(TipoNotificaRegister::OnStart); }
    void OnEnabled() override { Notifica(TipoNotificaRegister::OnAttivazione); }
    void OnDisabled() override { Notifica(TipoNotificaUnregister::OnDisattivazione); }
    void OnDestroyed() override { Notifica(TipoNotificaUnregister::OnDistruzione); }

private:
    void Notifica(TipoNotificaRegister momento);
    void Notifica(TipoNotificaUnregister momento);
};
ENUM_NAMES(VolumeShaker::TipoNotificaRegister, OnStart, OnAttivazione, OnAwake, Manuale)
ENUM_NAMES(VolumeShaker::TipoNotificaUnregister, OnDistruzione, OnDisattivazione, Manuale)
