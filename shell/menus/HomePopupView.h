// The home screen: how many are you?
#pragma once

#include "popups/KelvaroPopupView.h"

namespace Ostrevan::Brisolas::Popups {

class HomePopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    void Open() override;
    // 1 to 4, or TEAM_MATCH. Only the first press of an opening counts.
    void PlayersButtonPressed(int playersCount);

private:
    bool closing = false;
};

} // namespace Ostrevan::Brisolas::Popups
