/*
 * Loads a scene in a coroutine that looks once a frame whether the loading is done, then marks it
 * ready and leaves it waiting for AttivaScena. The caller and the coroutine share the loader;
 * scenaCaricata_ guards activation and isDone keeps it from happening twice.
 */
#include "framework/hub/CaricatoreSceneAsync.h"

void CaricatoreSceneAsync::AttivaScena(Callback<void()> callbackSuccesso,
                                       Callback<void()> callbackFallimento) {
    if (!scenaCaricata_) return callbackFallimento();
    // The exchange lets one call through to CaricaScena; later calls skip it and still report
    // success.
    if (!std::exchange(operazioneAsincrona->isDone, true))
        RastelFramework::CaricaScena(operazioneAsincrona->nomeScena, operazioneAsincrona->additiva);
    callbackSuccesso();
}

Routine CaricatoreSceneAsync::RoutineCaricaScenaAsync(std::string nomeScena, bool attivaScenaAlCompletamento,
                                                      bool additiva, Callback<void()> callbackOnCaricata,
                                                      Callback<void(float)> callbackOnUpdate) {
    // Holds the loader across the waits, even if the caller drops its pointer.
    const auto keptAlive = shared_from_this();
    co_await NextFrame();
    operazioneAsincrona = Operazione{Loading(nomeScena), nomeScena, additiva};
    Loading& loading = operazioneAsincrona->loading;
    for (callbackOnUpdate(progresso); !loading.IsDone(); callbackOnUpdate(progresso)) co_await NextFrame();
    // scenaCaricata_ stays false here, so AttivaScena keeps failing, and callbackOnCaricata is not
    // called.
    if (!loading.Result()) {
        operazioneAsincrona->isDone = true;
        PlatformLog(LogLevel::Error, "There is no scene " + nomeScena);
        co_return;
    }
    progresso = 0.9f;
    scenaCaricata_ = true;
    callbackOnCaricata();
    if (attivaScenaAlCompletamento) AttivaScena();
}

std::shared_ptr<CaricatoreSceneAsync> RastelFramework::CaricaScenaAsync(
    std::string nomeScena, Component& chiamante, bool attivaScenaAlCompletamento, bool additiva,
    Callback<void()> callbackOnCaricata, Callback<void(float)> callbackOnUpdate) {
    auto loader = std::make_shared<CaricatoreSceneAsync>();
    chiamante.Run(loader->RoutineCaricaScenaAsync(std::move(nomeScena), attivaScenaAlCompletamento, additiva,
                                                  callbackOnCaricata, callbackOnUpdate));
    return loader;
}
