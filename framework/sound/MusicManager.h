// Plays one piece of music at a time, round and round, and fades it in and out on plain time.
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
    Ref<SoundSource> audioSource;
    float volumeMassimo = 1;
    bool isPaused = false; // or stopped
    bool isPlaying = false;
    std::string richiestaCaricamentoRisorsa; // the piece that is being loaded
    bool isAzioneInCorso = false;
    RoutineHandle routineMultimedia, routineVolume;

    void Play(std::string nomeTraccia, float durataFadeIn = 0, Callback<void()> callbackCompletata = {});
    // The last two also give back the memory of the piece.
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

    void OnCreated() override;

private:
    void Inizia(RoutineHandle& routine, Routine lavoro);
    Routine PlayRoutine(std::string nomeTraccia, float durataFadeIn, Callback<void()> callbackCompletata);
    Routine StopRoutine(float durataFadeOut, Callback<void()> callbackCompletata);
    Routine PausaRoutine(float durataFade, Callback<void()> callbackCompletata);
    Routine RiprendiRoutine(float durataFade, Callback<void()> callbackCompletata);
    Routine CambiaTracciaRoutine(std::string nomeTraccia, float durataFadeOut, float durataFadeIn,
                                 Callback<void()> callbackCompletata);
    Routine VolumeRoutine(float volume, float durataTransizione, Callback<void()> callbackCompletata);
    Routine Sfuma(float volume, float durata);
};
