// The base of every popup. Its object is called like its class without "PopupView": "Home" holds a
// HomePopupView. The manager calls its steps in this order:
//   Open, AnimateOpenCo, OpenFinished      Close, CloseStarted, AnimateCloseCo, CloseFinished
//
// Popups of this app derive from KelvaroPopupView, which has the animations that they share.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

#include <set>

class Animator;
class Bottone;
class CanvasGroup;

namespace Ostrevan::Shared::Views {

class PopupView : public Component {
public:
    // States of the wrapper's animator that play instead of the fade; with one of them named, the other way
    // has no animation.
    std::string openAnimationStateName, closeAnimationStateName;
    // The fade of a popup without animations of its own also lifts it into place.
    bool moveOnOpenAndClose = true;
    // A mere message lets them through to the screen that it lies over.
    bool takesTouches = true;

    // The child "Wrapper", or the popup's own object where there is none. Its canvas group takes touches only
    // while the popup is open.
    Ref<Object> wrapperChild;
    Ref<CanvasGroup> canvasGroup;
    Ref<Animator> wrapperAnimator; // may be none
    bool opening = false;          // until the open animation has finished
    // Called once when the popup has finished opening.
    Callback<void()> performButtonActionWhenOpen;

    const std::string& popupName() const { return object.name; }
    // From the request to open until the request to close.
    bool isOpen() const;
    // From the request to close until the popup is gone.
    bool isClosing() const;
    void SetVisible(bool visible) { object.SetActive(visible); }

    // For a tap on a button, or on the one that an object has.
    static void AddPopupButtonListener(Bottone& button, Callback<void()> action);
    static void AddPopupButtonListener(Object& buttonObject, Callback<void()> action);

    // ---- For an app with a panel of currencies: its views over this popup, and those with "add" ----
    using ViewTypes = std::set<const ComponentType*>;
    virtual bool hasCurrencyPanel() const { return false; }
    const ViewTypes& visibleCurrencyViewTypes() const { return visibleCurrencyViewTypes_; }
    const ViewTypes& currencyViewTypesWithAddButton() const { return currencyViewTypesWithAddButton_; }
    void SetVisibleCurrencyViewTypes(ViewTypes types) { visibleCurrencyViewTypes_ = std::move(types); }
    void SetCurrencyViewTypesWithAddButton(ViewTypes types) {
        currencyViewTypesWithAddButton_ = std::move(types);
    }

    // ---- Steps that popups override; each calls the base's too ----
    void OnCreated() override;
    virtual Routine AnimateOpenCo();
    virtual Routine AnimateCloseCo();
    // Fill in what the popup shows, then call the base, which makes it visible.
    virtual void Open();
    virtual void OpenFinished();
    // Asks the manager to close it; an override ends with the base's.
    virtual void Close();
    virtual void CloseStarted() {}
    virtual void CloseFinished() {}
    // What the close button calls.
    virtual void ClosePressed();

private:
    bool hasCustomOpenOrCloseAnimation() const {
        return !openAnimationStateName.empty() || !closeAnimationStateName.empty();
    }
    Routine PlayStateCo(std::string stateName);

    ViewTypes visibleCurrencyViewTypes_, currencyViewTypesWithAddButton_;
};

} // namespace Ostrevan::Shared::Views
