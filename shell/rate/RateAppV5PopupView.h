// Asks for a rating after a game: five stars, or fewer.
#pragma once

#include "shell/rate/RatePopup.h"

namespace Ostrevan::Shared::Popups {

class RateAppV5PopupView : public RatePopup {
public:
    void FivePressed();
    // The store hears only of the best, and the player may be asked again.
    void OneToFourPressed() { ClosePressed(); }
};

} // namespace Ostrevan::Shared::Popups
