// What both ways to ask for a rating have in common.
#pragma once

#include "popups/KelvaroPopupView.h"

namespace Ostrevan::Shared::Popups {

class RatePopup : public Kelvaro::KelvaroPopupView {
public:
    // From the first question on, adverts may show.
    void Open() override;

protected:
    // Remembers a happy player, leaves adverts out for the rest of the session, and leads to the store.
    void Thank();
};

} // namespace Ostrevan::Shared::Popups
