// The sounds of cards. Those of many that move together are spread into a short volley.
#pragma once

#include "framework/transition/RTransition.h"
#include "runtime/object/Routine.h"

namespace Ostrevan::HalvexShared {

class CardSoundFx : public Component {
public:
    using Sfx = RTransition::SoundParameters; // one without clips counts as missing

    Sfx cardMoveSfx, cardJiggleSfx, cardFlipSfx, cardMoveToTargetSfx, cardUndoSfx;
    int maxConcurrentSounds = 12;
    float concurrentSoundDelay = 0.05f;
    float concurrentSoundVolumeWeight = 0.8f; // of all but the first

    void PlayCardMoveSfx(int nCards) { PlayCardMovingSfx(cardMoveSfx, nCards); }
    void PlayCardMoveToTargetSfx(int nCards) { PlayCardMovingSfx(cardMoveToTargetSfx, nCards); }
    void PlayCardUndoSfx(int nCards) { PlayCardMovingSfx(cardUndoSfx, nCards); }
    // Joins a running volley, which keeps its own sound.
    void PlayCardMovingSfx(const Sfx& cardSfx, int nCards);
    void PlayJiggleSfx() { PlayCardSfx(cardJiggleSfx); }
    void PlayCardFlipSfx() { PlayCardSfx(cardFlipSfx); }
    static void PlayCardSfx(const Sfx& cardSfx, float volumeWeight = 1);

private:
    Routine Volley(Sfx cardSfx);

    int nQueuedMoveSfx = 0;
    RoutineHandle volley_;
};

} // namespace Ostrevan::HalvexShared
