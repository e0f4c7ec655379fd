// The values that can be changed without a new build. Each has a default in code, a copy of what the last
// fetch left, and what this run fetches.
#pragma once

#include "runtime/base/EnumNames.h"
#include "shared/StateMachine.h"
#include "shared/models/Container.h"
#include "shared/models/ModelBase.h"

#include <functional>

class Routine;

namespace Ostrevan::Shared::Models {

enum class RemoteConfigState {
    Blank,
    WaitForFirebase,
    SetDefaults,
    EnsureInit,
    Fetch,
    FetchRetry,
    CheckFetchResult,
    Activate,
    RetrieveValues,
    Initialized,
    Failed
};
ENUM_NAMES(RemoteConfigState, Blank, WaitForFirebase, SetDefaults, EnsureInit, Fetch, FetchRetry,
           CheckFetchResult, Activate, RetrieveValues, Initialized, Failed)

// A subclass has to Load in its constructor.
class RemoteConfigBase : public ModelBase {
public:
    using State = RemoteConfigState;

    int adsBannersInterval = 0;
    int adsInterstitialsInterval = 0;
    int adsMinFreeRam = 0; // MB
    int anrWatcherDelayBetweenRestarts = 0;
    int anrWatcherTimeout = 0;
    std::string applovinAmazonBannerId;
    std::string applovinBannerId;
    std::string applovinInterstitialId;
    std::string applovinRewardedAdId;
    std::string expiredVersions;
    std::string pingUrl;
    std::string testGroup;
    int trackingsLogstashSampling = 1; // one install in so many tells who it is; 0 for none

    // Starts fetching. Once a run, after the platform services; tries until it succeeds.
    void Initialize();
    bool initialized() const { return stateMachine_.IsIn(State::Initialized); }
    bool retryingInitialize() const { return stateMachine_.IsIn(State::FetchRetry); }
    State state() const { return stateMachine_.state(); }
    Routine WaitForInitializedCo(float timeout);
    // Reports how long the values took, if they come within a minute.
    Routine TrackInitializationDelay();

    // Whether `expiredVersions` names this version: "<1.2.0, =1.3.5, 1.4.0". One that can't be read is not
    // expired.
    bool isAppVersionExpired() const;
    // For analytics; sent once as long as the value stays the same.
    void SetUserProperty(const std::string& key, const std::string& value);

    void Save() override;
    void Load() override;
    virtual std::string defaultApplovinAmazonBannerId() const { return {}; }
    virtual std::string defaultApplovinBannerId() const { return {}; }
    virtual std::string defaultApplovinInterstitialId() const { return {}; }
    virtual std::string defaultApplovinRewardedAdId() const { return {}; }

protected:
    // Takes over what the server defines; all else keeps its value.
    virtual void RetrieveValues();
    void GetConfigValue(const std::string& key,
                        const std::function<void(const std::string&)>& successCallback);

private:
    struct Value;
    static const std::vector<Value>& Values();

    void HandlePlatformReady(bool success);
    void Fetch();
    void CheckFetchResult();
    void RetryLater(double seconds);
    void Finish();

    StateMachine<State> stateMachine_{"RemoteConfigBase", State::Blank};
    DateTime initializeStartedAt_;
    float initializationDelay_ = 0;
    std::map<std::string, std::string> setUserProperties_;
};

} // namespace Ostrevan::Shared::Models
