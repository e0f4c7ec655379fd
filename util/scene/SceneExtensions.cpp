/*
 * Carries out the sound, delay, sorting and transform helpers. The sound calls narrow down to
 * AudioClipWithVolume::Play, which hands the clip to the one AudioManager; the Utils functions
 * before it check the clip and the manager, log what is lacking and give no source. Delays run as
 * coroutines of a component, so they share its fate. The extension functions at the end mostly
 * forward to Utils.
 */
#include "util/scene/SceneExtensions.h"

#include "framework/sound/AudioManager.h"
#include "runtime/draw/SpriteRenderer.h"

namespace Ostrevan::HalvexShared {

namespace {
// Takes the callback by value, so that the coroutine owns it while it waits; a reference could
// outlive what it refers to.
Routine CallAfter(float seconds, Callback<void()> callback) {
    co_await Seconds(seconds);
    callback();
}

// The default `caller` is filled in where this is called, so the log names the function that
// wanted the sound and not this helper.
bool HasAudioManager(Caller caller = {}) {
    return Enforce::True(AudioManager::IsCreato(), "No AudioManager instance - no sound for you!", caller);
}
} // namespace

Ref<SoundSource> AudioClipWithVolume::Play(float pitch, float randomPitch, float vol, int channel,
                                           bool waitForComplete, bool playOnEmptyChannel) const {
    // The clip is tested first, so a missing clip is reported without a second error about the
    // manager.
    if (!Enforce::NotNullAlive(audioClip) || !HasAudioManager()) return nullptr;
    // The clip's own volume and the one asked for multiply: 0.5 * 0.5 plays at 0.25.
    return AudioManager::Instance()->Play(audioClip, pitch, randomPitch, volume * vol, channel,
                                          waitForComplete, playOnEmptyChannel);
}

Ref<SoundSource> AudioClipWithVolumeAndPitch::Play(float pitchFactor, float randomPitch, float vol,
                                                   int channel, bool waitForComplete,
                                                   bool playOnEmptyChannel) const {
    // Only the pitch is worked out here, 2 * 0.75 = 1.5; the volume goes along in the temporary
    // and is multiplied in the other Play.
    return AudioClipWithVolume(audioClip, volume)
        .Play(pitch * pitchFactor, randomPitch, vol, channel, waitForComplete, playOnEmptyChannel);
}

void Utils::DoAfterDelay(Component& obj, float delayInSeconds, Callback<void()> callback,
                         bool doInstantlyIfNoDelay) {
    // Runs within this call, before the caller goes on, and doesn't touch `obj`. Without the flag
    // a delay of 0 goes through the coroutine below.
    if (delayInSeconds == 0 && doInstantlyIfNoDelay) return callback();
    obj.Run(CallAfter(delayInSeconds, std::move(callback)));
}

Ref<SoundSource> Utils::PlayAudio(const AudioClipWithVolume& clip, float pitch, float randomPitch,
                                  float volume, int channel, bool waitForComplete, bool playOnEmptyChannel,
                                  const char* memberName) {
    // Tested ahead of clip.Play so that the error can name `memberName`, the function that asked
    // for the sound.
    if (!clip.audioClip) {
        Shared::Log::Error(std::string("AudioClip null - no sound for you! - caller: ") + memberName);
        return nullptr;
    }
    // Play tests for the manager too. Stopping here first keeps the error to a single line, under
    // this function's name.
    return HasAudioManager()
               ? clip.Play(pitch, randomPitch, volume, channel, waitForComplete, playOnEmptyChannel)
               : nullptr;
}

void Utils::PlayAudio(const std::vector<SoundRef>& arrayClip, float pitch, float randomPitch, float volume,
                      int channel, bool waitForComplete, bool playOnEmptyChannel) {
    if (HasAudioManager())
        AudioManager::Instance()->Play(arrayClip, pitch, randomPitch, volume, channel, waitForComplete,
                                       playOnEmptyChannel);
}

// Adds to the order that each one has, so the differences within the tree stay as they are.
// Calling it twice shifts twice; the opposite adjustment undoes it.
void Utils::AdjustSortingOrder(Component& obj, int adjustment) {
    obj.object.EachInTree([&](Object& each) {
        for (const auto& component : each.Components()) {
            if (auto* renderer = dynamic_cast<Renderer*>(component.get())) renderer->order += adjustment;
            if (auto* group = dynamic_cast<SortingGroup*>(component.get())) group->order += adjustment;
        }
    });
}

// Sets the order outright, where AdjustSortingOrder adds to it, and leaves the objects below
// alone.
void TransformExtensions::SetSortingOrder(Object& t, int sortingOrderValue) {
    if (auto sprite = t.Get<SpriteRenderer>())
        sprite->order = sortingOrderValue;
    else
        Shared::Log::Warning("Can only set sorting order for spriteRenderer objects");
}

// Resets the pose relative to the parent, so a parent that is moved, turned or scaled still shows
// in the world pose.
void TransformExtensions::ResetLocal(Object& t) {
    t.SetLocalPosition({});
    t.SetLocalRotation({});
    t.SetLocalScale(1);
}

Object& TransformExtensions::CreateChild(Object& t, std::string name) {
    Object& child = Object::Create(std::move(name), &t);
    child.SetLayer(t.Layer());
    return child;
}

void ComponentExtensions::PlayAudio(Component& me, const AudioClipWithVolume& clip, float pitch,
                                    float randomPitch, float volume, int channel, bool waitForComplete,
                                    bool playOnEmptyChannel, float delay) {
    // Captures by value, the clip included, because a delayed call runs after the caller's
    // arguments are gone. The name is passed by hand: the default would be taken inside the lambda
    // and wouldn't read "PlayAudio".
    const auto play = [=] {
        Utils::PlayAudio(clip, pitch, randomPitch, volume, channel, waitForComplete, playOnEmptyChannel,
                         "PlayAudio");
    };
    // A Callback that holds a clip allocates, which most sounds can do without.
    delay == 0 ? play() : DoAfterDelay(me, delay, play);
}

Ref<SoundSource> ComponentExtensions::PlayAudioReturningSource(Component&, const AudioClipWithVolume& clip,
                                                               float pitch, float randomPitch, float volume,
                                                               int channel, bool waitForComplete,
                                                               bool playOnEmptyChannel) {
    // Leaves `memberName` to its default, which is filled in here, so a missing clip is logged
    // under PlayAudioReturningSource.
    return Utils::PlayAudio(clip, pitch, randomPitch, volume, channel, waitForComplete, playOnEmptyChannel);
}

} // namespace Ostrevan::HalvexShared
