// The one place where the app's parts announce what analytics wants to know. Nobody asks who listens:
// trackers subscribe at start-up, and an event without subscribers does no harm.
#pragma once

#include "runtime/object/Routine.h"
#include "runtime/object/World.h"
#include "shared/trackings/Tracking.h"

namespace Ostrevan::Shared::Trackings {

using Text = const std::string&;

// Each event has two halves: a public Multicast, to which trackers add themselves, and a Track
// method that fires it. A new event needs both. The order of the arguments must agree between
// them, since several neighbours share a type and the compiler would not notice a swap.
class SharedTracking : public TrackingBase {
public:
    // A new world begins with a fresh hub, which is why the tests can call Initialize again in
    // each TestWorld.
    static inline PerWorld<SharedTracking> instance;

    // Makes and starts the trackers, in this order. Once a run; later calls do nothing.
    //   SharedTracking::Initialize({MakeTracking<BrisolasTracking>, MakeTracking<SessionTracking>});
    static void Initialize(std::vector<TrackingType> trackingTypes);
    // Turns true at the start of Initialize, before the trackers are made. A routine on the same
    // thread cannot look in between, so it sees true only after Initialize has returned.
    static bool initialized() { return instance->initialized_; }
    // Ends when the trackers run, or after some seconds of real time.
    static Routine WaitForInitializedCo(float timeout);

    Multicast<bool> OnStartConsent;
    Multicast<> OnStartSession;
    Multicast<bool> OnTargetedAdsOnInstall;
    Multicast<Text> OnNotificationClick;
    // The three texts are network, ad type and placement, and the other ad events keep that order
    // as far as they have them.
    Multicast<Text, Text, Text> OnAdRequest, OnAdNotReady;
    Multicast<Text, Text, Text, float> OnAdOpenDelay;
    // First the time since start-up, then how long the loading took.
    Multicast<Text, Text, Text, float, float> OnAdLoaded;
    Multicast<Text, Text, Text, double> OnAdImpression;
    // No ad type here: the second text is the placement, followed by the number of impressions and
    // the revenue.
    Multicast<Text, Text, int, double> OnBannerAdImpressions;
    // The fourth text is the error.
    Multicast<Text, Text, Text, Text> OnAdFailedToLoad, OnAdFailedToShow;
    Multicast<Text> OnAdShowingRewardedAdInterstitialFallback;
    Multicast<bool> OnApplicationPause;
    Multicast<Text, int> OnFirebaseInstallState;
    Multicast<int> OnRating;
    Multicast<float> OnRemoteConfigDelay;
    Multicast<> OnShare;
    Multicast<Text, Text, int> OnToastShow;

    void TrackStartConsent(bool attAuthorized) { Track(OnStartConsent, attAuthorized); }
    void TrackStartSession() { Track(OnStartSession); }
    void TrackTargetedAdsOnInstall(bool targetedAds) { Track(OnTargetedAdsOnInstall, targetedAds); }
    void TrackNotificationClick(Text key) { Track(OnNotificationClick, key); }
    void TrackAdRequest(Text network, Text adType, Text placement) {
        Track(OnAdRequest, network, adType, placement);
    }
    void TrackAdNotReady(Text network, Text adType, Text placement) {
        Track(OnAdNotReady, network, adType, placement);
    }
    // `delay` in seconds from the request to show it.
    void TrackAdOpenDelay(Text network, Text adType, Text placement, float delay) {
        Track(OnAdOpenDelay, network, adType, placement, delay);
    }
    void TrackAdLoaded(Text network, Text adType, Text placement, float timeSinceStartup,
                       float loadDuration) {
        Track(OnAdLoaded, network, adType, placement, timeSinceStartup, loadDuration);
    }
    void TrackAdImpression(Text network, Text adType, Text placement, double revenue) {
        Track(OnAdImpression, network, adType, placement, revenue);
    }
    void TrackBannerAdImpressions(Text network, Text placement, int impressions, double revenue) {
        Track(OnBannerAdImpressions, network, placement, impressions, revenue);
    }
    void TrackAdFailedToLoad(Text network, Text adType, Text placement, Text error) {
        Track(OnAdFailedToLoad, network, adType, placement, error);
    }
    void TrackAdFailedToShow(Text network, Text adType, Text placement, Text error) {
        Track(OnAdFailedToShow, network, adType, placement, error);
    }
    void TrackAdShowingRewardedAdInterstitialFallback(Text placement) {
        Track(OnAdShowingRewardedAdInterstitialFallback, placement);
    }
    void TrackApplicationPause(bool pause) { Track(OnApplicationPause, pause); }
    void TrackFirebaseInstallState(Text state, int initializeCount) {
        Track(OnFirebaseInstallState, state, initializeCount);
    }
    void TrackRating(int stars) { Track(OnRating, stars); }
    void TrackRemoteConfigDelay(float delay) { Track(OnRemoteConfigDelay, delay); }
    void TrackShare() { Track(OnShare); }
    void TrackToastShow(Text gameId, Text toastKey, int totalShows) {
        Track(OnToastShow, gameId, toastKey, totalShows);
    }

private:
    // Atomic, so that of two threads calling Initialize at once only one gets past the exchange.
    std::atomic<bool> initialized_ = false;
    // Members are destroyed in reverse order, so this list goes first and the Multicasts above
    // still exist while the trackers' destructors run.
    std::vector<std::unique_ptr<ITracking>> trackings_; // last: trackers unsubscribe when they go
};

} // namespace Ostrevan::Shared::Trackings
