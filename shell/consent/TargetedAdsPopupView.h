// Asks whether adverts may be chosen by interest, in countries that want people to be asked.
#pragma once

#include "popups/KelvaroPopupView.h"

namespace Ostrevan::Brisolas::Popups {

class TargetedAdsPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    void AcceptPressed() { Close(true); }
    void RejectPressed() { Close(false); }
    void Open() override;

private:
    using KelvaroPopupView::Close;
    void Close(bool targetedAds);

    bool closing = false; // an answer counts once
};

} // namespace Ostrevan::Brisolas::Popups
