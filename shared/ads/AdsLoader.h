// Decides when a full-screen format loads its next advert, and tells analytics how each one fares. Looks once
// a second; after a failure it waits twice as long.
#pragma once

#include "runtime/base/DateTime.h"

#include <map>
#include <optional>
#include <string>

namespace Ostrevan::Shared::Ads {

class IAdsLoaderWorker {
public:
    virtual ~IAdsLoaderWorker() = default;
    // Whether there is something to load and nothing in its way.
    virtual bool WillLoadAd() = 0;
    // Gives the placement whose advert is now loading; empty for none.
    virtual std::string LoadAd() = 0;
};

// Main thread only.
class AdsLoader {
public:
    static constexpr float MIN_LOAD_INTERVAL = 5, MAX_LOAD_INTERVAL = 300;

    // Without `canLoadInBackground` a running load keeps all other formats from loading.
    AdsLoader(std::string trackingNetwork, std::string adType, IAdsLoaderWorker& worker,
              float initialLoadDelay, bool canLoadInBackground);

    bool loading() const { return endedCounts_ < startedCounts_; }
    bool blocksLoading() const { return !canLoadInBackground_ && loading(); }

    // What becomes of the worker's adverts.
    void NotifyAdLoaded(const std::string& placement, DateTime utcNow);
    void NotifyAdFailedToLoad(const std::string& placement, DateTime utcNow, const std::string& error);
    void NotifyAdShow(const std::string& placement, DateTime utcNow);
    void NotifyAdOpening(const std::string& placement, DateTime utcNow);
    void NotifyAdImpression(const std::string& placement, DateTime utcNow, double revenue);
    void NotifyAdShowFailed(const std::string& placement, const std::string& error);

private:
    bool isLoadingAllowed() const;
    void Poll();
    void PollLater(float seconds);
    void Load();

    const std::string trackingNetwork_, adType_;
    IAdsLoaderWorker& worker_;
    const bool canLoadInBackground_;

    DateTime loadNextAt_; // UTC
    float loadInterval_ = MIN_LOAD_INTERVAL;
    std::optional<DateTime> showAt_;
    int startedCounts_ = 0, endedCounts_ = 0;
    std::map<std::string, double> loadingStartedAtByPlacement_;
};

} // namespace Ostrevan::Shared::Ads
