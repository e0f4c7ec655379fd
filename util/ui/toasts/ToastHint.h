// A hint on the screen, with a finger that points at what is meant. It hides after a time or at a tap, and
// then rests for three seconds. ToastHint.yaml is one ready to use; Toast.h decides when hints show.
#pragma once

#include "util/time/Timers.h"
#include "util/ui/localization/LocalizedText.h"
#include "util/ui/toasts/ToastOptions.h"

class Image;
class StringaTradotta;
class Transizione;

namespace Ostrevan::HalvexShared {

struct PrefixedLog;

class ToastHint : public Component {
public:
    static constexpr float waitBeforeSetNotShowing = 0.6f;

    Ref<Element> rectTransform;
    Ref<LocalizedUiText> text;
    Ref<Element> textRect, background, icon; // fastened to the bottom, and the first two grow from there
    Ref<Image> backgroundAsImage;
    Ref<Transizione> transition;
    Ref<Element> pointerHolderRect; // its finger points down and to the right, at its middle
    Ref<Element> rotateHolderRect, pointerRect;
    Ref<Object> pointer;
    Ref<Element> gameCanvasRect, closeButtonRect; // for limitYOffsetToNotBeTooHigh

    // False when it is refused. `rotate180` turns it to the player on the far side.
    bool ShowToast(const std::string& txt, float autoHideAfter, const ToastOptions& opts = {},
                   bool rotate180 = false);
    bool ShowToast(const StringaTradotta& txt, float autoHideAfter, const ToastOptions& opts = {},
                   bool rotate180 = false);
    void Hide(bool instant = false);
    void ShowFinger(const PrefixedLog& log, const Object& pointAt, PointDir pointAtDir);
    // Also comes when the toast has been switched off meanwhile.
    static void DoAfterDelaySafe(float delay, Callback<void()> callback);

    bool CurrentlyShowing() const { return currentlyShowing; }
    // Also while it goes.
    bool CurrentlyVisible() const { return currentlyVisible; }
    const std::optional<TimerExcludingAppPauses>& TimeSinceLastHid() const { return timeSinceLastHid; }

    void OnFrame() override;
    void OnDisabled() override;

private:
    void Turn(bool landscape, bool rotate180);
    void Arrange(const ToastOptions& opts);
    void SetNotVisible() { currentlyVisible = false; }
    void FinishHiding();

    struct Resting {
        float textHeight, backgroundHeight, iconY, textY, backgroundY;
    };
    std::optional<Resting> orig;
    std::optional<Vec3> origPointerHolderLocalScale;
    ToastOptions options; // of the last showing
    bool currentlyShowing = false, currentlyVisible = false, hadTouchDown = false;
    TimerExAppPauses timeShowing;
    std::optional<TimerExcludingAppPauses> timeSinceLastHid;
    bool isRotated180 = false, isLandscaped = false;
};

} // namespace Ostrevan::HalvexShared
