/*
 * Decides when to load the next advert of one type and reports each stage of its life to tracking.
 * A chain of polls, begun by the constructor, asks the worker for an advert once loading is
 * allowed, the waiting time is over and the network probe succeeds. The Notify methods bring back
 * what became of it and set the waiting time for the next load.
 */
#include "shared/ads/AdsLoader.h"

#include "shared/ads/AdsManager.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/ApplicationUtil.h"
#include "shared/utils/Now.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Ads {

using Trackings::SharedTracking;

AdsLoader::AdsLoader(std::string trackingNetwork, std::string adType, IAdsLoaderWorker& worker,
                     float initialLoadDelay, bool canLoadInBackground)
    : trackingNetwork_(std::move(trackingNetwork)),
      adType_(std::move(adType)),
      worker_(worker),
      canLoadInBackground_(canLoadInBackground) {
    PollLater(initialLoadDelay);
}

void AdsLoader::PollLater(float seconds) { Utils::ThreadUtil::CallLater(seconds, {this, &AdsLoader::Poll}); }

bool AdsLoader::isLoadingAllowed() const { return !loading() && !AdsManager::instance->loadingBlocked(); }

// Every look asks for the next one, if need be through the probe's answer.
void AdsLoader::Poll() {
    // Stays false when the look ends early, and the next poll is then set below. Once the probe is
    // sent, its answer sets it instead, so the chain neither breaks nor doubles.
    bool asks = false;
    LogFailure([&] {
        if (!isLoadingAllowed() || Utils::UtcNow() <= loadNextAt_ || !worker_.WillLoadAd()) return;
        Utils::ApplicationUtil::CheckInternetConnection([this](bool connected) {
            // Asked again because another load or a block may have begun while the probe was under
            // way.
            if (connected && isLoadingAllowed()) LogFailure([&] { Load(); });
            PollLater(1);
        });
        asks = true;
    });
    if (!asks) PollLater(1);
}

void AdsLoader::Load() {
    // Set before the worker is asked, so that a worker which starts nothing is also left alone for
    // the interval.
    loadNextAt_ = Utils::UtcNow() + loadInterval_;
    const std::string placement = worker_.LoadAd();
    // An empty placement means that no load began, so it is neither counted nor tracked.
    if (placement.empty()) return;
    loadingStartedAtByPlacement_[placement] = Utils::RealtimeSinceStartup();
    ++startedCounts_;
    SharedTracking::instance->TrackAdRequest(trackingNetwork_, adType_, placement);
    Log::Info("AdsLoader loading " + trackingNetwork_ + " " + adType_ + " " + placement);
}

void AdsLoader::NotifyAdLoaded(const std::string& placement, DateTime utcNow) {
    // A success ends the back-off that failures have built up.
    loadInterval_ = MIN_LOAD_INTERVAL;
    loadNextAt_ = utcNow + loadInterval_;
    ++endedCounts_;
    // Takes the start time out, so each start yields one duration at most: begun at 12.5 and
    // loaded at 14, it gives 1.5. Without a start time the load still counts as ended but is not
    // tracked.
    const auto started = loadingStartedAtByPlacement_.extract(placement);
    if (!started) return Log::Warning("AdsLoader: Cannot compute load duration for placement " + placement);
    const double now = Utils::RealtimeSinceStartup();
    SharedTracking::instance->TrackAdLoaded(trackingNetwork_, adType_, placement, float(now),
                                            float(now - started.mapped()));
}

void AdsLoader::NotifyAdFailedToLoad(const std::string& placement, DateTime utcNow,
                                     const std::string& error) {
    Log::Info("AdsLoader failed loading " + trackingNetwork_ + " " + adType_ + " " + placement);
    // Three failures in a row after a success make the interval eight times MIN_LOAD_INTERVAL,
    // unless MAX_LOAD_INTERVAL is reached first.
    loadInterval_ = std::min(loadInterval_ * 2, MAX_LOAD_INTERVAL);
    loadNextAt_ = utcNow + loadInterval_;
    ++endedCounts_;
    SharedTracking::instance->TrackAdFailedToLoad(trackingNetwork_, adType_, placement, error);
}

void AdsLoader::NotifyAdShow(const std::string&, DateTime utcNow) { showAt_ = utcNow; }

void AdsLoader::NotifyAdOpening(const std::string& placement, DateTime utcNow) {
    // The delay runs from NotifyAdShow, so an opening must come after it and before the impression
    // or failure that clears showAt_.
    if (!showAt_) return Log::Error("Ad opening without show! " + placement);
    SharedTracking::instance->TrackAdOpenDelay(trackingNetwork_, adType_, placement,
                                               float(utcNow - *showAt_));
}

void AdsLoader::NotifyAdImpression(const std::string& placement, DateTime utcNow, double revenue) {
    // An impression also puts off the next load by the current interval.
    loadNextAt_ = utcNow + loadInterval_;
    showAt_.reset();
    SharedTracking::instance->TrackAdImpression(trackingNetwork_, adType_, placement, revenue);
}

void AdsLoader::NotifyAdShowFailed(const std::string& placement, const std::string& error) {
    // Otherwise a later opening would be measured from this failed show.
    showAt_.reset();
    SharedTracking::instance->TrackAdFailedToShow(trackingNetwork_, adType_, placement, error);
}

} // namespace Ostrevan::Shared::Ads
