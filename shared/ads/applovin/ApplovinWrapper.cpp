/*
 * Brings the mediation service up through a chain of states, then feeds it volume and consent and
 * passes its revenue events on to analytics. Initialize waits for the Firebase wrapper, Start
 * branches on the network, and an offline start goes round through RetryLater until a connection
 * is seen. Each step first makes its state transition and gives up if that fails, so a late or
 * repeated callback cannot run a step twice. Apart from that, a single watchdog routine follows
 * the running full-screen advert, driven by the app's pause events and by the calls that start and
 * stop it.
 */
#include "shared/ads/applovin/ApplovinWrapper.h"

#include "runtime/base/Text.h"
#include "runtime/services/WorldServices.h"
#include "shared/ads/AdsManager.h"
#include "shared/ads/UMPManager.h"
#include "shared/ads/applovin/ApplovinAmazon.h"
#include "shared/ads/applovin/ApplovinBanner.h"
#include "shared/ads/applovin/ApplovinFullScreenAds.h"
#include "shared/models/FirebaseWrapper.h"
#include "shared/models/User.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/ApplicationUtil.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Ads::Applovin {

using Utils::ThreadUtil;

namespace {
// The separator goes by the address of the text, not its value, so {"a", "a"} still gives "a, a".
// An empty list gives an empty text.
std::string Joined(const std::vector<std::string>& texts) {
    std::string all;
    for (const std::string& text : texts) all += (&text == &texts.front() ? "" : ", ") + text;
    return all;
}

// Some networks' adapters crash on some versions of the system.
void InitMediationAdaptersBlacklist() {
    // At most one adapter is named: level 22 takes the first, 29 the second, and 23 to 28 or 30
    // set nothing.
    const int level = Utils::ApplicationUtil::GetAndroidSDKVersion();
    const char* adapter = level < 23    ? "com.applovin.mediation.adapters.MolocoMediationAdapter"
                          : level == 29 ? "com.applovin.mediation.adapters.GoogleAdManagerMediationAdapter"
                                        : nullptr;
    if (!adapter) return Log::Info("ApplovinWrapper: No blacklisted mediation adapters");
    services->adverts->SetExtra("x4R1e", adapter);
    Log::Info(std::string("ApplovinWrapper: Blacklisted mediation adapters: ") + adapter);
}

// Hears every event the service tells, so it picks out the paid ones. An event without info has no
// amount to report.
void SendRevenue(const AdEvent& event) {
    if (event.kind != AdEvent::Kind::RevenuePaid || !event.info) return;
    services->analytics->Send("ad_impression", {{"ad_platform", "AppLovin"},
                                                {"ad_source", event.info->network},
                                                {"ad_unit_name", event.adUnit},
                                                {"ad_format", event.info->format},
                                                {"value", event.info->revenue},
                                                {"currency", "USD"}});
}
} // namespace

// ---- Start-up ----

void ApplovinWrapper::Initialize(Callback<void()> callback) {
    LogFailure([&] {
        if (ready()) return callback();
        OnReady += callback;
        // Later callers only queue in OnReady. IsIn is asked first because a refused Transition
        // logs a warning, and a second caller is nothing to warn about.
        if (!stateMachine_.IsIn(State::Blank) ||
            !stateMachine_.Transition(State::Blank, State::WaitForFirebase))
            return;
        // Reached only by the call that left Blank, so the handler is added once.
        Trackings::SharedTracking::instance->OnApplicationPause +=
            {this, &ApplovinWrapper::HandleApplicationPause};
        // The bool is ignored: the start goes on whatever Firebase answers.
        Models::FirebaseWrapper::instance->Initialize([this](bool) {
            // The device's word is at hand; to try the network would hold up every start.
            if (stateMachine_.Transition(State::WaitForFirebase, State::WaitForOnline))
                Start(Utils::ApplicationUtil::HasNetwork());
        });
    });
}

// Expects WaitForOnline, which both branches leave.
void ApplovinWrapper::Start(bool connected) {
    LogFailure([&] { connected ? StartService() : RetryLater(); });
}

void ApplovinWrapper::StartService() {
    if (!stateMachine_.Transition(State::WaitForOnline, State::WaitForApplovin)) return;
    ApplovinAmazonWrapper::instance->Initialize();
    InitMediationAdaptersBlacklist();
    // Guarded on its own, so that a failure here does not keep the mediation from starting.
    LogFailure([] {
        services->adverts->SetDataProcessingOptions({});
        Log::Info("ApplovinWrapper: Set data processing options of the social network to none");
    });
    std::vector<std::string> adUnits;
    for (const AdUnits* units :
         {&*ApplovinBanner::adUnitsByPlacement, &*ApplovinInterstitial::adUnitsByPlacement,
          &*ApplovinRewardedAd::adUnitsByPlacement})
        for (const auto& [placement, unit] : *units) adUnits.push_back(unit);
    Log::Info("ApplovinWrapper: Starting the mediation for [" + Joined(adUnits) + "]");
    // The answer may come after the outer LogFailure has returned, so the callback brings its own.
    services->adverts->Start(adUnits, [this](bool success) { LogFailure([&] { HandleStarted(success); }); });
}

void ApplovinWrapper::RetryLater() {
    if (!stateMachine_.Transition(State::WaitForOnline, State::WaitForOnlineRetry)) return;
    if (!std::exchange(loggedNoInternetAlready_, true))
        Log::Info("ApplovinWrapper - will skip initializing now as offline, and then re-check offline status "
                  "every 10 "
                  "seconds....");
    // Each round ends in Start, which comes back here while offline. The state must return to
    // WaitForOnline first, since both of Start's branches expect it.
    ThreadUtil::CallLater(10, [this] {
        Utils::ApplicationUtil::CheckInternetConnection([this](bool connected) {
            if (stateMachine_.Transition(State::WaitForOnlineRetry, State::WaitForOnline)) Start(connected);
        });
    });
}

// On whatever thread the service answers.
void ApplovinWrapper::HandleStarted(bool success) {
    // The state stays at WaitForApplovin, so ready() remains false and the queued callbacks are
    // not called.
    if (!success) return Log::Error("ApplovinWrapper failed to initialize");
    ThreadUtil::RunOnMainThread([this] {
        // Ready is set before OnReady fires, so its callbacks see ready() as true. Volume and
        // consent are passed on before that too, so they are in place when the first callback
        // runs.
        if (!stateMachine_.Transition(State::WaitForApplovin, State::Ready)) return;
        UpdateVolume();
        UpdateUserConsent();
        services->adverts->SetExtra("lock_current_orientation", "true");
        services->adverts->SetExtra("enable_autorotate_crash_fix", "true");
        services->adverts->Listen(SendRevenue);
        Utils::DelegateUtil::InvokeOnce(OnReady);
    });
}

// ---- Volume and consent ----

void ApplovinWrapper::UpdateVolume() {
    LogFailure([] {
        // A volume of 0.05 counts as muted, 0.1 does not.
        const bool muted = AdsManager::instance->volume < 0.1f;
        if (muted == services->adverts->Muted()) return;
        services->adverts->SetMuted(muted);
        Log::Info(Format("ApplovinWrapper.UpdateVolume - set sound muted to {0}", muted));
    });
}

void ApplovinWrapper::UpdateUserConsent() {
    LogFailure([this] {
        // targetedAds_ is empty until the service was told once, and an empty optional equals
        // neither true nor false, so even a first "no" is sent.
        const bool consent = Models::User::instance->targetedAds();
        // Where the consent platform has its say, the service asks it and not us.
        if (AdMob::UMPManager::instance->privacyOptionsConfigureable() || targetedAds_ == consent) return;
        services->adverts->SetUserConsent(consent);
        // Kept only after the call went through; if it throws, the next update tries again.
        targetedAds_ = consent;
        Log::Info(Format("Applovin user consent: {0}", consent));
    });
}

// ---- Watchdog ----

static constexpr float LONGEST_ADVERT = 60;

void ApplovinWrapper::StartApplicationPauseWatchdog(float duration, const std::string& reason,
                                                    Callback<void()> onLost) {
    if (waitingForApplicationPause_)
        Log::Error("ApplovinWrapper Already waiting for application pause when trying to wait for " + reason);
    // Drops the former advert's onLost without calling it. It has to come before the fields are
    // filled, as it clears some of them.
    StopApplicationPauseWatchdog();
    waitingForApplicationPause_ = true;
    isAdvertDisplayed_ = false;
    watchdogDuration_ = duration;
    watchdogReason_ = reason;
    onLost_ = std::move(onLost);
    watchdog_ = ThreadUtil::StartRoutine(Watch("application pause"));
}

// The text is taken by value because the routine outlives the call: a reference to the caller's
// temporary would dangle after the first wait.
Routine ApplovinWrapper::Watch(std::string whatIsLate) {
    co_await RealSeconds(watchdogDuration_);
    // With a duration of 10 and an advert known to be displayed, the missing pause is logged after
    // 10 seconds but onLost is kept, and a later return to the app gets 60 seconds. In the other
    // cases onLost is emptied before it runs, so a watchdog started from inside it keeps its own
    // callback.
    Log::Error(Format("ApplovinWrapper {0} for {1} did not happen after {2:0.0}s", whatIsLate,
                      watchdogReason_, watchdogDuration_));
    // It lies over the app's own screen then, and is still there when people leave and come back.
    if (std::exchange(waitingForApplicationPause_, false) && isAdvertDisplayed_)
        watchdogDuration_ = LONGEST_ADVERT;
    else
        std::exchange(onLost_, {})();
}

void ApplovinWrapper::StopApplicationPauseWatchdog() {
    waitingForApplicationPause_ = false;
    onLost_ = {};
    ThreadUtil::StopRoutine(watchdog_);
}

// An advert lasts as long as it likes while the app is in the background.
void ApplovinWrapper::HandleApplicationPause(bool paused) {
    // Coming back matters only while an onLost is held; after a stop it starts nothing.
    if (!paused && !onLost_) return;
    waitingForApplicationPause_ = false;
    ThreadUtil::StopRoutine(watchdog_);
    // The full duration counts anew from each return: with 10 seconds, a pause after 3 and a
    // return after 40 allow the advert until 50.
    if (!paused) watchdog_ = ThreadUtil::StartRoutine(Watch("end of the advert"));
}

} // namespace Ostrevan::Shared::Ads::Applovin
