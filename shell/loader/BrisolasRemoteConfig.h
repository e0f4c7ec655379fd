// This app's remote values: those that all apps share, with the ad units of its release.
#pragma once

#include "shared/Deployment.h"
#include "shared/models/RemoteConfigBase.h"

namespace Ostrevan::Brisolas::Loader {

class BrisolasRemoteConfig : public Shared::Models::RemoteConfigBase {
public:
    static constexpr Shared::Models::FromContainer<BrisolasRemoteConfig> instance = {};

    BrisolasRemoteConfig() { Load(); }

    std::string storageName() const override { return "BrisolasRemoteConfig"; }
    std::string defaultApplovinAmazonBannerId() const override {
        return Shared::Deployment::instance->bannerBidSlot;
    }
    std::string defaultApplovinBannerId() const override { return Shared::Deployment::instance->bannerUnit; }
    std::string defaultApplovinInterstitialId() const override {
        return Shared::Deployment::instance->interstitialUnit;
    }
};

} // namespace Ostrevan::Brisolas::Loader
