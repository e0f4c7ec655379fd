/*
 * Puts a hint on the screen and takes it away again, with two flags for its state. ShowToast sets
 * both, lays the hint out from its remembered resting places and starts the delayed finger and the
 * delayed hiding. Hide clears currentlyShowing at once, but currentlyVisible only when the wait
 * for the disappearance is over, and then onHide is due. A tap, the timeout and the loss of the
 * page all lead to that same end, and clearing the first flag ensures that just one of them
 * finishes a showing.
 */
#include "util/ui/toasts/ToastHint.h"

#include "framework/text/StringaTradotta.h"
#include "framework/transition/Transizione.h"
#include "framework/tween/RastelTween.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/ScreenPoint.h"
#include "util/checks/PrefixedLog.h"
#include "util/scene/CanvasExtensions.h"
#include "util/scene/Utils.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(Ostrevan::HalvexShared::ToastHint, Component) {
    FIELDS(rectTransform, text, textRect, background, icon, pointerHolderRect, backgroundAsImage,
           rotateHolderRect, pointer, pointerRect);
    // These three are checked before use. Without a transition the hint comes and goes by
    // switching its object on and off.
    MAY_BE_NONE(gameCanvasRect, closeButtonRect, transition);
}

std::string ToastOptions::ToString() const {
    return Format("[extendHeight:{0}, yOff:{1}, pointAt:{2}, pointAtDir:{3}, minTime:{4}, landscape:{5}, "
                  "userHidingDisabled:{6}, opacity:{7}, limitYOff:{8}]",
                  extendHeight, yOffset, pointAt ? pointAt->name : "", NameOf(pointAtDir),
                  minTimeBeforeCanCloseWithTouchMs, landscape, userHidingDisabled, opacity,
                  limitYOffsetToNotBeTooHigh);
}

// ---- Showing ----

static void SetY(Element& element, float y) { element.SetOffset({element.Offset().x, y}); }
static void SetHeight(Element& element, float height) { element.SetSize({element.Size().x, height}); }

bool ToastHint::ShowToast(const StringaTradotta& txt, float autoHideAfter, const ToastOptions& opts,
                          bool rotate180) {
    return ShowToast(txt.GetStringaTradotta(), autoHideAfter, opts, rotate180);
}

bool ToastHint::ShowToast(const std::string& txt, float autoHideAfter, const ToastOptions& opts,
                          bool rotate180) {
    const Object* const page = object.Parent();
    if (page && !page->IsActive()) return false;
    // The rest counts from the start of hiding and outlasts the 0.6 s before onHide is due. A new
    // showing thus does not replace the options while the old callback still waits in them. A
    // refusal returns before options is touched, for the same reason.
    if (currentlyShowing || (timeSinceLastHid && timeSinceLastHid->Ms() < 3000)) return false;
    options = opts;
    SetY(*rectTransform, 0);
    Turn(opts.landscape, rotate180 && !opts.landscape);
    Arrange(opts);
    opts.preventAutoTranslate ? text->SetText(txt) : text->text(txt);

    if (transition) transition->Appari();
    object.SetActive(true);
    currentlyShowing = currentlyVisible = true;
    timeShowing.Reset();
    hadTouchDown = false;
    pointerHolderRect->object.SetActive(false);
    if (opts.pointAt)
        Utils::DoAfterDelay(*this, 0.9f, [this] {
            // Reads the stored options, as the caller's may be gone by now, and asks again for the
            // target, which may have died during the wait.
            if (options.pointAt) ShowFinger(PrefixedLog("ToastHint"), *options.pointAt, options.pointAtDir);
        });
    Utils::DoAfterDelay(*this, autoHideAfter, [this] { Hide(false); });
    return true;
}

// Rotations add up, so each is applied only when its state changes: landscape turns by -90 once,
// and the next upright showing turns back by 90.
void ToastHint::Turn(bool landscape, bool rotate180) {
    if (std::exchange(isRotated180, rotate180) != rotate180) CanvasExtensions::Rotate180(*rectTransform);
    if (std::exchange(isLandscaped, landscape) != landscape)
        CanvasExtensions::RotateClockwise(*rectTransform, landscape ? -90 : 90);
}

void ToastHint::Arrange(const ToastOptions& opts) {
    // Taken at the first showing only. Every later layout starts from these values; otherwise a
    // height of 80 extended by 20 would be 100 the first time and 120 the second.
    if (!orig)
        orig = {textRect->Size().y, background->Size().y, icon->Offset().y, textRect->Offset().y,
                background->Offset().y};
    SetHeight(*textRect, orig->textHeight + opts.extendHeight);
    SetHeight(*background, orig->backgroundHeight + opts.extendHeight);
    const auto lift = [&](float offset) {
        SetY(*textRect, orig->textY + offset);
        // The box grows upwards from its bottom, so half the extension keeps the icon at the same
        // place relative to its middle.
        SetY(*icon, orig->iconY + offset + opts.extendHeight / 2);
        SetY(*background, orig->backgroundY + offset);
    };
    lift(opts.yOffset);

    if (!opts.limitYOffsetToNotBeTooHigh) return;
    if (!Enforce::NotNullAlive(gameCanvasRect) || !Enforce::NotNullAlive(closeButtonRect)) return;
    // Measured after the first lift, since it needs the actual top. The top may stand 26 above
    // that of the close button: with tops at 500 and 450 the excess is 24, and an offset of 40
    // becomes 16.
    const float excess = CanvasExtensions::TopYInAncestor(*background, *gameCanvasRect) - 26 -
                         CanvasExtensions::TopYInAncestor(*closeButtonRect, *gameCanvasRect);
    if (excess > 0) lift(opts.yOffset - excess);
}

void ToastHint::ShowFinger(const PrefixedLog&, const Object& pointAt, PointDir pointAtDir) {
    Object& holder = pointerHolderRect->object;
    // Kept from the first use, so that one mirroring is not applied on top of another.
    if (!origPointerHolderLocalScale) origPointerHolderLocalScale = holder.LocalScale();
    // As it is seen: it may be a thing of the game's world or stand in another canvas.
    const Vec2 target = Canvas::PointIn(*holder.Parent(), ScreenPoint(pointAt)).value_or(Vec2());

    Vec2 mirror(1, -1);
    if (pointAtDir == PointDir::DownRight)
        mirror = {1, 1};
    else if (pointAtDir == PointDir::DownLeft)
        mirror = {-1, 1};
    else if (pointAtDir == PointDir::UpLeft)
        mirror = {-1, -1};
    else
        Enforce::Equal(pointAtDir, PointDir::UpRight);
    // The last term moves the finger back from the target, against its direction: left and up for
    // DownRight, right and down for UpLeft.
    holder.SetLocalPosition(target - pointerHolderRect->Area().Center() * mirror.y + Vec2(-25, 25) * mirror);
    holder.SetLocalScale(*origPointerHolderLocalScale * Vec3(mirror, 1));
    holder.SetActive(true);
}

// ---- Hiding ----

// The tween engine is the host: it lives for the whole run, as the loader does, which lies above this layer.
void ToastHint::DoAfterDelaySafe(float delay, Callback<void()> callback) {
    Utils::DoAfterDelay(RastelTween::Instance(), delay, std::move(callback));
}

void ToastHint::Hide(bool instant) {
    Scoped<PrefixedLogWithTimer> log(Format("ToastHint.Hide({0})", instant));
    // A second call, such as the timeout after a tap, finds false here. It then only clears the
    // visible flag and neither restarts the rest nor finishes the showing again.
    const bool wasShowing = std::exchange(currentlyShowing, false);
    if (wasShowing) {
        Enforce::NotNullAlive(transition) ? transition->Scompari(true) : object.SetActive(false);
        timeSinceLastHid.emplace();
    }
    const Callback<void()> settle(this, wasShowing ? &ToastHint::FinishHiding : &ToastHint::SetNotVisible);
    // Waits on the lasting host, because this object may be switched off before the time is up and
    // onHide would be lost.
    if (!instant) return DoAfterDelaySafe(waitBeforeSetNotShowing, settle);
    object.SetActive(false);
    settle();
}

// It went with its page, and its waits and its transition with it.
void ToastHint::OnDisabled() {
    if (!object.IsAlive()) return;
    // Switched off itself, so that it does not reappear when its page returns.
    object.SetActive(false);
    // If Hide has already begun, its own settling step does the rest.
    if (!std::exchange(currentlyShowing, false)) return;
    timeSinceLastHid.emplace();
    FinishHiding();
}

void ToastHint::FinishHiding() {
    SetNotVisible();
    // The callback is taken out of the options first, so it cannot be run again for the same
    // showing.
    Shared::LogFailure(std::exchange(options.onHide, nullptr));
}

void ToastHint::OnFrame() {
    if (options.userHidingDisabled) return;
    if (currentlyShowing && timeShowing.Ms() > options.minTimeBeforeCanCloseWithTouchMs)
        for (const Touch& touch : input->AllTouches()) {
            // Only a press that begins after the minimum time counts. With 330 ms, a finger put
            // down at 100 ms and lifted at 400 ms leaves the hint open, while a press at 400 ms
            // closes it on release.
            hadTouchDown |= touch.phase == Touch::Phase::Began;
            if (hadTouchDown && touch.phase == Touch::Phase::Ended) Hide(false);
        }
    // Touches that end while the hint is going only clear the visible flag later. Even the latest
    // of these waits ends within the three seconds of rest, before another showing can set the
    // flag.
    if (!currentlyShowing && currentlyVisible &&
        std::ranges::count(input->AllTouches(), Touch::Phase::Ended, &Touch::phase) > 0)
        DoAfterDelaySafe(waitBeforeSetNotShowing, {this, &ToastHint::SetNotVisible});
}

} // namespace Ostrevan::HalvexShared
