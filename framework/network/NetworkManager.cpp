/*
 * Sends HTTP requests for components and reports their outcome through callbacks. Checks,
 * downloads and uploads pass through Invia, which runs Exchange as a coroutine of the owner and
 * keeps its handle in the shared state, where it doubles as the busy mark. Two components build on
 * this: one announces an install and notes that in the store, the other hands a downloaded text to
 * its events.
 */
#include "framework/network/NetworkManager.h"

#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"

DESCRIBE(DownloadCounter, Component) {
    FIELDS(urlFilePHP, urlTestConnessione, delay);
    OPERATIONS(NuovoUtente);
}
DESCRIBE(ScaricaValoreInternet, Component) {
    FIELDS(urlValoreDaScaricare, onStart, onEnable, callbackSuccesso, callbackFallimento);
    OPERATIONS(ScaricaValore, OnStart);
}

static constexpr const char* REGISTERED_KEY = "DownloadCounter_Registrato";

static Routine Exchange(std::shared_ptr<RoutineHandle> running, HttpRequest request,
                        NetworkManager::Risposta onSuccess, NetworkManager::Risposta onFailure) {
    const auto answer = std::make_shared<std::optional<HttpAnswer>>();
    // The answer is shared with this lambda, so one that arrives after the coroutine is gone still
    // has somewhere to go.
    services->http.Send(std::move(request), [answer](const HttpAnswer& came) { *answer = came; });
    co_await Until([&] { return answer->has_value(); });
    *running = {}; // a callback may send the next one
    if ((*answer)->Ok())
        onSuccess((*answer)->body);
    else
        onFailure((*answer)->error);
}

void NetworkManager::Invia(RoutineHandle& inCorso, HttpRequest richiesta, Risposta successo,
                           Risposta fallimento) {
    // Neither callback hears of a request dropped here.
    if (inCorso.IsRunning()) return;
    // The pointer shares ownership of the whole state but points at one handle, so Exchange can
    // clear that handle even when the helper is gone.
    inCorso = scriptPadre->Run(Exchange({stato_, &inCorso}, std::move(richiesta), successo, fallimento));
}

void NetworkManager::CheckConnection(Callback<void()> callbackSuccesso, Callback<void()> callbackFallimento,
                                     int tempoTimeOut, std::string urlDaTestare, bool) {
    const auto outcome = [&](bool connesso, Callback<void()> callback) {
        // Copies the state, since it runs after this call has returned. The result is stored
        // before the callback, which can therefore read connesso.
        return [stato = stato_, connesso, callback](std::string) {
            stato->connesso = connesso;
            callback();
        };
    };
    Invia(stato_->check, {.address = std::move(urlDaTestare), .timeout = double(tempoTimeOut)},
          outcome(true, callbackSuccesso), outcome(false, callbackFallimento));
}

void NetworkManager::ScaricaValore(std::string urlFileTXT, Risposta callbackSuccesso,
                                   Risposta callbackFallimento, int tempoTimeOut) {
    Invia(stato_->download, {.address = std::move(urlFileTXT), .timeout = double(tempoTimeOut)},
          callbackSuccesso, callbackFallimento);
}

void NetworkManager::CaricaValore(std::string urlDoveCaricare, HttpRequest::Fields formDaCaricare,
                                  Risposta callbackSuccesso, Risposta callbackFallimento, int tempoTimeOut) {
    Invia(stato_->upload,
          {.method = HttpRequest::Method::PostForm,
           .address = std::move(urlDoveCaricare),
           .form = std::move(formDaCaricare),
           .timeout = double(tempoTimeOut)},
          callbackSuccesso, callbackFallimento);
}

void NetworkManager::CaricaValore(std::string urlDoveCaricare, std::string valoreDaCaricare,
                                  Risposta callbackSuccesso, Risposta callbackFallimento, int tempoTimeOut) {
    CaricaValore(std::move(urlDoveCaricare),
                 HttpRequest::Fields{{"ValoreCaricato", std::move(valoreDaCaricare)}}, callbackSuccesso,
                 callbackFallimento, tempoTimeOut);
}

Routine DownloadCounter::Registra() {
    co_await RealSeconds(delay);
    // A failed check leaves the key unset, so the next start tries again.
    if (!services->store.Has(REGISTERED_KEY))
        networkManager.CheckConnection({this, &DownloadCounter::NuovoUtente}, {}, 20, urlTestConnessione);
}

void DownloadCounter::NuovoUtente() {
    networkManager.ScaricaValore(urlFilePHP);
    // Written as soon as the request is handed over, without waiting for its answer.
    services->store.SetInt(REGISTERED_KEY, 1);
    services->store.Flush();
}

void ScaricaValoreInternet::ScaricaValore() {
    // Each event becomes a Risposta that holds its address, so nothing is copied and listeners
    // added while the download runs are heard too.
    networkManager.ScaricaValore(urlValoreDaScaricare, callbackSuccesso, callbackFallimento);
}

void ScaricaValoreInternet::OnStart() {
    if (onStart) ScaricaValore();
}

void ScaricaValoreInternet::OnEnabled() {
    if (onEnable) ScaricaValore();
}
