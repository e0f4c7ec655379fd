// The start of this app: which models, popups, trackers and advert placements it has.
#pragma once

#include "shell/loader/KelvaroLoaderView.h"

namespace Ostrevan::Brisolas::Loader {

class BrisolasLoaderView : public Shared::Kelvaro::KelvaroLoaderView {
protected:
    void RegisterSingletons(Shared::Models::Container& container) override;
    Routine InitializeBeforeConsentCo() override;
    Routine OpenAndWaitForConsentPopupCo() override;
    void InitializeTracking() override;
    Routine OpenAndWaitForTargetedAdsPopupCo() override;
    float GetInitialAdsVolume() override;
    void InitializeAdPlacements() override;
    Routine WaitForMainViewCo() override;
};

} // namespace Ostrevan::Brisolas::Loader
