// A switch whose knob slides over.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Event.h"

class Graphic;

namespace Ostrevan::Brisolas::Popups::Settings {

class SettingsToggle : public Component {
public:
    Ref<Graphic> _toggleIcon, _toggleBackground; // the knob, and what it slides in
    float _toggleAnimationTime = 0.2f;
    float _toggleOnPositionX = 0, _toggleOffPositionX = 0; // of the knob, in its parent
    Color _toggleOnIconColor, _toggleOnBackgroundColor, _toggleOffIconColor, _toggleOffBackgroundColor;
    Event<bool> _toggleEvent;

    // At once.
    void SetToggleState(bool toggleState, bool triggerEvent);
    void OnToggleInteraction();
    void AnimateToggle(bool toggleIsOn, float duration);

private:
    bool _toggled = false;
};

} // namespace Ostrevan::Brisolas::Popups::Settings
