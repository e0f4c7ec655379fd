// Loads a scene over several frames, and holds it back until it is wanted.
//
//   loader = RastelFramework::CaricaScenaAsync("Arena", *this);
//   if (loader->ScenaCaricata()) loader->AttivaScena();
#pragma once

#include "framework/hub/Objects.h"
#include "runtime/content/Templates.h"

// Lives in a shared_ptr: its coroutine keeps it too.
class CaricatoreSceneAsync : public std::enable_shared_from_this<CaricatoreSceneAsync> {
public:
    struct Operazione {
        Loading loading;
        std::string nomeScena;
        bool additiva = false;
        bool isDone = false; // the scene stands in the world, or there is none of that name
    };

    std::optional<Operazione> operazioneAsincrona;
    float progresso = 0; // stops at 0.9, where the scene waits

    bool ScenaCaricata() const { return scenaCaricata_; }
    // Fails, and changes nothing, until the scene is loaded.
    void AttivaScena(Callback<void()> callbackSuccesso = {}, Callback<void()> callbackFallimento = {});
    // `callbackOnUpdate` hears the progress of the frame before.
    Routine RoutineCaricaScenaAsync(std::string nomeScena, bool attivaScenaAlCompletamento = false,
                                    bool additiva = false, Callback<void()> callbackOnCaricata = {},
                                    Callback<void(float)> callbackOnUpdate = {});

private:
    bool scenaCaricata_ = false;
};

namespace RastelFramework {
// The loading stops with the coroutines of `chiamante`.
std::shared_ptr<CaricatoreSceneAsync> CaricaScenaAsync(std::string nomeScena, Component& chiamante,
                                                       bool attivaScenaAlCompletamento = false,
                                                       bool additiva = false,
                                                       Callback<void()> callbackOnCaricata = {},
                                                       Callback<void(float)> callbackOnUpdate = {});
} // namespace RastelFramework
