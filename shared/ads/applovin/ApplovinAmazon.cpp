/*
 * Fetches a bid from the partner for a banner and attaches the answer to the mediation's ad unit
 * before the caller goes on. Without a slot the caller is called back at once; a failed bid is
 * passed on as an error and the banner can still follow. The wrapper starts the bid service with
 * the app's key.
 */
#include "shared/ads/applovin/ApplovinAmazon.h"

#include "runtime/services/WorldServices.h"
#include "shared/ads/applovin/ApplovinWrapper.h"
#include "shared/log/Log.h"

namespace Ostrevan::Shared::Ads::Applovin {

void ApplovinAmazonBanner::Load(const std::string& placement, const std::string& adUnitId,
                                Callback<void()> callback) {
    const std::string slot = slotIdsByPlacement->UnitOf(placement);
    if (slot.empty()) {
        Log::Info("ApplovinAmazonBanner banner placement " + placement + " not configured");
        return callback();
    }
    const std::string what = " slot-id " + slot + " for " + placement + " placement";
    Log::Info("ApplovinAmazonBanner loading" + what);
    const bool isTablet = services->adverts->IsTablet();
    // Tablets ask for 728 by 90, others for 320 by 50, the same widths ApplovinBanner sets.
    services->bannerBids->Request(
        slot, isTablet ? 728 : 320, isTablet ? 90 : 50, [=](bool ok, const std::string& answer) {
            LogFailure([&] {
                Log::Info((ok ? "ApplovinAmazonBanner loaded" : "ApplovinAmazonBanner failed loading") +
                          what);
                // Has to precede the callback, in which ApplovinBanner goes on to create this
                // banner.
                services->adverts->SetBannerExtra(adUnitId, ok ? "amazon_ad_response" : "amazon_ad_error",
                                                  answer);
                callback();
            });
        });
}

void ApplovinAmazonWrapper::Initialize() {
    if (std::exchange(initialized_, true)) throw std::logic_error("Already initialized!");
    if (appId->empty()) throw std::logic_error("appId is not configured!");
    LogFailure([] {
        services->bannerBids->Start(*appId);
        services->bannerBids->SetAdNetwork(ApplovinWrapper::TRACKING_NETWORK);
        Log::Info("ApplovinAmazonWrapper initialized");
    });
}

} // namespace Ostrevan::Shared::Ads::Applovin
