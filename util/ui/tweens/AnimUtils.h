// The bulge, a pulse that draws the eye: grow, hold, shrink with a bounce, hold. A second in all.
//
//   bulger.QuickBulge(playButton);
#pragma once

#include "framework/tween/TweenSequence.h"
#include "util/time/Timers.h"
#include "util/ui/tweens/ObjWith.h"

namespace Ostrevan::HalvexShared {

namespace AnimUtils {
inline constexpr float USUAL_BULGE = 1.44f;

// It ends at initialScale times initialScaleV, whatever the object's scale is now.
TweenRef Bulge(ObjWithTransform transformObj, float delay = 0, float timeMultiplier = 1,
               float initialScale = 1, std::optional<Vec2> initialScaleV = {},
               float bulgeAmount = USUAL_BULGE, float pauseTimeMultiplier = 1, bool easeGrowPart = false);
// The caller applies the factor.
TweenRef Bulge(Callback<void(float)> applyBulge, float delay = 0, float timeMultiplier = 1,
               float bulgeAmount = USUAL_BULGE, float pauseTimeMultiplier = 1, bool easeGrowPart = false);
TweenRef QuickBulge(ObjWithTransform transformObj, float delay = 0, float timeMultiplier = 1,
                    float initialScale = 1, std::optional<Vec2> initialScaleV = {},
                    float bulgeAmount = USUAL_BULGE, float pauseTimeMultiplier = 1);
// The remembered scale, which is the object's own the first time.
Vec2 GetScale(ObjWithTransform transformObj, std::optional<Vec2>& origScale);

TweenRef Iterate(float startValue, float endValue, float duration, Callback<void(float)> onValueChanged,
                 const Curve& easeType = CurvaAnimazione::Lineare());
// With the component for its id.
TweenRef Iterate(Component& target, float startValue, float endValue, float duration,
                 Callback<void(float)> onValueChanged, const Curve& easeType = CurvaAnimazione::Lineare());
} // namespace AnimUtils

// Pulses one object. It remembers the scale at rest, so that overlapping pulses never creep.
class Bulger {
public:
    std::int64_t TimeSinceBulgedMs() const { return timeSinceBulged.Ms(); }
    // A yes restarts the wait.
    bool CanBulge(float minTimeBetweenBulges);
    void QuickBulge(ObjWithTransform obj, float delay = 0, float timeMultiplier = 1,
                    float bulgeAmount = AnimUtils::USUAL_BULGE, float pauseTimeMultiplier = 1,
                    float minTimeBetweenBulges = 0);
    void Bulge(ObjWithTransform obj, float delay = 0, float timeMultiplier = 1,
               float bulgeAmount = AnimUtils::USUAL_BULGE, float pauseTimeMultiplier = 1,
               bool easeGrowPart = false, float minTimeBetweenBulges = 0);
    // Only the first time.
    void InitInitialObjScale(ObjWithTransform obj) { AnimUtils::GetScale(obj, origScale); }
    void InitInitialObjScale(Vec2 scale) { origScale = scale; }

private:
    TimerExcludingAppPauses timeSinceBulged;
    std::optional<Vec2> origScale;
};

// Refuses a press that comes too soon after the last accepted one.
class ButtonGuard {
public:
    bool CanPressButton(float minTimeSinceLastPress = 0.3f);
    std::string ToString() const { return buttonPressTimer.ToString(); }

private:
    TimerExAppPauses buttonPressTimer;
};

} // namespace Ostrevan::HalvexShared
