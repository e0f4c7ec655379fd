// Plays an animator's states by name and waits for them. A name that is not there is logged, and waits for it
// end at once. Every wait ends with its animator.
#pragma once

#include "runtime/animate/Animator.h"
#include "runtime/object/Routine.h"

namespace Ostrevan::Shared::Utils {

struct AnimatorUtil {
    static constexpr const char* BASE_LAYER = "Base Layer";

    // -1 for none.
    static int GetLayerIndex(const Animator& animator, const std::string& layerName);
    // The same for a name on every animator and in every run; -1 where the layer has no such state.
    static int GetStateNameHash(Animator& animator, int layerIndex, const std::string& stateName);

    static void Play(Animator& animator, const std::string& layerName, const std::string& stateName,
                     float startAt = 0);
    // `transitionDuration` is a part of the length of the state that it leaves.
    static void CrossFade(Animator& animator, const std::string& layerName, const std::string& stateName,
                          float transitionDuration);

    // For the caller to run.
    static Routine PlayUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName,
                                       float startAt = 0);
    static Routine WaitUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName);
    // Until one frame before the end, as far as the pace so far tells.
    static Routine PlayPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName);
    static Routine WaitPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName);
    static Routine WaitUntilStartedCo(Ref<Animator> animator, std::string layerName, std::string stateName);
    static Routine WaitForStateCo(Ref<Animator> animator, std::string layerName, std::string name) {
        return WaitUntilStartedCo(animator, std::move(layerName), std::move(name));
    }
};

} // namespace Ostrevan::Shared::Utils
