// The big button of a seat. It says whose it is, so one wire serves all seats:
//
//   Seats/*/Button: {active: true, GameButtonView: {onPress: RopeController.Pull}}    void Pull(Player player)
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"
#include "runtime/object/Event.h"
#include "runtime/ui/PointerHandler.h"

class Bottone;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class GameButtonView : public Component, public PointerHandler {
public:
    Player player = Player::RED;
    Ref<Bottone> bottone;
    Event<Player> onPress, onTap;
    Event<Player> onRelease; // wherever the finger is by then, also if the button was greyed under it

    void SetGameButtonActive(bool active);
    // Whether lifting the thumb is a move. One that has waited for such a button since before "go" holds it
    // as soon as it is on. Where only the press counts, nobody has meant one; nor where a tap is a decision,
    // as to end a turn, which games hear from the Bottone itself.
    bool IsHeld() const;
    bool TakesWaiting(const PointerEvent& event) override;

    void OnCreated() override;

private:
    void OnPressed() { onPress.Invoke(player); }
    void OnTapped() { onTap.Invoke(player); }
    void OnReleased() { onRelease.Invoke(player); }
};

} // namespace Ostrevan::Brisolas::Game
