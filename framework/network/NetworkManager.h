// HTTP for a component: one check, one download and one upload at a time; a second of its kind is dropped.
// A request ends without a callback when the owner's object is switched off. An empty address sends nothing,
// and fails.
#pragma once

#include "framework/events/EventoWrapped.h"
#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"
#include "runtime/services/Http.h"

class NetworkManager {
public:
    // Hears the body, or what went wrong: code, or an event that lives as long as the owner.
    struct Risposta : Callback<void(std::string)> {
        using Callback::Callback;
        Risposta(EventoStringa& evento) : Callback(&evento, &EventoStringa::Invoke) {}
    };

    explicit NetworkManager(Component& scriptPadre) : scriptPadre(scriptPadre) {}

    Ref<Component> scriptPadre;

    // As of the last check.
    bool connesso() const { return stato_->connesso; }
    bool isCheckingConnection() const { return stato_->check.IsRunning(); }
    bool isScaricandoValore() const { return stato_->download.IsRunning(); }
    bool isCaricandoValore() const { return stato_->upload.IsRunning(); }

    void CheckConnection(Callback<void()> callbackSuccesso, Callback<void()> callbackFallimento,
                         int tempoTimeOut, std::string urlDaTestare, bool debug = false);
    void ScaricaValore(std::string urlFileTXT, Risposta callbackSuccesso = AzioneVuota,
                       Risposta callbackFallimento = {}, int tempoTimeOut = 20);
    void CaricaValore(std::string urlDoveCaricare, HttpRequest::Fields formDaCaricare,
                      Risposta callbackSuccesso, Risposta callbackFallimento, int tempoTimeOut);
    // As the form's only field, "ValoreCaricato".
    void CaricaValore(std::string urlDoveCaricare, std::string valoreDaCaricare,
                      Risposta callbackSuccesso = AzioneVuota, Risposta callbackFallimento = {},
                      int tempoTimeOut = 20);
    static constexpr auto AzioneVuota = [](auto&&...) {};

private:
    // Shared with the coroutines, which may outlive this helper.
    struct Stato {
        bool connesso = false;
        RoutineHandle check, download, upload;
    };
    void Invia(RoutineHandle& inCorso, HttpRequest richiesta, Risposta successo, Risposta fallimento);

    std::shared_ptr<Stato> stato_ = std::make_shared<Stato>();
};

// Tells a counter of a new install, once: at the first start with a connection.
class DownloadCounter : public Component {
public:
    std::string urlFilePHP, urlTestConnessione;
    float delay = 4;
    NetworkManager networkManager{*this};

    // Counts as done whatever the counter answers.
    void NuovoUtente();
    void OnStarted() override { Run(Registra()); }

private:
    Routine Registra();
};

// Downloads a text and hands it to its events.
class ScaricaValoreInternet : public Component {
public:
    std::string urlValoreDaScaricare;
    bool onStart = false, onEnable = false;
    EventoStringa callbackSuccesso, callbackFallimento;
    NetworkManager networkManager{*this};

    void ScaricaValore();
    // For content or code to call; the world does not.
    void OnStart();
    void OnEnabled() override;
};
