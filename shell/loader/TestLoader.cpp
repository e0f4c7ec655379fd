// A loader that starts nothing, for scenes of tests that need only its cover.
#include "runtime/object/Describe.h"
#include "shell/loader/LoaderView.h"

namespace Ostrevan::Shared::Loader {

class TestLoader : public LoaderView {
    void OnStarted() override {}
    Routine OpenAndWaitForConsentPopupCo() override { co_return; }
    void InitializeTracking() override {}
    Routine OpenAndWaitForTargetedAdsPopupCo() override { co_return; }
    float GetInitialAdsVolume() override { return 0; }
    void InitializeAdPlacements() override {}
    Routine WaitForMainViewCo() override { co_return; }
};
DESCRIBE(TestLoader, LoaderView) {}

} // namespace Ostrevan::Shared::Loader
