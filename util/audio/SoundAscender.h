// Makes a repeated sound climb a scale, and start from the bottom after a pause.
//
//   combo.Play(clip, 0, 1, true);
#pragma once

#include "util/audio/Notes.h"
#include "util/scene/Utils.h"
#include "util/time/Timers.h"

namespace Ostrevan::HalvexShared {

class SoundAscender : public Notes {
public:
    // With a negative threshold any gap ascends. From 1 on, `maxOctaves` wraps the notes.
    explicit SoundAscender(int thresholdMs = 1500, bool chordalAscension = false,
                           bool resetAscensionWhenPitchMultiplierChanges = false, int maxOctaves = -1)
        : thresholdMs(thresholdMs),
          maxOctaves(maxOctaves),
          chordalAscension(chordalAscension),
          resetAscensionWhenPitchMultiplierChanges(resetAscensionWhenPitchMultiplierChanges) {}

    // All give the note that was played. The callbacks take the pitch, and the volume.
    int Play(const Callback<void(float, float)>& play, int note = 0, float pitchMultiplier = 1,
             bool autoAscend = false, float volume = 1);
    int Play(const Callback<void(float)>& play, int note = 0, float pitchMultiplier = 1,
             bool autoAscend = false, float volume = 1);
    int Play(const SoundRef& clip, int note = 0, float pitchMultiplier = 1, bool autoAscend = false,
             float volume = 1);
    int Play(SoundSource& source, int note = 0, float pitchMultiplier = 1, bool autoAscend = false,
             float volume = 1);

    static float GetPitch(int n, bool chordalAscension = false, int maxOctaves = -1);
    // Up three octaves and down again.
    static float GetPitchWithReversal(int n);
    static float GetVelmorPitch(int n);
    static float GetPentatonicPitch(int n, int variation);
    static float GetChromaticPitch(int n);

    // Two voices an octave apart whose volumes cross, so that the scale seems to rise for ever. The extra
    // clips are recordings an octave lower and higher.
    static void PlayUsingShepardScale(const AudioClipWithVolume& audioClip, int n, bool chromatic = true,
                                      const AudioClipWithVolume* audioClipDownOctave = nullptr,
                                      const AudioClipWithVolume* audioClipUpOctave = nullptr,
                                      float basePitch = 1, float baseVol = 0.03f, float pow = 1.25f);

private:
    static constexpr std::array diatonicPitches{c4, d4, e4, f4, g4, a4, b4, c5, d5, e5, f5};
    static constexpr std::array chordalPitches{c4, e4, g4, c5};

    std::optional<Timer> timeSinceLast;
    int lastNote = 0;
    float lastPitchMultiplier = -1;
    int thresholdMs, maxOctaves;
    bool chordalAscension, resetAscensionWhenPitchMultiplierChanges;
};

} // namespace Ostrevan::HalvexShared
