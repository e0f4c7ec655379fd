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

    // A full-screen advert should send the app to the background; this logs an error if it does not in time.
    void StartApplicationPauseWatchdog(float duration, const std::string& reason);
    void StopApplicationPauseWatchdog();

private:
    void Start(bool connected);
    void StartService();
    void RetryLater();
    void HandleStarted(bool success);
    void HandleApplicationPause(bool paused);
    Routine WatchForPause(float duration, std::string reason);

    StateMachine<State> stateMachine_{"ApplovinWrapper", State::Blank};
    std::optional<bool> targetedAds_; // as the service was told
    bool waitingForApplicationPause_ = false;
    RoutineHandle watchdog_;
    bool loggedNoInternetAlready_ = false;
};

} // namespace Ostrevan::Shared::Ads::Applovin
