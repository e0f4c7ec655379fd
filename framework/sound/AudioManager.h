// Plays the short sounds, on a fixed set of channels, so that a crowd of them never drowns the rest.
//
//   AudioManager::Instance()->Play(winSound);
//   AudioManagerExtensionMethod::Play(hitSounds, {.randomPitch = 0.1f, .volume = 0.5f});      one of them
#pragma once

#include "framework/Singleton.h"
#include "runtime/sound/SoundSource.h"

// The arguments of Play by name, in this order.
struct SoundOptions {
    float pitch = 1;
    float randomPitch = 0; // up to so much higher or lower each time
    float volume = 1;
    int channel = 0;
    bool waitForComplete = false;   // stays silent while the channel is busy
    bool playOnEmptyChannel = true; // off, it cuts what the channel plays
};

class AudioManager : public Singleton<AudioManager> {
public:
    int numeroCanali = 16;
    // More than so many at once are refused.
    bool limitaSuoniContemporanei = true;
    int maxSuoniContemporanei = 16;
    std::vector<Ref<SoundSource>> canali;

    // What plays it, or none when it was refused. The channel counts only where `playOnEmptyChannel` is off
    // (what it played is cut) or where `waitForComplete` refuses a sound while it is busy.
    Ref<SoundSource> Play(const SoundRef& clip, float pitch, float randomPitch = 0, float volume = 1,
                          int channel = 0, bool waitForComplete = false, bool playOnEmptyChannel = true);
    Ref<SoundSource> Play(const SoundRef& clip) { return Play(clip, 1); }
    // One of them, at random.
    void Play(const std::vector<SoundRef>& arrayClip, float pitch = 1, float randomPitch = 0,
              float volume = 1, int channel = 0, bool waitForComplete = false,
              bool playOnEmptyChannel = true);
    void PlayWithRandomPitch(const SoundRef& suono) { Play(suono, 1, 0.1f); }
    bool IsChannelPlaying(int channel) const;

    void OnCreated() override;
};

// The same on the one player there is.
struct AudioManagerExtensionMethod {
    static void Play(const SoundRef& clip, const SoundOptions& options);
    static void Play(const std::vector<SoundRef>& clips, const SoundOptions& options);
    static void Play(const SoundRef& clip, float pitch = 1, float randomPitch = 0, float volume = 1,
                     int channel = 0, bool waitForComplete = false, bool playOnEmptyChannel = true);
    static void Play(const std::vector<SoundRef>& clips, float pitch = 1, float randomPitch = 0,
                     float volume = 1, int channel = 0, bool waitForComplete = false,
                     bool playOnEmptyChannel = true);
};
