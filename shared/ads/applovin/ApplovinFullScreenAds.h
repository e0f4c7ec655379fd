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

    // Both are empty for what is not configured.
    std::string GetAdUnitId(const std::string& placement) const { return adUnits_.UnitOf(placement); }
    virtual std::string GetPlacement(const std::string& adUnitId) const {
        return adUnits_.PlacementOf(adUnitId);
    }
    // After a show. This service frees its adverts itself.
    virtual void DestroyAd(const std::string& /*placement*/) {}

    // Ends the running show.
    virtual void FireCallback(bool success);
    // Goes on on the main thread, with the ad unit's placement.
    void HandleEvent(const std::string& adUnitId,
                     Callback<void(const std::string& placement)> placementCallback);

private:
    bool IsUnitReady(const std::string& adUnit) const;
    std::string FindPlacementToLoad() const;
    void Display(const std::string& placement);
    void OnServiceEvent(const AdEvent& event);
    void HandleOnMainThread(const AdEvent& event, const std::string& placement, DateTime now);

    const Words& words_;
    const AdUnits& adUnits_;
    std::unique_ptr<AdsLoader> adsLoader_; // once the service is ready
    DateTime showAt_;                      // UTC
    ShowCallback callback_;                // of the running show
    bool isEndOwed_ = false;               // of a show that was given up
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
