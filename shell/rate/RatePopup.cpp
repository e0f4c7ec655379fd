/*
 * Holds the steps that rating popups share: opening lifts the ban on banners and interstitials,
 * and thanking stores the rating before it closes the popup and asks for a review.
 */
#include "shell/rate/RatePopup.h"

#include "runtime/object/Describe.h"
#include "shared/ads/AdsManager.h"
#include "shared/models/RateApp.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/utils/ApplicationUtil.h"

namespace Ostrevan::Shared::Popups {

DESCRIBE(Ostrevan::Shared::Popups::RatePopup, Kelvaro::KelvaroPopupView) {}

void RatePopup::Open() {
    KelvaroPopupView::Open();
    Ads::AdsManager::instance->disableBannersAndInterstitials = false;
}

void RatePopup::Thank() {
    Models::RateApp::instance->rated = true;
    // Saved before the review is requested, so the rating no longer depends on what happens there.
    Models::RateApp::instance->Save();
    // There is none where tracking could not start.
    if (auto* session = *Trackings::SessionTracking::instance) session->ActivateNoAdsInSession();
    Close();
    Utils::ApplicationUtil::RequestStoreReview();
}

} // namespace Ostrevan::Shared::Popups
