/*
 * Builds scale pulses and plain value tweens, and decides whether a pulse or a press may come yet.
 * Both Bulge overloads hand BulgeSteps their way of appending one leg, so the rhythm is kept in
 * one place. Bulger asks CanBulge first, then passes the scale it remembers as the base, so a
 * pulse that starts during another still ends at rest. ButtonGuard keeps a similar timer for
 * presses, with a case of its own for time that runs backwards.
 */
#include "util/ui/tweens/AnimUtils.h"

#include "util/checks/PrefixedLog.h"

namespace Ostrevan::HalvexShared {

namespace AnimUtils {
// `append` adds one way: from a factor to a factor, in some seconds, with an ease.
static TweenRef BulgeSteps(TweenSequence sequence, float delay, float timeMultiplier, float bulgeAmount,
                           float pauseTimeMultiplier, bool easeGrowPart, auto&& append) {
    // The delay is not scaled by timeMultiplier, but the four parts are: grow, hold, shrink, hold.
    // Only the first hold also takes pauseTimeMultiplier.
    const float t = 0.25f * timeMultiplier;
    const Curve bounce = Tweens::BackOut(3);
    sequence.AppendInterval(delay);
    append(sequence, 1, bulgeAmount, t, easeGrowPart ? bounce : TweenSequence::DefaultEase());
    sequence.AppendInterval(t * pauseTimeMultiplier);
    append(sequence, bulgeAmount, 1, t, bounce);
    return sequence.AppendInterval(t);
}

TweenRef Bulge(ObjWithTransform transformObj, float delay, float timeMultiplier, float initialScale,
               std::optional<Vec2> initialScaleV, float bulgeAmount, float pauseTimeMultiplier,
               bool easeGrowPart) {
    const Ref<Object> object = transformObj.transform;
    // The factors multiply this base, so an object that rests at 2 peaks at 2 * 1.44 = 2.88.
    const Vec2 base = initialScaleV.value_or(Vec2(1, 1)) * initialScale;
    return BulgeSteps(TweenSequence(object), delay, timeMultiplier, bulgeAmount, pauseTimeMultiplier,
                      easeGrowPart,
                      [&](TweenSequence& sequence, float, float to, float t, const Curve& ease) {
                          // `from` has no use here, as the leg starts at the scale the object has
                          // by then. The z scale goes to 1.
                          sequence.AppendScale(object, Vec3(base * to, 1), t, ease);
                      });
}

TweenRef Bulge(Callback<void(float)> applyBulge, float delay, float timeMultiplier, float bulgeAmount,
               float pauseTimeMultiplier, bool easeGrowPart) {
    return BulgeSteps(TweenSequence(), delay, timeMultiplier, bulgeAmount, pauseTimeMultiplier, easeGrowPart,
                      [&](TweenSequence& sequence, float from, float to, float t, const Curve& ease) {
                          sequence.AppendValue(from, to, t, applyBulge, ease);
                      });
}

TweenRef QuickBulge(ObjWithTransform transformObj, float delay, float timeMultiplier, float initialScale,
                    std::optional<Vec2> initialScaleV, float bulgeAmount, float pauseTimeMultiplier) {
    // With the defaults a leg takes 0.0875 seconds and the hold 0.0525, so the whole lasts 0.315
    // seconds instead of 1.
    return Bulge(transformObj, delay, timeMultiplier * 0.35f, initialScale, initialScaleV, bulgeAmount,
                 pauseTimeMultiplier * 0.6f);
}

Vec2 GetScale(ObjWithTransform transformObj, std::optional<Vec2>& origScale) {
    if (!origScale) origScale = transformObj.transform->LocalScale().xy();
    return *origScale;
}

TweenRef Iterate(float startValue, float endValue, float duration, Callback<void(float)> onValueChanged,
                 const Curve& easeType) {
    return RastelTween::Valore(TweenSequence::Unowned(), startValue, endValue, duration)
        ->SetCurvaAnimazione(easeType)
        ->SetOnUpdate(onValueChanged);
}

TweenRef Iterate(Component& target, float startValue, float endValue, float duration,
                 Callback<void(float)> onValueChanged, const Curve& easeType) {
    const TweenRef tween = Iterate(startValue, endValue, duration, onValueChanged, easeType);
    // The tween is made without an owner, so it gets its object here; the id is what lets
    // HasActiveTween find it by component.
    tween->oggetto = target.object;
    return Tweens::SetId(tween, target);
}
} // namespace AnimUtils

bool Bulger::CanBulge(float minTimeBetweenBulges) {
    // A refusal leaves the timer alone, so repeated attempts don't push the next pulse further
    // away.
    if (timeSinceBulged.Seconds() < minTimeBetweenBulges) return false;
    timeSinceBulged.Reset();
    return true;
}

void Bulger::QuickBulge(ObjWithTransform obj, float delay, float timeMultiplier, float bulgeAmount,
                        float pauseTimeMultiplier, float minTimeBetweenBulges) {
    // Must come before GetScale, so that a refused call doesn't fix the resting scale.
    if (!CanBulge(minTimeBetweenBulges)) return;
    AnimUtils::QuickBulge(obj, delay, timeMultiplier, 1, AnimUtils::GetScale(obj, origScale), bulgeAmount,
                          pauseTimeMultiplier);
}

void Bulger::Bulge(ObjWithTransform obj, float delay, float timeMultiplier, float bulgeAmount,
                   float pauseTimeMultiplier, bool easeGrowPart, float minTimeBetweenBulges) {
    if (!CanBulge(minTimeBetweenBulges)) return;
    AnimUtils::Bulge(obj, delay, timeMultiplier, 1, AnimUtils::GetScale(obj, origScale), bulgeAmount,
                     pauseTimeMultiplier, easeGrowPart);
}

bool ButtonGuard::CanPressButton(float minTimeSinceLastPress) {
    const PrefixedLog log("CanPressButton()");
    const float seconds = buttonPressTimer.Seconds();
    // A negative time would count as less than any usual wait: at -60 seconds, presses would be
    // refused for a minute more. Restarting the timer limits that to one ordinary wait, at the
    // cost of this press.
    if (buttonPressTimer.IsStarted() && seconds < 0) {
        log.Warning("seconds:" + PlainText(seconds) + " < 0, so resetting buttonPressTimer!");
        buttonPressTimer.Reset();
        return false;
    }
    if (buttonPressTimer.IsStartedAndTimeSinceLessThan(minTimeSinceLastPress)) {
        log.Info("ignoring press as buttonPressTimer:" + ToString());
        return false;
    }
    // Only an accepted press gets here, so quick tapping doesn't prolong the wait.
    buttonPressTimer.Reset();
    return true;
}

} // namespace Ostrevan::HalvexShared
