// Shakes its object: by jolts that games ask for, by a constant tremble, and by zones of the world that it
// comes near. It holds its object in place, and so sits on the parent of a camera, on a panel or on what is
// seen of a piece.
//
//   shaker->OneShot(0.5f, 0.15f);
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/math/Curve.h"
#include "runtime/object/Component.h"

#include <memory>

class Element;
class VolumeShaker;

// A jolt that dies away.
struct OneShotShake {
    float intensita = 0.5f, tempo = 0.15f; // 0 to 1, and seconds
    Curve curva{{{0, 0, 2, 2}, {1, 1}}};
    float intensitaCorrente = 0, timerLifeTime = 0;
    bool terminato = false;

    OneShotShake() = default;
    OneShotShake(float intensita, float tempo, Curve curva)
        : intensita(intensita),
          tempo(tempo),
          curva(std::move(curva)) {}
    // The copy starts from the beginning.
    OneShotShake(const OneShotShake& other) : OneShotShake(other.intensita, other.tempo, other.curva) {}
    OneShotShake& operator=(const OneShotShake&) = default;

    void Aggiorna(float deltaTime);
    float GetIntensitaCorrente() const { return intensitaCorrente; }
    float GetLifeTime() const { return timerLifeTime; }
    bool IsTerminato() const { return terminato; }
};

using OneShotShakeRef = std::shared_ptr<OneShotShake>;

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
    OneShotShake oneShotTest; // what OneShotInspector fires

    float intensita = 0;                       // now, from 0 to 1
    std::vector<OneShotShakeRef> listaOneShot; // those that have not ended

    // Without a curve it dies away slowly at first.
    void OneShot(float intensita, float tempo, const Curve& curva = {});
    void OneShot(const OneShotShake& oneShot) { OneShot(oneShot.intensita, oneShot.tempo, oneShot.curva); }
    void OneShotInspector() { OneShot(oneShotTest); }
    // For a jolt that its owner wants to watch or to end early.
    void AggiungiOneShot(OneShotShakeRef oneShot) { listaOneShot.push_back(std::move(oneShot)); }
    void RimuoviOneShot(OneShotShakeRef oneShot);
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
    float SommaOneShot();
    void GeneraPosizioneRandom();

    Element* elemento_ = nullptr;
    Vec3 posizioneLocalIniziale_, posizioneRandomPrecedente_, posizioneRandom_;
    float timer_ = 0, timerRicerca_ = 0;
    std::vector<OneShotShakeRef> spare_; // ended jolts, so that a new one allocates nothing
};
ENUM_NAMES(Shaker::TipoRicercaVolumi, Manuale, Continua, Observer)

// A zone in which shakers shake, most in its middle.
class VolumeShaker : public Component {
public:
    enum class TipoNotificaRegister { OnStart, OnAttivazione, OnAwake, Manuale };
    enum class TipoNotificaUnregister { OnDistruzione, OnDisattivazione, Manuale };
    enum class TipoGizmos { Mai, Sempre, SoloSelected };

    bool attivo = true;
    float intensitaAlCentro = 0.5f;
    Curve curvaFalloff{{{0, 1}, {1, 0, -2, 2}}}; // over the distance, the rim being 1
    float raggio = 10;
    // Tells shakers of its coming and going.
    bool mandaEventiObserver = false;
    TipoNotificaRegister notificaRegister = TipoNotificaRegister::OnStart;
    TipoNotificaUnregister notificaUnregister = TipoNotificaUnregister::OnDistruzione;
    TipoGizmos disegnaGizmo = TipoGizmos::SoloSelected; // when an editor draws it

    void RegistraVolume();
    void UnregistraVolume();
    bool IsRegisterOnStart() const { return notificaRegister == TipoNotificaRegister::OnStart; }
    bool IsRegisterOnAttivazione() const { return notificaRegister == TipoNotificaRegister::OnAttivazione; }
    bool IsRegisterOnAwake() const { return notificaRegister == TipoNotificaRegister::OnAwake; }
    bool IsRegisterManuale() const { return notificaRegister == TipoNotificaRegister::Manuale; }
    bool IsUnregisterOnDistruzione() const {
        return notificaUnregister == TipoNotificaUnregister::OnDistruzione;
    }
    bool IsUnregisterOnDisattivazione() const {
        return notificaUnregister == TipoNotificaUnregister::OnDisattivazione;
    }
    bool IsUnregisterManuale() const { return notificaUnregister == TipoNotificaUnregister::Manuale; }
    // What it adds to a shaker at a place.
    float IntensitaIn(Vec3 posizione) const;

    void OnCreated() override {
        if (mandaEventiObserver && IsRegisterOnAwake()) RegistraVolume();
    }
    void OnStarted() override {
        if (mandaEventiObserver && IsRegisterOnStart()) RegistraVolume();
    }
    void OnEnabled() override {
        if (mandaEventiObserver && IsRegisterOnAttivazione()) RegistraVolume();
    }
    void OnDisabled() override {
        if (mandaEventiObserver && IsUnregisterOnDisattivazione()) UnregistraVolume();
    }
    void OnDestroyed() override {
        if (mandaEventiObserver && IsUnregisterOnDistruzione()) UnregistraVolume();
    }
};
ENUM_NAMES(VolumeShaker::TipoGizmos, Mai, Sempre, SoloSelected)
ENUM_NAMES(VolumeShaker::TipoNotificaRegister, OnStart, OnAttivazione, OnAwake, Manuale)
ENUM_NAMES(VolumeShaker::TipoNotificaUnregister, OnDistruzione, OnDisattivazione, Manuale)
