/*
 * Makes fades and value tweens, and runs actions once tweens are over. The fades go through
 * AnimUtils::Iterate, which marks the tween with its component, and the waiting routine looks for
 * that mark frame by frame. The variants in AltTweenExtensions belong to an object instead, and
 * TweenExt's ToEnsuringComplete builds on one of them.
 */
#include "util/ui/tweens/TweenExt.h"

#include "framework/hub/Colors.h"
#include "util/ui/tweens/AnimUtils.h"

namespace Ostrevan::HalvexShared {

namespace TweenExt {
TweenRef ToEnsuringComplete(float from, float to, Callback<void(float)> action, float time) {
    return AltTweenExtensions::ToEnsuringComplete(TweenSequence::Unowned(), from, to, action, time)
        ->SetCurvaAnimazione(TweenSequence::DefaultEase());
}

void DoAfterTween(const TweenRef& tween, Callback<void()> action) {
    if (RastelTween::IsTweening(tween) && !tween->inPausa && !tween->completato)
        tween->SetOnComplete(action);
    else
        action();
}

TweenRef FadeAlpha(Graphic& image, float endAlpha, float duration) {
    const auto show = [image = Ref(image)](float alpha) { RastelFramework::SetAlpha(*image, alpha); };
    return AnimUtils::Iterate(image, image.color.a, endAlpha, duration, show, TweenSequence::DefaultEase());
}

TweenRef FadeIn(Graphic& image, float duration, float endAlpha) {
    // Must come first, because FadeAlpha starts from the alpha the image has when it is called.
    RastelFramework::SetAlpha(image, 0);
    return FadeAlpha(image, endAlpha, duration);
}

Routine DoAfterAllTweensCompletedRoutine(Ref<Component> target, Callback<void()> action) {
    while (target && HasActiveTween(*target)) co_await NextFrame();
    // The target may be destroyed during the wait, which also ends the loop; the action is then
    // dropped.
    if (target) action();
}

void DoAfterAllTweensCompleted(Component& target, Callback<void()> action) {
    target.Run(DoAfterAllTweensCompletedRoutine(target, action));
}
} // namespace TweenExt

namespace AltTweenExtensions {
TweenRef AlphaText(Graphic& text, float to, float time) {
    return RastelTween::Valore(text.object, text.color.a, to, time)
        ->SetOnUpdate(
            [text = Ref(text), color = text.color](float alpha) { text->color = color.WithAlpha(alpha); });
}

TweenRef ToEnsuringComplete(ObjWithSceneObject owner, float from, float to, Callback<void(float)> action,
                            float time) {
    // The last call with `to` sits in the tween's SetOnComplete, so a callback set there later, as
    // by DoAfterTween, takes its place.
    return RastelTween::Valore(owner.sceneObject, from, to, time)->SetOnUpdate(action)->SetOnComplete([=] {
        action(to);
    });
}
} // namespace AltTweenExtensions

} // namespace Ostrevan::HalvexShared
