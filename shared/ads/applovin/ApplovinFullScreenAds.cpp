/*
 * Loads and shows interstitial and rewarded adverts through one base class, with a Words table for
 * what differs between them. LoadAd requests the first placement that is not ready. The service's
 * events come back through OnServiceEvent, and those that change loading or showing move to the
 * main thread, where they reach the loader and may end the show. A show keeps its callback in
 * callback_ from Show to FireCallback, and during that time LoadAd finds nothing to load. A
 * watchdog ends a show whose end is not told.
 */
#include "shared/ads/applovin/ApplovinFullScreenAds.h"

#include "runtime/base/Text.h"
#include "runtime/services/WorldServices.h"
#include "shared/ads/AdsManager.h"
#include "shared/ads/applovin/ApplovinWrapper.h"
#include "shared/log/Log.h"
#include "shared/utils/Now.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Ads::Applovin {

using Kind = AdEvent::Kind;
using Utils::ThreadUtil;
using Utils::UtcNow;

// What sets one kind of advert apart; the shared code branches on format and otherwise fills in
// these texts.
struct ApplovinAdBase::Words {
    AdFormat format;
    std::string adType, name, event, shownAs, watchdogReason, notFound;
    // A pointer to the AdsManager member, read through the instance at each WillLoadAd, so
    // flipping the switch takes effect at the next question.
    bool AdsManager::* disabled;
};

static const ApplovinAdBase::Words INTERSTITIAL = {.format = AdFormat::Interstitial,
                                                   .adType = "interstitial",
                                                   .name = "ApplovinInterstitial",
                                                   .event = "Interstitial",
                                                   .shownAs = "Interstitial",
                                                   .watchdogReason = "ShowInterstitial",
                                                   .notFound = "interstitial",
                                                   .disabled = &AdsManager::disableBannersAndInterstitials};
static const ApplovinAdBase::Words REWARDED = {.format = AdFormat::Rewarded,
                                               .adType = "rewarded",
                                               .name = "ApplovinRewarded",
                                               .event = "Rewarded",
                                               .shownAs = "RewardedAd",
                                               .watchdogReason = "ShowRewardedAd",
                                               .notFound = "Rewarded",
                                               .disabled = &AdsManager::disableRewardedAds};

ApplovinInterstitial::ApplovinInterstitial() : ApplovinAdBase(INTERSTITIAL, *adUnitsByPlacement) {}
ApplovinRewardedAd::ApplovinRewardedAd() : ApplovinAdBase(REWARDED, *adUnitsByPlacement) {}

ApplovinAdBase::ApplovinAdBase(const Words& words, const AdUnits& adUnits)
    : words_(words),
      adUnits_(adUnits) {
    services->adverts->Listen([this](const AdEvent& event) { OnServiceEvent(event); });
}
ApplovinAdBase::~ApplovinAdBase() = default;

void ApplovinAdBase::Initialize() {
    ApplovinWrapper::instance->Initialize([this] {
        // Exists once the wrapper calls back. Before that Show answers false, and events are
        // logged but not handled.
        adsLoader_ =
            std::make_unique<AdsLoader>(ApplovinWrapper::TRACKING_NETWORK, words_.adType, *this, 5.0f, true);
    });
}

// ---- Loading ----

bool ApplovinAdBase::IsUnitReady(const std::string& adUnit) const {
    bool isReady = false;
    // An empty unit or a failed query counts as not ready.
    if (!adUnit.empty()) LogFailure([&] { isReady = services->adverts->IsReady(words_.format, adUnit); });
    return isReady;
}
bool ApplovinAdBase::IsReady(const std::string& placement) const {
    return IsUnitReady(GetAdUnitId(placement));
}

// Goes by the table's order: with A ready, B without a unit and C not ready, it returns C. An
// empty name means there is nothing to load.
std::string ApplovinAdBase::FindPlacementToLoad() const {
    if (callback_) return {}; // nothing loads during a show
    for (const auto& [placement, adUnit] : adUnits_)
        if (!adUnit.empty() && !IsUnitReady(adUnit)) return placement;
    return {};
}

bool ApplovinAdBase::WillLoadAd() {
    return !((*AdsManager::instance).*words_.disabled) && !FindPlacementToLoad().empty();
}

std::string ApplovinAdBase::LoadAd() {
    const std::string placement = FindPlacementToLoad();
    if (placement.empty()) return {};
    ApplovinWrapper::instance->UpdateVolume();
    ApplovinWrapper::instance->UpdateUserConsent();
    services->adverts->Load(words_.format, GetAdUnitId(placement));
    return placement;
}

// ---- Showing ----

void ApplovinAdBase::Show(const std::string& placement, ShowCallback callback) {
    if (callback_)
        Log::Error(Format("{0}: callback still set. last call to Show was {1} seconds ago", words_.name,
                          UtcNow() - showAt_));
    showAt_ = UtcNow();
    callback_ = std::move(callback);
    // Cleared for this show, so that what the last one earned does not count for it.
    revenue_ = 0;
    rewardReceived_ = false;
    if (!adsLoader_) return FireCallback(false);
    try {
        Display(placement);
    } catch (...) {
        // The caller hears of it by the exception. No result will come, and nothing loads while one is
        // awaited.
        callback_ = {};
        ApplovinWrapper::instance->StopApplicationPauseWatchdog();
        adsLoader_->NotifyAdShowFailed(placement, CurrentFailure());
        throw;
    }
}

void ApplovinAdBase::Display(const std::string& placement) {
    const bool isInterstitial = words_.format == AdFormat::Interstitial;
    const std::string adUnit = GetAdUnitId(placement);
    if (adUnit.empty()) {
        Log::Info(words_.name + " No ad configured for " + placement);
        return FireCallback(false);
    }
    if (!IsUnitReady(adUnit)) {
        if (isInterstitial) Log::Info(words_.name + " No ad available for " + placement);
        return FireCallback(false);
    }
    ApplovinWrapper::instance->UpdateVolume();
    adsLoader_->NotifyAdShow(placement, showAt_);
    // Filled by the last Loaded event of this placement, as network and creative id.
    const auto info = loadedAdInfosByPlacement_.find(placement);
    if (info != loadedAdInfosByPlacement_.end())
        AdsManager::instance->NotifyAdShow(words_.shownAs, info->second);
    else if (isInterstitial)
        Log::Error("AppLovinInterstitial.Show - loadedAdInfosByPlacement missing item for placement:'" +
                   placement + "'");
    // Started before the service is asked to show, so it already runs if no event follows. When it
    // fires, the loader hears of a failed show, while a reward already received still gives the
    // caller true.
    ApplovinWrapper::instance->StartApplicationPauseWatchdog(5, words_.watchdogReason, [this, placement] {
        // The Hidden event may still arrive later; this lets HandleOnMainThread tell it from the
        // next show's.
        isEndOwed_ = true;
        adsLoader_->NotifyAdShowFailed(placement, "its end was not told");
        FireCallback(rewardReceived_);
    });
    services->adverts->Show(words_.format, adUnit);
}

void ApplovinAdBase::FireCallback(bool success) {
    // A show is answered once: when the watchdog has answered, a later Hidden event finds
    // callback_ empty and ends here.
    if (!callback_) return Log::Error("ApplovinAdBase callback already fired!");
    ApplovinWrapper::instance->StopApplicationPauseWatchdog();
    // The exchange empties callback_ before the caller hears the result, so the callback may
    // itself call Show, and loading is open again.
    ThreadUtil::RunOnMainThread(
        [callback = std::exchange(callback_, {}), success] { callback(success, {}); });
}

void ApplovinAdBase::TrackNotReady(const std::string& placement) {
    Log::Info(words_.name + " TODO: TrackNotReady " + placement);
}

// ---- What the service tells, on any thread ----

void ApplovinAdBase::OnServiceEvent(const AdEvent& event) {
    // Interstitials and rewarded adverts listen to the same service, so either sees the other's
    // events.
    if (event.format != words_.format) return;
    const std::string start = words_.name + " On" + words_.event;
    // Kinds that break go on to the main thread below; those that return are finished here.
    switch (event.kind) {
    case Kind::Loaded:
        Log::Info(start + "LoadedEvent " + event.adUnit);
        break;
    case Kind::LoadFailed:
        Log::Info(start + "LoadFailedEvent " + event.adUnit + " '" + event.error + "'");
        break;
    case Kind::Displayed:
        Log::Info(start + "DisplayedEvent " + event.adUnit);
        break;
    case Kind::DisplayFailed:
        Log::Info(start + "AdFailedToDisplayEvent: " + event.error);
        break;
    case Kind::Hidden:
        Log::Info(start + "HiddenEvent " + event.adUnit);
        break;
    case Kind::Clicked:
        return Log::Info(start + "ClickedEvent " + event.adUnit);
    case Kind::CreativeIdGenerated:
        return Log::Info(words_.name + " OnAdReviewCreativeIdGeneratedEvent " + event.adUnit);
    case Kind::RewardReceived:
        // Set right here rather than on the main thread, so it stands when a Hidden event that
        // follows is handled.
        rewardReceived_ = true;
        return Log::Info(start + "AdReceivedRewardEvent " + event.adUnit);
    case Kind::RevenuePaid:
        Log::Info(start + "AdRevenuePaidEvent " + event.adUnit);
        if (!event.info) Log::Warning(words_.name + " adInfo is null!");
        // Kept until Hidden, which passes it to the loader; missing info counts as 0.
        revenue_ = event.info ? event.info->revenue : 0;
        return;
    }
    // During an advert the main thread sleeps; what counts is when it was told.
    HandleEvent(event.adUnit, [this, event, now = ThreadUtil::frameTime()](const std::string& placement) {
        HandleOnMainThread(event, placement, now);
    });
}

void ApplovinAdBase::HandleEvent(const std::string& adUnitId,
                                 Callback<void(const std::string&)> placementCallback) {
    // The placement is looked up on the main thread too. An unknown unit gives an empty name,
    // which is still passed on.
    ThreadUtil::RunOnMainThread([this, adUnitId, placementCallback] {
        const std::string placement = GetPlacement(adUnitId);
        if (placement.empty()) Log::Warning("Cannot find placement for sender!");
        placementCallback(placement);
    });
}

void ApplovinAdBase::HandleOnMainThread(const AdEvent& event, const std::string& placement, DateTime now) {
    if (!adsLoader_) return;
    switch (event.kind) {
    case Kind::Loaded: {
        const AdInfo info = event.info.value_or(AdInfo());
        const std::string description = info.network + " id: " + info.creativeId;
        loadedAdInfosByPlacement_[placement] = description;
        Log::Info(words_.name + " On" + words_.event + "LoadedEvent ad info: " + description);
        return adsLoader_->NotifyAdLoaded(placement, now);
    }
    case Kind::LoadFailed:
        return adsLoader_->NotifyAdFailedToLoad(placement, now, event.error);
    case Kind::Displayed:
        // The next advert is on screen, so a Hidden event from here on is taken as its own and has
        // to count.
        isEndOwed_ = false;
        ApplovinWrapper::instance->NotifyAdvertDisplayed();
        return adsLoader_->NotifyAdOpening(placement, now);
    case Kind::DisplayFailed:
        DestroyAd(placement);
        adsLoader_->NotifyAdShowFailed(placement, event.error);
        return FireCallback(false);
    // After the watchdog ended show A, isEndOwed_ is true. If show B has already set callback_,
    // A's late Hidden is swallowed and B stays open; if no show is waiting, it goes on and A's
    // impression is counted after all.
    case Kind::Hidden:
        // Late, and not that of the advert that is about to be displayed.
        if (std::exchange(isEndOwed_, false) && callback_) return;
        // Without a placement the loader is not told, but a waiting caller still gets an answer.
        if (placement.empty()) {
            Log::Error(words_.name + " failed to find " + words_.notFound);
            return FireCallback(false);
        }
        DestroyAd(placement);
        adsLoader_->NotifyAdImpression(placement, now, revenue_);
        // An interstitial succeeds by being closed; a rewarded advert needs the reward as well.
        return FireCallback(words_.format == AdFormat::Interstitial || rewardReceived_);
    default:
        return;
    }
}

} // namespace Ostrevan::Shared::Ads::Applovin
