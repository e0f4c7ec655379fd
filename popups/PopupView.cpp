/*
 * Supplies the default steps of a popup: showing it, fading it or playing named animator states,
 * and running what was put off until it is open. Whether it is open or closing is not stored here
 * but asked of PopupManager. Close merely hands the request to the manager, which calls the other
 * steps in their turn.
 */
#include "popups/PopupView.h"

#include "framework/button/Bottone.h"
#include "framework/tween/RastelTween.h"
#include "popups/PopupManager.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Graphic.h"
#include "shared/utils/AnimatorUtil.h"
#include "shared/utils/ObjectUtil.h"

namespace Ostrevan::Shared::Views {

using Utils::AnimatorUtil;
using Utils::ObjectUtil;

DESCRIBE(Ostrevan::Shared::Views::PopupView, Component) {
    FIELDS(openAnimationStateName, closeAnimationStateName, moveOnOpenAndClose, takesTouches);
    OPERATIONS(ClosePressed);
}

bool PopupView::isOpen() const { return PopupManager::instance->IsPopupOpen(*this); }
bool PopupView::isClosing() const { return PopupManager::instance->IsPopupClosing(*this); }

void PopupView::OnCreated() {
    Object* wrapper = object.Find("Wrapper");
    wrapperChild = wrapper ? wrapper : &object;
    // Added where it is missing, since Open and the manager's ClosePopup use it without a check.
    canvasGroup = wrapperChild->GetOrAdd<CanvasGroup>();
    wrapperAnimator = wrapperChild->Get<Animator>();
}

void PopupView::AddPopupButtonListener(Bottone& button, Callback<void()> action) {
    button.callback.onTap.AddRuntimeListener(std::move(action));
}
void PopupView::AddPopupButtonListener(Object& buttonObject, Callback<void()> action) {
    auto button = buttonObject.Get<Bottone>();
    if (!button) throw std::invalid_argument(buttonObject.Path() + " has no Bottone");
    AddPopupButtonListener(*button, std::move(action));
}

Routine PopupView::PlayStateCo(std::string stateName) {
    // A popup that names only a closing state gets here with an empty name when it opens, and so
    // appears without animation.
    if (stateName.empty() || !wrapperAnimator) co_return;
    co_await AnimatorUtil::PlayUntilFinishedCo(wrapperAnimator, AnimatorUtil::BASE_LAYER, stateName);
}

// ---- Opening ----

void PopupView::Open() {
    canvasGroup->touchable = takesTouches && isOpen(); // it may have been closed again before its turn
    SetVisible(true);
    // Drops an action left from an earlier opening. Listeners of OnOpenPopup run after this and
    // can set a new one.
    performButtonActionWhenOpen = nullptr;
    opening = true;
}

Routine PopupView::AnimateOpenCo() {
    if (hasCustomOpenOrCloseAnimation()) {
        co_await PlayStateCo(openAnimationStateName);
        co_return;
    }
    constexpr float duration = 0.5f;
    // Not awaited, so it runs beside the fade. On a screen 1000 high the wrapper starts 50 below
    // its place.
    if (moveOnOpenAndClose)
        RastelTween::Muovi(wrapperChild, Vec3(), duration)
            ->SetFrom(Vec3(0, -0.05f * drawing->ScreenSize().y, 0))
            ->SetLocalCoordinate()
            ->SetCurvaAnimazione(CurvaAnimazione::Logaritmica())
            ->SetIgnoreTimeScale();
    // The fade takes 0.125 s and the wait 0.375 s, together the 0.5 s of the lift.
    co_await ObjectUtil::CrossFadeAlphaCo(*wrapperChild, 0, 1, 0.25f * duration);
    co_await Seconds(0.75f * duration);
}

void PopupView::OpenFinished() {
    opening = false;
    // Emptied before the call, so an action that sets another one does not lose it.
    std::exchange(performButtonActionWhenOpen, nullptr)();
}

// ---- Closing ----

void PopupView::ClosePressed() { Close(); }
void PopupView::Close() { PopupManager::instance->ClosePopup(*this); }

Routine PopupView::AnimateCloseCo() {
    if (hasCustomOpenOrCloseAnimation())
        co_await PlayStateCo(closeAnimationStateName);
    else
        co_await ObjectUtil::CrossFadeAlphaCo(*wrapperChild, 1, 0, 0.18f);
}

} // namespace Ostrevan::Shared::Views
