// Starts the ad mediation once, and keeps it in step with the app's volume and the user's consent.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/base/Multicast.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"
#include "shared/StateMachine.h"

namespace Ostrevan::Shared::Ads::Applovin {

enum class ApplovinWrapperState {
    Blank,
    WaitForFirebase,
    WaitForOnline,
    WaitForOnlineRetry,
    WaitForApplovin,
    Ready
};
ENUM_NAMES(ApplovinWrapperState, Blank, WaitForFirebase, WaitForOnline, WaitForOnlineRetry, WaitForApplovin,
           Ready)

class ApplovinWrapper {
public:
    using State = ApplovinWrapperState;

    static inline PerWorld<ApplovinWrapper> instance;
    static constexpr const char* TRACKING_NETWORK = "applovin";

    // The callback is called once the service is ready; if it never is, never.
    void Initialize(Callback<void()> callback);
    bool ready() const { return stateMachine_.IsIn(State::Ready); }
    bool retryingInitialize() const { return stateMachine_.IsIn(State::WaitForOnlineRetry); }
    Multicast<> OnReady;

    void UpdateVolume();
    void UpdateUserConsent();

    // For a full-screen advert, whose end may never be told. It should send the app to the background within
    // `duration`, and be over as long after the app is back at the latest; else this logs an error and calls
    // `onLost`. An advert that is displayed without a pause has longer. Whoever hears of the end stops it.
    // Without `onLost` only the pause is watched.
    void StartApplicationPauseWatchdog(float duration, const std::string& reason,
                                       Callback<void()> onLost = {});
    void NotifyAdvertDisplayed() { isAdvertDisplayed_ = true; }
    void StopApplicationPauseWatchdog();

private:
    void Start(bool connected);
    void StartService();
    void RetryLater();
    void HandleStarted(bool success);
    void HandleApplicationPause(bool paused);
    Routine Watch(std::string whatIsLate);

    StateMachine<State> stateMachine_{"ApplovinWrapper", State::Blank};
    std::optional<bool> targetedAds_; // as the service was told
    bool waitingForApplicationPause_ = false;
    bool isAdvertDisplayed_ = false;
    RoutineHandle watchdog_;
    float watchdogDuration_ = 0;
    std::string watchdogReason_;
    Callback<void()> onLost_;
    bool loggedNoInternetAlready_ = false;
};

} // namespace Ostrevan::Shared::Ads::Applovin
