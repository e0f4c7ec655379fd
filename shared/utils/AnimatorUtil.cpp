/*
 * Looks up layers and states by name before it touches the animator, and waits by asking it once a
 * frame. The two Play routines start a state, let a frame pass and hand over to the matching Wait
 * routine, which also ends when the layer shows another state. WaitUntilStartedCo is the
 * counterpart and ends when the state appears. A layer of -1 means not found, and the waits then
 * skip their loops.
 */
#include "shared/utils/AnimatorUtil.h"

#include "shared/log/Log.h"
#include "shared/utils/ObjectUtil.h"

namespace Ostrevan::Shared::Utils {

int AnimatorUtil::GetLayerIndex(const Animator& animator, const std::string& layerName) {
    const int layer = animator.LayerIndex(layerName);
    if (layer < 0) Log::Error("Cannot find layer " + layerName + " at " + ObjectUtil::GetPath(&animator));
    return layer;
}

int AnimatorUtil::GetStateNameHash(Animator& animator, int layerIndex, const std::string& stateName) {
    if (animator.StateIndex(stateName, layerIndex) >= 0)
        return int(std::hash<std::string>()(stateName) & std::numeric_limits<int>::max());
    // Layer 0 is the base layer and has no entry in `layers`, so layer 1 is the entry at 0.
    const std::string layerName = layerIndex == 0 ? BASE_LAYER : animator.layers.at(layerIndex - 1).name;
    Log::Error("No state " + stateName + " in " + layerName + " at " + ObjectUtil::GetPath(&animator));
    return -1;
}

void AnimatorUtil::Play(Animator& animator, const std::string& layerName, const std::string& stateName,
                        float startAt) {
    const int layer = GetLayerIndex(animator, layerName);
    if (layer < 0) return PlatformLog(LogLevel::Warning, animator.object.name + " has no layer " + layerName);
    if (GetStateNameHash(animator, layer, stateName) < 0)
        return PlatformLog(LogLevel::Warning, animator.object.name + " has no state " + stateName);
    // Only after both names are found, so that a wrong name leaves the animator as it was.
    animator.SetEnabled(true);
    animator.Play(stateName, layer, startAt);
}

void AnimatorUtil::CrossFade(Animator& animator, const std::string& layerName, const std::string& stateName,
                             float transitionDuration) {
    const int layer = GetLayerIndex(animator, layerName);
    if (layer < 0 || GetStateNameHash(animator, layer, stateName) < 0) return;
    // 0.25 of a state with length 2 gives a transition of 0.5.
    animator.CrossFade(stateName, transitionDuration * animator.Current(layer).length, layer);
}

static bool Plays(Animator& animator, int layer, const std::string& stateName) {
    return animator.Current(layer).name == stateName;
}

// The strings come by value because the routine can outlive the caller's own. The animator must
// exist when this starts; only the waiting copes with its end.
Routine AnimatorUtil::PlayUntilFinishedCo(Ref<Animator> animator, std::string layerName,
                                          std::string stateName, float startAt) {
    Play(*animator, layerName, stateName, startAt);
    // If the layer still showed the state before, the wait would take that for the end.
    co_await NextFrame();
    co_await WaitUntilFinishedCo(animator, layerName, stateName);
}

Routine AnimatorUtil::WaitUntilFinishedCo(Ref<Animator> animator, std::string layerName,
                                          std::string stateName) {
    const int layer = animator ? GetLayerIndex(*animator, layerName) : -1;
    // Asked anew after each frame, since the animator may have gone meanwhile. Time 1 is the end
    // of the state.
    while (layer >= 0 && animator && Plays(*animator, layer, stateName) && animator->Time(layer) < 1)
        co_await NextFrame();
}

Routine AnimatorUtil::PlayPreLastFrameCo(Ref<Animator> animator, std::string layerName,
                                         std::string stateName) {
    Play(*animator, layerName, stateName);
    co_await NextFrame();
    co_await WaitPreLastFrameCo(animator, layerName, stateName);
}

Routine AnimatorUtil::WaitPreLastFrameCo(Ref<Animator> animator, std::string layerName,
                                         std::string stateName) {
    const int layer = animator ? GetLayerIndex(*animator, layerName) : -1;
    for (int frames = 1; layer >= 0 && animator && Plays(*animator, layer, stateName); ++frames) {
        const float time = animator->Time(layer);
        // `time / frames` is the average step so far, and the wait stops when one more would reach
        // the end. With steps of 0.25 the sums are 0.5, 0.75 and 1, so it stops at the third look,
        // at 0.75. This counts on the state having begun one frame before the first look.
        if (time + time / float(frames) >= 1) break;
        co_await NextFrame();
    }
}

Routine AnimatorUtil::WaitUntilStartedCo(Ref<Animator> animator, std::string layerName,
                                         std::string stateName) {
    const int layer = animator ? GetLayerIndex(*animator, layerName) : -1;
    while (layer >= 0 && animator && !Plays(*animator, layer, stateName)) co_await NextFrame();
}

} // namespace Ostrevan::Shared::Utils
