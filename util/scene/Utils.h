// Delayed actions, sounds, and finding and counting components. Other parts of Utils stand with their
// subjects: text forms and permutations in text/, files in persistence/Files.h, canvas units in
// CanvasExtensions.h.
#pragma once

#include "runtime/object/World.h"
#include "runtime/sound/SoundClip.h"
#include "shared/utils/EnumUtil.h"
#include "shared/utils/ObjectUtil.h"
#include "util/checks/Enforce.h"

class SoundSource;

namespace Ostrevan::HalvexShared {

struct AudioClipWithVolume {
    AudioClipWithVolume(SoundRef audioClip = {}, float volume = 1)
        : audioClip(std::move(audioClip)),
          volume(volume) {}

    SoundRef audioClip;
    float volume;

    Ref<SoundSource> Play(float pitch = 1, float randomPitch = 0, float vol = 1, int channel = 0,
                          bool waitForComplete = false, bool playOnEmptyChannel = true) const;
};
RECORD_FIELDS(AudioClipWithVolume, audioClip, volume)

struct AudioClipWithVolumeAndPitch {
    AudioClipWithVolumeAndPitch(SoundRef audioClip = {}, float volume = 1, float pitch = 1)
        : audioClip(std::move(audioClip)),
          volume(volume),
          pitch(pitch) {}
    AudioClipWithVolumeAndPitch(const AudioClipWithVolume& clip)
        : AudioClipWithVolumeAndPitch(clip.audioClip, clip.volume) {}

    SoundRef audioClip;
    float volume, pitch;

    Ref<SoundSource> Play(float pitchFactor = 1, float randomPitch = 0, float vol = 1, int channel = 0,
                          bool waitForComplete = false, bool playOnEmptyChannel = true) const;
};
RECORD_FIELDS(AudioClipWithVolumeAndPitch, audioClip, volume, pitch)

namespace Utils {
// In scaled seconds, as a coroutine of `obj`: switching its object off drops the call. Otherwise even a delay
// of 0 waits a frame.
void DoAfterDelay(Component& obj, float delayInSeconds, Callback<void()> callback,
                  bool doInstantlyIfNoDelay = false);
inline void DoAfterDelay(Component& obj, Callback<void()> callback, float delayInSeconds,
                         bool doInstantlyIfNoDelay = false) {
    DoAfterDelay(obj, delayInSeconds, std::move(callback), doInstantlyIfNoDelay);
}

// Takes a bare clip too. Without a clip or an AudioManager it logs an error and gives none.
Ref<SoundSource> PlayAudio(const AudioClipWithVolume& clip, float pitch = 1, float randomPitch = 0,
                           float volume = 1, int channel = 0, bool waitForComplete = false,
                           bool playOnEmptyChannel = true, const char* memberName = __builtin_FUNCTION());
// One of them, by chance.
void PlayAudio(const std::vector<SoundRef>& arrayClip, float pitch = 1, float randomPitch = 0,
               float volume = 1, int channel = 0, bool waitForComplete = false,
               bool playOnEmptyChannel = true);

// Of every canvas, renderer and sorting group on and below its object.
void AdjustSortingOrder(Component& obj, int adjustment);
inline Vec3 GetLocalPos(const Object& object) { return object.LocalPosition(); }
inline Vec3 GetWorldPos(const Object& object) { return object.Position(); }

template <class T> std::vector<T*> GetAllComponentsInAllScenes() {
    return TheWorld().All<T>(Include::Inactive);
}

// The first T of `parent` and of each object below it, unless it is destroyed. Only an object's own switch
// counts as inactive.
template <class T> std::vector<T*> GetChildrenOfType(Object& parent, bool includeInactive) {
    std::vector<T*> list = Shared::Utils::ObjectUtil::GetComponentsInChildren<T>(parent);
    std::erase_if(list, [&](T* each) {
        return !each->IsAlive() || (!includeInactive && !each->object.IsActiveSelf());
    });
    return list;
}

inline Object& ObjectOf(Object& object) { return object; }
inline Object& ObjectOf(const Component& component) { return component.object; }

// Switches the first `newAmount` on and the others off, and clones the first for those that are missing; the
// clones don't join the list. `objs` holds pointers or Refs; they and `parent` are objects or components.
void MatchAmount(int newAmount, const Sequence auto& objs, auto& parent) {
    int count = 0;
    for (const auto& each : objs) ObjectOf(*each).SetActive(count++ < newAmount);
    if (count >= newAmount || !Enforce::NotEmpty(objs)) return;
    for (; count < newAmount; ++count) ObjectOf(**objs.begin()).Copy(&ObjectOf(parent));
}

// Gives the active ones.
template <class T> std::vector<T*> SetNumChildren(auto& parent, int numChildren) {
    MatchAmount(numChildren, GetChildrenOfType<T>(ObjectOf(parent), true), parent);
    std::vector<T*> active = GetChildrenOfType<T>(ObjectOf(parent), false);
    Enforce::Equal(active.size(), numChildren);
    return active;
}

template <class T> T GetCachedValue(std::optional<T>& cachedValue, auto&& getter) {
    if (!cachedValue) cachedValue = getter();
    return *cachedValue;
}

template <class Enum> bool HasConsecutiveValuesFromZero() {
    long long expected = 0;
    for (Enum value : Shared::Utils::EnumUtil::GetValues<Enum>())
        if (static_cast<long long>(value) != expected++) return false;
    return true;
}
} // namespace Utils

} // namespace Ostrevan::HalvexShared
