// The seats' buttons.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Duell {

// Needs a button for each of the six seats, even those that stay empty in a smaller match, since
// SetInputActive switches them all.
class DuellGameInput : public Component {
public:
    Ref<Bottone> _buttonRed, _buttonRed2, _buttonBlue, _buttonBlue2, _buttonYellow, _buttonGreen;

    void ConfigureButtonPressForPlayer(Player player, Callback<void()> action);
    void SetInputActive(bool active);
    // The partner's button too.
    void SetInputActiveForPlayer(Player player, bool active);
    static void SetBottoneActive(Bottone& button, bool active);

private:
    // Null for a seat without a button.
    Maybe<Bottone> ButtonOf(Player player) const;
};

} // namespace Ostrevan::Brisolas::Duell
