// Plays one piece of music at a time, in a loop, and fades it in and out on unscaled time.
//
//   MusicManager::Instance().Play("Music/MainMenu", 1);
//   MusicManager::Instance().Stop(2);
//
// Each order takes the place of the one before, whose callback then never comes. Durations are seconds; 0 is
// at once.
#pragma once

#include "framework/SingletonIstanziabile.h"
#include "runtime/object/Routine.h"
#include "runtime/sound/SoundSource.h"

class MusicManager : public SingletonIstanziabile<MusicManager> {
public:
    // What the test buttons use.
    struct Debug {
        std::string nomeTraccia, nomeTracciaSuccessiva;
        float durataTransizione = 2, volumeDaImpostare = 0.5f;
    };

    Ref<SoundSource> audioSource;
    float volumeMassimo = 1;
    bool isPaused = false; // or stopped
    bool isPlaying = false;
    std::string richiestaCaricamentoRisorsa; // the piece that is being loaded
    bool isAzioneInCorso = false;
    RoutineHandle routineMultimedia, routineVolume;
    Debug debug;

    void Play(std::string nomeTraccia, float durataFadeIn = 0, Callback<void()> callbackCompletata = {});
    // The memory of a piece that has ended goes by itself, asked for or not.
    void Stop(float durataFadeOut = 0, bool chiamaGarbageCollector = false,
              Callback<void()> callbackCompletata = {});
    void Pausa(float durataFade = 0, Callback<void()> callbackCompletata = {});
    void Riprendi(float durataFade = 0, Callback<void()> callbackCompletata = {});
    void TogglePausa(float durataFade = 0, Callback<void()> callbackCompletata = {});
    void CambiaTraccia(std::string nomeTraccia, float durataFadeOut = 0, float durataFadeIn = 0,
                       bool chiamaGarbageCollector = false, Callback<void()> callbackCompletata = {});
    // While a piece is being faded, only what later fades reach.
    void ImpostaVolumeMassimo(float volume, float durataTransizione = 0,
                              Callback<void()> callbackCompletata = {});
    void FermaRoutineMultimedia();
    void SetIsPaused(bool valore);
    void SetIsPlaying(bool valore) { SetIsPaused(!valore); }

    // Test buttons: the orders with the values of `debug`.
    void BottonePlay() { Play(debug.nomeTraccia, debug.durataTransizione); }
    void BottoneStop() { Stop(debug.durataTransizione, true); }
    void BottonePausa() { Pausa(debug.durataTransizione); }
    void BottoneRiprendi() { Riprendi(debug.durataTransizione); }
    void BottoneImpostaVolume() { ImpostaVolumeMassimo(debug.volumeDaImpostare, debug.durataTransizione); }
    void BottoneCambiaTraccia() {
        CambiaTraccia(debug.nomeTracciaSuccessiva, debug.durataTransizione, debug.durataTransizione, true);
    }

    void OnCreated() override;

private:
    // In the place of the work that runs.
    void Begin(RoutineHandle& running, Routine work);
    void Finish(const Callback<void()>& done);
    void SetVolume(float volume);
    Routine Fade(float volume, float seconds);

    Routine PlayWork(std::string name, float fadeIn, Callback<void()> done);
    Routine StopWork(float fadeOut, Callback<void()> done);
    Routine PauseWork(float fade, Callback<void()> done);
    Routine ResumeWork(float fade, Callback<void()> done);
    Routine ChangeWork(std::string name, float fadeOut, float fadeIn, Callback<void()> done);
    Routine VolumeWork(float volume, float fade, Callback<void()> done);
};
