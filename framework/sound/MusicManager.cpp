/*
 * Turns each order about the music into a coroutine that fades the one audio source and then
 * starts, pauses or stops it. Orders about the piece share routineMultimedia, so a new one cuts
 * the one before; a change of the greatest volume has routineVolume to itself. The works of the
 * first kind raise isAzioneInCorso as they begin and lower it in Finish, and VolumeWork reads it
 * to keep off a fade that is under way.
 */
#include "framework/sound/MusicManager.h"

#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/Sounds.h"

RECORD_FIELDS(MusicManager::Debug, nomeTraccia, nomeTracciaSuccessiva, durataTransizione, volumeDaImpostare)
DESCRIBE(MusicManager, Component) {
    type.Needs<SoundSource>();
    FIELDS(volumeMassimo, debug);
    MAY_BE_NONE(audioSource);
    OPERATIONS(BottonePlay, BottoneStop, BottonePausa, BottoneRiprendi, BottoneImpostaVolume,
               BottoneCambiaTraccia);
}

void MusicManager::OnCreated() {
    SingletonIstanziabile::OnCreated();
    if (!audioSource) audioSource = object.Get<SoundSource>();
    audioSource->loop = true;
    audioSource->volume = 0;
}

void MusicManager::SetIsPaused(bool valore) {
    isPaused = valore;
    isPlaying = !valore;
}

// ---- Volume ----

// A fade that still runs would have the last word.
void MusicManager::SetVolume(float volume) {
    RastelTween::Cancella(audioSource->object, Tween::TipoTween::Audio);
    audioSource->volume = volume;
}

Routine MusicManager::Fade(float volume, float seconds) {
    if (seconds == 0) {
        SetVolume(volume);
        co_return;
    }
    // The tween runs by itself and this routine only waits beside it. When an order stops the
    // routine, the tween may still be on its way, so the next one clears similar tweens, or both
    // would pull at the volume.
    RastelTween::Audio(*audioSource, volume, seconds)->SetCancellaTweenSimili()->SetIgnoreTimeScale();
    co_await RealSeconds(seconds);
}

// ---- Orders ----

void MusicManager::Begin(RoutineHandle& running, Routine work) {
    // Stopped before the new work starts, so that the old one cannot go on steering the source
    // beside it.
    running.Stop();
    // Work that ends at once has called its callback by now, and that may have given the next order.
    if (const RoutineHandle begun = Run(std::move(work)); begun.IsRunning()) running = begun;
}

// The callback's own order may be running afterwards.
void MusicManager::Finish(const Callback<void()>& done) {
    // Kept to see whether the callback gave an order. If that work still runs, the handle has
    // changed and the flag stays up for it; an order that ended at once leaves nothing running, so
    // the flag comes down.
    const RoutineHandle own = routineMultimedia;
    done();
    if (routineMultimedia == own || !routineMultimedia.IsRunning()) isAzioneInCorso = false;
}

void MusicManager::FermaRoutineMultimedia() { routineMultimedia.Stop(); }

void MusicManager::Play(std::string nomeTraccia, float durataFadeIn, Callback<void()> callbackCompletata) {
    Begin(routineMultimedia, PlayWork(std::move(nomeTraccia), durataFadeIn, std::move(callbackCompletata)));
}
void MusicManager::Stop(float durataFadeOut, bool, Callback<void()> callbackCompletata) {
    Begin(routineMultimedia, StopWork(durataFadeOut, std::move(callbackCompletata)));
}
void MusicManager::Pausa(float durataFade, Callback<void()> callbackCompletata) {
    Begin(routineMultimedia, PauseWork(durataFade, std::move(callbackCompletata)));
}
void MusicManager::Riprendi(float durataFade, Callback<void()> callbackCompletata) {
    Begin(routineMultimedia, ResumeWork(durataFade, std::move(callbackCompletata)));
}
void MusicManager::TogglePausa(float durataFade, Callback<void()> callbackCompletata) {
    isPaused ? Riprendi(durataFade, std::move(callbackCompletata))
             : Pausa(durataFade, std::move(callbackCompletata));
}
void MusicManager::CambiaTraccia(std::string nomeTraccia, float durataFadeOut, float durataFadeIn, bool,
                                 Callback<void()> callbackCompletata) {
    Begin(routineMultimedia,
          ChangeWork(std::move(nomeTraccia), durataFadeOut, durataFadeIn, std::move(callbackCompletata)));
}
void MusicManager::ImpostaVolumeMassimo(float volume, float durataTransizione,
                                        Callback<void()> callbackCompletata) {
    Begin(routineVolume, VolumeWork(volume, durataTransizione, std::move(callbackCompletata)));
}

// ---- Their work ----

Routine MusicManager::PlayWork(std::string name, float fadeIn, Callback<void()> done) {
    isAzioneInCorso = true;
    richiestaCaricamentoRisorsa = name;
    co_await NextFrame();
    const SoundRef clip = sounds->Find(name);
    richiestaCaricamentoRisorsa.clear();
    // An unknown name leaves the source alone: what played before goes on, and the callback still
    // comes.
    if (clip) {
        SetIsPaused(false);
        audioSource->clip = clip;
        audioSource->Play();
        co_await Fade(volumeMassimo, fadeIn);
    } else {
        PlatformLog(LogLevel::Warning, "MUSIC MANAGER: Traccia non trovata: " + name);
    }
    Finish(done);
}

Routine MusicManager::StopWork(float fadeOut, Callback<void()> done) {
    isAzioneInCorso = true;
    if (fadeOut != 0) co_await Fade(0, fadeOut);
    audioSource->Stop();
    // ChangeWork looks at the clip to tell whether there is anything to fade out first.
    audioSource->clip = nullptr;
    SetIsPaused(true);
    Finish(done);
}

Routine MusicManager::PauseWork(float fade, Callback<void()> done) {
    isAzioneInCorso = true;
    if (fade != 0) co_await Fade(0, fade);
    audioSource->Pause();
    SetIsPaused(true);
    Finish(done);
}

Routine MusicManager::ResumeWork(float fade, Callback<void()> done) {
    isAzioneInCorso = true;
    audioSource->Resume();
    SetIsPaused(false);
    // Also at 0 seconds this goes through Fade, which cancels the fade out of a pause that was cut
    // short.
    co_await Fade(volumeMassimo, fade);
    Finish(done);
}

Routine MusicManager::ChangeWork(std::string name, float fadeOut, float fadeIn, Callback<void()> done) {
    isAzioneInCorso = true;
    // The inner works get no callback. StopWork lowers the flag at its end and PlayWork raises it
    // again.
    if (audioSource->clip) co_await StopWork(fadeOut, nullptr);
    co_await PlayWork(name, fadeIn, nullptr);
    Finish(done);
}

Routine MusicManager::VolumeWork(float volume, float fade, Callback<void()> done) {
    // Taken even when nothing is heard, since Play and Riprendi fade up to this value.
    volumeMassimo = volume;
    if (!isAzioneInCorso && isPlaying) co_await Fade(volume, fade);
    done();
}
