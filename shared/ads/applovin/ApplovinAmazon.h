// A partner that may bid for a banner's place before the mediation fills it.
#pragma once

#include "runtime/base/Callback.h"
#include "runtime/object/World.h"
#include "shared/ads/applovin/AdUnits.h"

namespace Ostrevan::Shared::Ads::Applovin {

struct ApplovinAmazonBanner {
    // The partner's slots; a placement without one goes without bids.
    static inline PerWorld<AdUnits> slotIdsByPlacement;

    // Asks for a bid, hands it or its failure to the mediation's banner, then calls back.
    static void Load(const std::string& placement, const std::string& adUnitId, Callback<void()> callback);
};

class ApplovinAmazonWrapper {
public:
    static inline PerWorld<ApplovinAmazonWrapper> instance;
    // The app's key with the partner: 36 characters, as a UUID.
    static inline PerWorld<std::string> appId;

    // Once; throws the second time, and without a key.
    void Initialize();

private:
    bool initialized_ = false;
};

} // namespace Ostrevan::Shared::Ads::Applovin
