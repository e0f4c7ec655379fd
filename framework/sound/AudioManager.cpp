/*
 * Plays sounds on a fixed set of sources, the channels, which are added to the manager's own
 * object when it is created. The long form of Play picks a channel, sets it up and starts it, or
 * returns null when a rule forbids the sound. The list form picks a clip at random and hands it
 * on. The functions of AudioManagerExtensionMethod lead to the one existing manager, so that
 * callers need no reference to it.
 */
#include "framework/sound/AudioManager.h"

#include "runtime/object/Describe.h"

#include <algorithm>

DESCRIBE(AudioManager, Component) {
    FIELDS(numeroCanali, limitaSuoniContemporanei, maxSuoniContemporanei);
    // Play is overloaded, so the cast names the form that takes a clip alone.
    type.Operation<static_cast<Ref<SoundSource> (AudioManager::*)(const SoundRef&)>(&AudioManager::Play)>(
        "Play");
    OPERATIONS(PlayWithRandomPitch);
}

void AudioManager::OnCreated() {
    Singleton::OnCreated();
    canali.clear();
    for (int i = 0; i < numeroCanali; ++i) canali.push_back(object.Add<SoundSource>());
}

Ref<SoundSource> AudioManager::Play(const SoundRef& clip, float pitch, float randomPitch, float volume,
                                    int channel, bool waitForComplete, bool playOnEmptyChannel) {
    if (!clip || canali.empty()) return nullptr;
    const auto isPlaying = [](const Ref<SoundSource>& source) { return source->IsPlaying(); };
    // A channel number out of range goes to the nearest one: with four channels, 9 means 3 and -1
    // means 0.
    Ref<SoundSource> chosen = canali[std::size_t(std::clamp(channel, 0, int(canali.size()) - 1))];
    // This looks at the requested channel, before any idle one is sought, so a busy one refuses
    // the sound even with playOnEmptyChannel.
    if (waitForComplete && isPlaying(chosen)) return nullptr;
    // Playing channels are counted before the new sound: with a limit of 3, a fourth is refused
    // while three play.
    if (limitaSuoniContemporanei &&
        std::count_if(canali.begin(), canali.end(), isPlaying) >= maxSuoniContemporanei)
        return nullptr;
    if (playOnEmptyChannel) {
        const auto idle = std::find_if_not(canali.begin(), canali.end(), isPlaying);
        // With no idle channel the requested one stays chosen, and the new clip takes it over.
        if (idle != canali.end()) chosen = *idle;
    }
    // A pitch of 1 with a randomPitch of 0.1 ends up between 0.9 and 1.1. At zero no random number
    // is drawn.
    chosen->pitch = pitch + (randomPitch != 0 ? TheWorld().random.Float(-randomPitch, randomPitch) : 0);
    chosen->volume = volume;
    chosen->clip = clip;
    chosen->Play();
    return chosen;
}

void AudioManager::Play(const std::vector<SoundRef>& arrayClip, float pitch, float randomPitch, float volume,
                        int channel, bool waitForComplete, bool playOnEmptyChannel) {
    // There is nothing to pick from an empty list, and no valid index into it.
    if (arrayClip.empty()) return;
    Play(arrayClip[std::size_t(TheWorld().random.Int(0, int(arrayClip.size())))], pitch, randomPitch, volume,
         channel, waitForComplete, playOnEmptyChannel);
}

// Unlike Play, this does not clamp: a number out of range is logged and counts as not playing.
bool AudioManager::IsChannelPlaying(int channel) const {
    if (channel >= 0 && channel < int(canali.size())) return canali[std::size_t(channel)]->IsPlaying();
    PlatformLog(LogLevel::Warning, "AUDIO MANAGER: Non esiste il canale numero " + std::to_string(channel));
    return false;
}

// ---- On the one player there is ----

void AudioManagerExtensionMethod::Play(const SoundRef& clip, const SoundOptions& options) {
    Play(clip, options.pitch, options.randomPitch, options.volume, options.channel, options.waitForComplete,
         options.playOnEmptyChannel);
}

void AudioManagerExtensionMethod::Play(const std::vector<SoundRef>& clips, const SoundOptions& options) {
    Play(clips, options.pitch, options.randomPitch, options.volume, options.channel, options.waitForComplete,
         options.playOnEmptyChannel);
}

void AudioManagerExtensionMethod::Play(const SoundRef& clip, float pitch, float randomPitch, float volume,
                                       int channel, bool waitForComplete, bool playOnEmptyChannel) {
    // Without a manager in the world the call does nothing, and callers need not check for one.
    if (const Ref<AudioManager> player = AudioManager::Instance())
        player->Play(clip, pitch, randomPitch, volume, channel, waitForComplete, playOnEmptyChannel);
}

void AudioManagerExtensionMethod::Play(const std::vector<SoundRef>& clips, float pitch, float randomPitch,
                                       float volume, int channel, bool waitForComplete,
                                       bool playOnEmptyChannel) {
    if (clips.empty()) return;
    if (const Ref<AudioManager> player = AudioManager::Instance())
        player->Play(clips, pitch, randomPitch, volume, channel, waitForComplete, playOnEmptyChannel);
}
