// For whoever looks into a complaint: which adverts were shown last.
#pragma once

#include "popups/KelvaroPopupView.h"

class Label;

namespace Ostrevan::Brisolas::Popups {

class LastShownAdsPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<Label> text;

    void Open() override;
    void OkPressed() { ClosePressed(); }
};

} // namespace Ostrevan::Brisolas::Popups
