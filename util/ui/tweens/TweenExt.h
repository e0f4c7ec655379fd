// Fades, value tweens that end on their exact value, and what follows a tween.
#pragma once

#include "framework/tween/TweenSequence.h"
#include "runtime/ui/Graphic.h"
#include "util/ui/tweens/ObjWith.h"

namespace Ostrevan::HalvexShared {

// These ease out, and count a tween as a component's when that is its id (Tweens::SetId).
namespace TweenExt {
TweenRef ToEnsuringComplete(float from, float to, Callback<void(float)> action, float time);
// In place of the tween's SetOnComplete; at once if it is missing, paused or over.
void DoAfterTween(const TweenRef& tween, Callback<void()> action);
TweenRef FadeAlpha(Graphic& image, float endAlpha, float duration);
TweenRef FadeIn(Graphic& image, float duration, float endAlpha = 1);
inline bool HasActiveTween(const Component& target) { return Tweens::IsTweening(target); }
Routine DoAfterAllTweensCompletedRoutine(Ref<Component> target, Callback<void()> action);
void DoAfterAllTweensCompleted(Component& target, Callback<void()> action);
} // namespace TweenExt

// These go at an even pace, and end with their object.
namespace AltTweenExtensions {
TweenRef AlphaText(Graphic& text, float to, float time);
TweenRef ToEnsuringComplete(ObjWithSceneObject owner, float from, float to, Callback<void(float)> action,
                            float time);
} // namespace AltTweenExtensions

} // namespace Ostrevan::HalvexShared
