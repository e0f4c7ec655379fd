// The joystick of a seat.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class JoystickMobile;

namespace Ostrevan::Shared::NPlayers {

class GameJoystickView : public Component {
public:
    Player player = Player::RED;
    Ref<JoystickMobile> joystickMobile;
    bool joystickIsActive = false;

    // There is one only where a person plays.
    void ConfigureJoystick(bool playerIsPlaying, bool playerIsBot);
    void SetJoystickActive(bool isActive);
    // Whoever listens to that joystick hears this one too.
    void CopyJoystickEvents(JoystickMobile& joystickToCopy);
    // Shows that joystick's knob in place of its own, where the marks on them differ.
    void TakeKnob(JoystickMobile& from);

    void OnStarted() override;
};

} // namespace Ostrevan::Shared::NPlayers
