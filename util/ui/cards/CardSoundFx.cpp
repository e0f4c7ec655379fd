/*
 * Plays the sounds of cards through the AudioManager, and warns instead where a sound or the
 * manager is missing. Sounds of moving cards are counted in nQueuedMoveSfx, which a single running
 * volley works off one by one; later calls only raise that count.
 */
#include "util/ui/cards/CardSoundFx.h"

#include "framework/sound/AudioManager.h"
#include "runtime/object/Describe.h"
#include "shared/log/Log.h"

namespace Ostrevan::HalvexShared {

using Shared::Log;

DESCRIBE(CardSoundFx, Component) {
    FIELDS(cardMoveSfx, cardJiggleSfx, cardFlipSfx, cardMoveToTargetSfx, cardUndoSfx);
    FIELDS(maxConcurrentSounds, concurrentSoundDelay, concurrentSoundVolumeWeight);
    OPERATIONS(PlayCardMoveSfx, PlayCardMoveToTargetSfx, PlayCardUndoSfx, PlayJiggleSfx, PlayCardFlipSfx);
}

void CardSoundFx::PlayCardSfx(const Sfx& cardSfx, float volumeWeight) {
    if (cardSfx.sound.empty()) return Log::Warning("Can't play card SFX is no Sfx settings");
    if (!AudioManager::IsCreato()) return Log::Warning("Can't play card SFX before AudioManager IsCreato.");
    AudioManager::Instance()->Play(cardSfx.sound, cardSfx.pitch, cardSfx.randomPitch,
                                   cardSfx.volume * volumeWeight);
}

void CardSoundFx::PlayCardMovingSfx(const Sfx& cardSfx, int nCards) {
    if (!AudioManager::IsCreato())
        return Log::Warning("Can't play moving card SFX before AudioManager IsCreato.");
    if (nCards <= 0) return Log::Warning("PlayCardMoveSfx called with nCards = " + std::to_string(nCards));
    // Twenty cards at once are cut to the twelve of maxConcurrentSounds. The limit is on what is
    // still queued, so a volley that is joined late can play more in all.
    const bool isRunning = volley_.IsRunning();
    // What a volley left behind when it was cut off is not made up for.
    nQueuedMoveSfx = std::min((isRunning ? nQueuedMoveSfx : 0) + nCards, maxConcurrentSounds);
    if (!isRunning && !cardSfx.sound.empty()) volley_ = Run(Volley(cardSfx));
}

// Takes the sound by value, because the routine goes on after the caller's reference may be gone.
Routine CardSoundFx::Volley(Sfx cardSfx) {
    for (float weight = 1; nQueuedMoveSfx > 0; --nQueuedMoveSfx, weight = concurrentSoundVolumeWeight) {
        PlayCardSfx(cardSfx, weight);
        co_await Seconds(concurrentSoundDelay);
    }
}

} // namespace Ostrevan::HalvexShared
