/*
 * Copies the ads manager's dump into the label once per opening, before the popup opens, so a
 * popup already open does not follow later adverts.
 */
#include "shell/adverts/LastShownAdsPopupView.h"

#include "runtime/ui/Label.h"
#include "shared/ads/AdsManager.h"

namespace Ostrevan::Brisolas::Popups {

DESCRIBE(Ostrevan::Brisolas::Popups::LastShownAdsPopupView, Shared::Kelvaro::KelvaroPopupView) {
    FIELDS(text);
    OPERATIONS(OkPressed);
}

void LastShownAdsPopupView::Open() {
    text->text = Shared::Ads::AdsManager::instance->DumpLastShownAds();
    KelvaroPopupView::Open();
}

} // namespace Ostrevan::Brisolas::Popups
