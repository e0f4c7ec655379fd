// One-liners on objects and components. An object is its own transform here.
#pragma once

#include "util/scene/Utils.h"
#include "util/scene/VectorExtensions.h"

namespace Ostrevan::HalvexShared {

// This app gives the library no haptics.
struct Haptic {
    // Static and without parameters, so that their addresses can be passed as the callback of
    // DoAfterDelay.
    static void HeavyFeedback() {}
    static void MediumFeedback() {}
    static void LightFeedback() {}
    static void TrulyLightFeedback() {}
};

namespace TransformExtensions {
// Turns its up axis along `dir`.
inline void FaceDir(Object& t, Vec3 dir) { t.SetRotation(VectorExtensions::GetRotation(dir)); }
// Of its sprite renderer; warns if it has none.
void SetSortingOrder(Object& t, int sortingOrderValue);
// Reads the whole position, replaces one coordinate and writes it back, so the other two stay. The
// same goes for the three setters below.
inline void SetWorldX(Object& t, float x) { t.SetPosition(VectorExtensions::WithX(t.Position(), x)); }
inline void SetWorldY(Object& t, float y) { t.SetPosition(VectorExtensions::WithY(t.Position(), y)); }
// Counted from the parent: under an unturned, unscaled parent at x = 10, a local x of 2 is a world
// x of 12.
inline void SetLocalX(Object& t, float x) {
    t.SetLocalPosition(VectorExtensions::WithX(t.LocalPosition(), x));
}
inline void SetLocalY(Object& t, float y) {
    t.SetLocalPosition(VectorExtensions::WithY(t.LocalPosition(), y));
}
void ResetLocal(Object& t);
// On its parent's layer.
Object& CreateChild(Object& t, std::string name);
inline ChildWalk GetChildren(const Object& t) { return t.Children(); }
// Keeps the numbers and not the place, so the object may jump: local (1, 0) moved under a plain
// parent at (10, 0) lands at (11, 0).
inline void SetParentMaintainLocals(Object& t, Object* parent) { t.SetParent(parent, Keep::LocalPose); }
} // namespace TransformExtensions

namespace ObjectExtensions {
using TransformExtensions::FaceDir, TransformExtensions::SetSortingOrder;
// For a component these move its whole object, and with it whatever else sits on that object or
// below it.
inline void SetWorldX(Component& me, float x) { TransformExtensions::SetWorldX(me.object, x); }
inline void SetWorldY(Component& me, float y) { TransformExtensions::SetWorldY(me.object, y); }
inline void SetLocalX(Component& me, float x) { TransformExtensions::SetLocalX(me.object, x); }
inline void SetLocalY(Component& me, float y) { TransformExtensions::SetLocalY(me.object, y); }

// Its own object is not searched.
template <class T> T* FindAncestorOfType(const Component& me) {
    // Starting at the parent is what leaves the component's own object out. An object at the top
    // has no parent and gives null; switched-off ancestors are searched too.
    const Object* parent = me.object.Parent();
    return parent ? parent->GetInParents<T>(Include::Inactive) : nullptr;
}
// The pointer turns into a bool, so no ancestor of that type means false.
template <class T> bool HasAncestorOfType(const Component& me) { return FindAncestorOfType<T>(me); }
} // namespace ObjectExtensions

namespace ComponentExtensions {
using Utils::DoAfterDelay;
inline Vec3 GetLocalPos(const Component& me) { return Utils::GetLocalPos(me.object); }
inline Vec3 GetWorldPos(const Component& me) { return Utils::GetWorldPos(me.object); }
inline void FaceDir(Component& me, Vec3 dir) { ObjectExtensions::FaceDir(me.object, dir); }
inline void SetSortingOrder(Component& me, int sortingOrderValue) {
    ObjectExtensions::SetSortingOrder(me.object, sortingOrderValue);
}

// Passes true for `doInstantlyIfNoDelay`, so without a delay the call is made at once and not a
// frame later. With a delay it belongs to `me` and is dropped if its object is switched off first.
// The other two work alike.
inline void DoHeavyHaptic(Component& me, float delay = 0) {
    DoAfterDelay(me, delay, &Haptic::HeavyFeedback, true);
}
inline void DoMediumHaptic(Component& me, float delay = 0) {
    DoAfterDelay(me, delay, &Haptic::MediumFeedback, true);
}
inline void DoLightHaptic(Component& me, float delay = 0) {
    DoAfterDelay(me, delay, &Haptic::LightFeedback, true);
}

// Both take a bare clip too.
void PlayAudio(Component& me, const AudioClipWithVolume& clip, float pitch = 1, float randomPitch = 0,
               float volume = 1, int channel = 0, bool waitForComplete = false,
               bool playOnEmptyChannel = true, float delay = 0);
// Has no delay, unlike PlayAudio: the source exists only once the sound starts. The result is null
// when the clip or the AudioManager is missing, so test it before use.
Ref<SoundSource> PlayAudioReturningSource(Component& me, const AudioClipWithVolume& clip, float pitch = 1,
                                          float randomPitch = 0, float volume = 1, int channel = 0,
                                          bool waitForComplete = false, bool playOnEmptyChannel = true);
} // namespace ComponentExtensions

} // namespace Ostrevan::HalvexShared
