/*
 * Keeps one on-off state and draws the knob and both colours to match. SetToggleState sets it from
 * code, with the event optional; OnToggleInteraction flips it, raises the event and then animates.
 * Both end in AnimateToggle, which only draws and leaves _toggled alone.
 */
#include "shell/settings/SettingsToggle.h"

#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::Brisolas::Popups::Settings {

DESCRIBE(Ostrevan::Brisolas::Popups::Settings::SettingsToggle, Component) {
    FIELDS(_toggleIcon, _toggleBackground, _toggleAnimationTime, _toggleOnPositionX, _toggleOffPositionX,
           _toggleOnIconColor, _toggleOnBackgroundColor, _toggleOffIconColor, _toggleOffBackgroundColor,
           _toggleEvent);
    OPERATIONS(OnToggleInteraction);
}

void SettingsToggle::SetToggleState(bool toggleState, bool triggerEvent) {
    _toggled = toggleState;
    AnimateToggle(toggleState, 0);
    if (triggerEvent) _toggleEvent.Invoke(toggleState);
}

void SettingsToggle::OnToggleInteraction() {
    _toggled = !_toggled;
    // Listeners get the new value. _toggled is read again afterwards, so if one of them calls
    // SetToggleState, the state it chose is drawn.
    _toggleEvent.Invoke(_toggled);
    AnimateToggle(_toggled, _toggleAnimationTime);
}

void SettingsToggle::AnimateToggle(bool toggleIsOn, float duration) {
    // Stops what an earlier press left running, or two animations would pull at the same knob.
    RastelTween::Cancella(_toggleIcon->object);
    RastelTween::Cancella(_toggleBackground->object);
    RastelTween::Colore(*_toggleBackground, toggleIsOn ? _toggleOnBackgroundColor : _toggleOffBackgroundColor,
                        duration);
    RastelTween::Colore(*_toggleIcon, toggleIsOn ? _toggleOnIconColor : _toggleOffIconColor, duration);
    RastelTween::MuoviX(_toggleIcon->object, toggleIsOn ? _toggleOnPositionX : _toggleOffPositionX, duration)
        ->SetLocalCoordinate()
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth());
}

} // namespace Ostrevan::Brisolas::Popups::Settings
