/*
 * Turns note numbers into pitches and plays sounds at them, climbing one note per call when asked.
 * The Play overloads wrap their target in a callback and meet in the first one, which chooses the
 * note, gets its ratio from GetPitch and then records note and time for the next call to continue
 * from. The other functions are static and share no state.
 */
#include "util/audio/SoundAscender.h"

#include "framework/sound/AudioManager.h"
#include "util/checks/PrefixedLog.h"

#include <cmath>

namespace Ostrevan::HalvexShared {

using Pitches = std::span<const float>;

int SoundAscender::Play(const Callback<void(float, float)>& play, int note, float pitchMultiplier,
                        bool autoAscend, float volume) {
    // Leaves before any state changes, so a sound that was not played does not advance the climb.
    if (!AudioManager::IsCreato()) {
        PrefixedLog("SoundAscender.Play").Error("No AudioManager instance - no sound for you!");
        return note;
    }
    if (autoAscend) {
        // The exchange stores the new multiplier while comparing it with the old one. Emptying the
        // timer makes the next test fail, so the caller's note is played: multipliers 1, 1, 2 in
        // quick succession with note 0 give notes 0, 1, 0.
        if (resetAscensionWhenPitchMultiplierChanges &&
            std::exchange(lastPitchMultiplier, pitchMultiplier) != pitchMultiplier)
            timeSinceLast.reset();
        if (timeSinceLast && (thresholdMs < 0 || timeSinceLast->Ms() < thresholdMs)) note = lastNote + 1;
    }
    play(GetPitch(note, chordalAscension, maxOctaves) * pitchMultiplier, volume);
    // Recorded without autoAscend too, so an automatic call soon after a manual note 4 plays 5.
    timeSinceLast.emplace();
    return lastNote = note;
}

int SoundAscender::Play(const Callback<void(float)>& play, int note, float pitchMultiplier, bool autoAscend,
                        float volume) {
    return Play([&](float pitch, float) { play(pitch); }, note, pitchMultiplier, autoAscend, volume);
}

int SoundAscender::Play(const SoundRef& clip, int note, float pitchMultiplier, bool autoAscend,
                        float volume) {
    const auto play = [&](float pitch, float loudness) {
        AudioManager::Instance()->Play(clip, pitch, 0, loudness);
    };
    return Play(play, note, pitchMultiplier, autoAscend, volume);
}

int SoundAscender::Play(SoundSource& source, int note, float pitchMultiplier, bool autoAscend, float volume) {
    const auto play = [&](float pitch, float loudness) {
        source.pitch = pitch;
        source.volume = loudness;
        source.Play();
    };
    return Play(play, note, pitchMultiplier, autoAscend, volume);
}

// A note beyond the table drops by one octave's steps until it fits, and the result is doubled as
// often: diatonic 11 becomes 4, g4, times 2. Ten doublings are the limit, so without wrapping,
// diatonic notes above 80 and chordal ones above 33 give 2048.
float SoundAscender::GetPitch(int n, bool chordalAscension, int maxOctaves) {
    if (!Enforce::GreaterThanOrEqual(n, 0)) return 1;
    const Pitches table = chordalAscension ? Pitches(chordalPitches) : Pitches(diatonicPitches);
    const int step = chordalAscension ? 3 : 7;
    if (maxOctaves >= 1) n %= step * maxOctaves;
    for (int octaves = 0; octaves <= 10; ++octaves, n -= step)
        if (n < std::ssize(table)) return std::ldexp(table[n], octaves);
    Shared::Log::Warning("GetPitch - n was way too high ..... just returning result: 2048");
    return 2048;
}

float SoundAscender::GetPitchWithReversal(int n) {
    if (!Enforce::GreaterThan(n, -1)) return diatonicPitches[0];
    // Folds n into a triangle with a period of 42: 21 is the top, with a pitch of 8, and 22 folds
    // back to 20.
    n = std::min(n % 42, 42 - n % 42);
    return std::ldexp(diatonicPitches[n % 7], n / 7);
}

float SoundAscender::GetVelmorPitch(int n) {
    // The clamp comes first, because % with an unsigned size would turn a negative n into a huge
    // number.
    return velmorPreludeInC[std::max(n, 0) % velmorPreludeInC.size()];
}

float SoundAscender::GetPentatonicPitch(int n, int variation) {
    const Pitches tables[] = {pentatonic, pentatonic2, pentatonic3, pentatonic4, nonPentatonic};
    const Pitches table = tables[Enforce::InRange(variation, 0, 5) ? variation : 0];
    const auto [octaves, index] = std::div(std::max(n, 0), int(table.size()));
    return std::ldexp(table[index], octaves);
}

float SoundAscender::GetChromaticPitch(int n) { return std::pow(cs4, float(n)); }

void SoundAscender::PlayUsingShepardScale(const AudioClipWithVolume& audioClip, int n, bool chromatic,
                                          const AudioClipWithVolume* audioClipDownOctave,
                                          const AudioClipWithVolume* audioClipUpOctave, float basePitch,
                                          float baseVol, float pow) {
    const int length = chromatic ? 12 : 7;
    n = std::max(n, 0) % length;
    const float pitch = (chromatic ? GetChromaticPitch(n) : GetPitch(n)) * basePitch;
    // Dividing by length - 1 lets the last note reach 1. There the lower voice is at full volume,
    // one scale step below the pitch at which note 0 brings in the upper voice at full volume,
    // which hides the jump back.
    const float position = float(n) / float(length - 1);
    const float lower = baseVol + (1 - baseVol) * std::pow(position, pow);
    float upper = baseVol + (1 - baseVol) * std::pow(1 - position, pow);

    // High up, the clip is thin: the higher recording takes over a third of the upper voice.
    const bool blends = audioClipDownOctave && audioClipUpOctave && pitch > 1.4f;
    // The higher recording at half pitch sounds as high as the clip at full pitch, and 1/3 plus
    // 2/3 keeps the upper volume.
    if (blends) {
        Utils::PlayAudio(*audioClipUpOctave, pitch * 0.5f, 0, upper / 3);
        upper *= 2.0f / 3;
    }
    if (audioClipDownOctave && !blends)
        Utils::PlayAudio(*audioClipDownOctave, pitch, 0, lower);
    else
        Utils::PlayAudio(audioClip, pitch * 0.5f, 0, lower);
    Utils::PlayAudio(audioClip, pitch, 0, upper);
}

} // namespace Ostrevan::HalvexShared
