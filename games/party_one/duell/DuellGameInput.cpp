/*
 * Finds the buttons of the seats, hooks actions to them and switches them, either all at once or a
 * player's together with the partner's.
 */
#include "games/party_one/duell/DuellGameInput.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(DuellGameInput, Component) {
    FIELDS(_buttonRed, _buttonRed2, _buttonBlue, _buttonBlue2, _buttonYellow, _buttonGreen);
}

Maybe<Bottone> DuellGameInput::ButtonOf(Player player) const {
    // The order must be that of ALL_PLAYERS, since a seat's place there is the index here;
    // swapping two entries would give two seats each other's buttons.
    const std::array buttons{_buttonRed, _buttonBlue, _buttonGreen, _buttonYellow, _buttonRed2, _buttonBlue2};
    const std::size_t index = std::ranges::find(ALL_PLAYERS, player) - ALL_PLAYERS.begin();
    // An index past the last button gives null, which ConfigureButtonPressForPlayer checks for.
    return index < buttons.size() ? buttons[index].Get() : nullptr;
}

void DuellGameInput::ConfigureButtonPressForPlayer(Player player, Callback<void()> action) {
    if (Bottone* button = ButtonOf(player)) button->callback.onPress.AddRuntimeListener(action);
}

void DuellGameInput::SetInputActive(bool active) {
    for (const Player seat : ALL_PLAYERS) SetBottoneActive(*ButtonOf(seat), active);
}

void DuellGameInput::SetInputActiveForPlayer(Player player, bool active) {
    for (const Player seat : ALL_PLAYERS)
        if (PlayerMethods::Normalize(seat) == PlayerMethods::Normalize(player))
            SetBottoneActive(*ButtonOf(seat), active);
}

void DuellGameInput::SetBottoneActive(Bottone& button, bool active) {
    active ? button.Attiva() : button.Disattiva();
}

} // namespace Ostrevan::Brisolas::Duell
