// The mediation's interstitials and rewarded ads. Both go the same way: a loader decides when to load, the
// service tells what happens, and each show has one result.
#pragma once

#include "runtime/object/World.h"
#include "shared/ads/AdObjects.h"
#include "shared/ads/AdsLoader.h"
#include "shared/ads/applovin/AdUnits.h"

#include <atomic>

struct AdEvent;

namespace Ostrevan::Shared::Ads::Applovin {

class ApplovinAdBase : public IFullScreenAd, public IAdsLoaderWorker {
public:
    // What tells the formats apart.
    struct Words;

    ApplovinAdBase(const Words& words, const AdUnits& adUnits);
    ~ApplovinAdBase() override;

    bool blocksLoading() const override { return adsLoader_ && adsLoader_->blocksLoading(); }
    bool showing() const override { return false; }
    void Initialize() override;
    void Show(const std::string& placement, ShowCallback callback) override;
    bool IsReady(const std::string& placement) const override;
    void TrackNotReady(const std::string& placement) override;

    bool WillLoadAd() override;
    std::string LoadAd() override;

private:
    bool IsUnitReady(const std::string& adUnit) const;
    std::string FindPlacementToLoad() const;
    void FireCallback(bool success);
    void HandleEvent(const AdEvent& event);
    void HandleOnMainThread(const AdEvent& event, DateTime now);

    const Words& words_;
    const AdUnits& adUnits_;
    std::unique_ptr<AdsLoader> adsLoader_; // once the service is ready
    DateTime showAt_;                      // UTC
    ShowCallback callback_;                // of the running show
    std::map<std::string, std::string> loadedAdInfosByPlacement_;
    std::atomic<double> revenue_ = 0; // these two are told on any thread
    std::atomic<bool> rewardReceived_ = false;
};

class ApplovinInterstitial : public ApplovinAdBase {
public:
    static inline PerWorld<AdUnits> adUnitsByPlacement;
    ApplovinInterstitial();
};

class ApplovinRewardedAd : public ApplovinAdBase {
public:
    static inline PerWorld<AdUnits> adUnitsByPlacement;
    ApplovinRewardedAd();
};

} // namespace Ostrevan::Shared::Ads::Applovin
