/*
 * Ties a seat's joystick to its player and hands itself to the GameView on start. Whether the seat
 * shows a joystick at all is settled by ConfigureJoystick; the other methods act on the
 * JoystickMobile it wraps.
 */
#include "frames/seats/GameJoystickView.h"

#include "frames/GameView.h"
#include "framework/joystick/JoystickMobile.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Element.h"

namespace Ostrevan::Shared::NPlayers {

DESCRIBE(GameJoystickView, Component) {
    type.Order(-10); // the host knows it when the game's controller starts
    FIELDS(player, joystickMobile);
}

void GameJoystickView::OnStarted() { GameView::instance->InitGameJoystickView(*this); }

void GameJoystickView::ConfigureJoystick(bool playerIsPlaying, bool playerIsBot) {
    joystickIsActive = playerIsPlaying && !playerIsBot;
    joystickMobile->object.SetActive(joystickIsActive);
    object.SetActive(joystickIsActive);
}

void GameJoystickView::SetJoystickActive(bool isActive) { joystickMobile->SetJoystickActive(isActive); }

void GameJoystickView::CopyJoystickEvents(JoystickMobile& joystickToCopy) {
    joystickMobile->eventoOnKeep = joystickToCopy.eventoOnKeep;
    joystickMobile->eventoOnPress = joystickToCopy.eventoOnPress;
    joystickMobile->eventoOnRelease = joystickToCopy.eventoOnRelease;
    joystickMobile->eventoOnBeginDrag = joystickToCopy.eventoOnBeginDrag;
}

void GameJoystickView::TakeKnob(JoystickMobile& from) {
    // A reference to the field, so the last line swaps the joystick's knob itself. Until then it
    // still means the old knob, which is needed for its parent and has to be hidden.
    Ref<Element>& knob = joystickMobile->manopola;
    from.manopola->object.SetParent(knob->object.Parent(), Keep::LocalPose);
    knob->object.SetActive(false);
    knob = from.manopola;
}

} // namespace Ostrevan::Shared::NPlayers
