/*
 * Holds the remotely changeable values and brings them up to date once a run. One table ties each
 * key to a field and a default, and loading, saving and retrieving all walk it. Initialize starts
 * a chain of callbacks through Firebase, defaults, fetch and activation, in which each step goes
 * on only if the state machine is still in the state it expects, so a late or repeated answer is
 * dropped. Fetch results are handled on the main thread, where Finish takes over the values and
 * stores them for the next start.
 */
#include "shared/models/RemoteConfigBase.h"

#include "runtime/base/Culture.h"
#include "runtime/base/Text.h"
#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "shared/models/FirebaseWrapper.h"
#include "shared/models/User.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/ApplicationUtil.h"
#include "shared/utils/Now.h"
#include "shared/utils/ThreadUtil.h"

#include <nlohmann/json.hpp>

namespace Ostrevan::Shared::Models {

using Utils::ThreadUtil;

// ---- The values ----

struct RemoteConfigBase::Value {
    const char* key; // in the store and on the server
    // The alternative held also decides whether the value is stored and parsed as a number or as a
    // text.
    std::variant<int RemoteConfigBase::*, std::string RemoteConfigBase::*> field;
    int otherwise = 0;
    // Called on the object, so a subclass's override supplies the default. Null stands for an
    // empty text.
    std::string (RemoteConfigBase::*otherwiseText)() const = nullptr;
};

const std::vector<RemoteConfigBase::Value>& RemoteConfigBase::Values() {
    using R = RemoteConfigBase;
    // A row here is enough to have a field loaded, saved and fetched. The default given here wins
    // over the one in the header: with nothing stored, adsMinFreeRam loads as 128, not 0.
    static const std::vector<Value> values = {
        {"adsBannersInterval", &R::adsBannersInterval},
        {"adsInterstitialsInterval", &R::adsInterstitialsInterval},
        {"adsMinFreeRam", &R::adsMinFreeRam, 128},
        {"anrWatcherDelayBetweenRestarts", &R::anrWatcherDelayBetweenRestarts},
        {"anrWatcherTimeout", &R::anrWatcherTimeout},
        {"applovinAmazonBannerId", &R::applovinAmazonBannerId, 0, &R::defaultApplovinAmazonBannerId},
        {"applovinBannerId", &R::applovinBannerId, 0, &R::defaultApplovinBannerId},
        {"applovinInterstitialId", &R::applovinInterstitialId, 0, &R::defaultApplovinInterstitialId},
        {"applovinRewardedAdId", &R::applovinRewardedAdId, 0, &R::defaultApplovinRewardedAdId},
        {"expiredVersions", &R::expiredVersions},
        {"pingUrl", &R::pingUrl},
        {"testGroup", &R::testGroup},
        {"trackingsLogstashSampling", &R::trackingsLogstashSampling, 1},
    };
    return values;
}

// Uses the virtual defaults. During this class's own constructor those would still be the empty
// ones of the base, which is why the subclass has to make the call.
void RemoteConfigBase::Load() {
    for (const Value& value : Values())
        if (const auto* number = std::get_if<int RemoteConfigBase::*>(&value.field))
            this->** number = GetPrefInt(value.key, value.otherwise);
        else
            this->*std::get<1>(value.field) = GetPrefString(
                value.key, value.otherwiseText ? (this->*value.otherwiseText)() : std::string());
}

void RemoteConfigBase::Save() {
    for (const Value& value : Values())
        if (const auto* number = std::get_if<int RemoteConfigBase::*>(&value.field))
            SetPrefInt(value.key, this->**number);
        else
            SetPrefString(value.key, this->*std::get<1>(value.field));
    ModelBase::Save();
}

// Calls back before it returns, and only for a value that came from the server. The callback runs
// inside LogFailure, so one that throws costs its own key and the next key still gets its turn.
void RemoteConfigBase::GetConfigValue(const std::string& key,
                                      const std::function<void(const std::string&)>& successCallback) {
    LogFailure([&] {
        const RemoteValues::Value value = services->remoteValues->Get(key);
        if (value.source == RemoteValues::Source::Server) successCallback(value.text);
    });
}

static int ReadNumber(const std::string& key, const std::string& text) {
    const auto number = Culture::ReadInteger(text);
    if (!number) throw std::invalid_argument(Format("Remote value {0} is no number: {1}", key, text));
    return static_cast<int>(*number); // the low half of one too large
}

// By app version, "*" for all others: {"2.4.0": 10, "*": 1}
static int ReadSampling(const std::string& json) {
    const auto parsed = nlohmann::json::parse(json);
    const auto& samplings = parsed.get_ref<const nlohmann::json::object_t&>(); // a copy would nest as deep
    // An exact match of the version goes first. With the example above, 2.4.0 gets 10 and 2.5.0
    // gets 1; without a "*", 2.5.0 would get 1 as well.
    auto found = samplings.find(services->device->AppVersion());
    if (found == samplings.end()) found = samplings.find("*");
    return found == samplings.end() ? 1 : static_cast<int>(found->second.get<std::int64_t>());
}

// What cannot be read leaves the value as it was.
void RemoteConfigBase::RetrieveValues() {
    for (const Value& value : Values()) {
        const std::string key = value.key;
        // The server has this one under a plural key, as JSON by app version. The field and the
        // store hold just the number picked for this version.
        const bool isSampling = key == "trackingsLogstashSampling";
        GetConfigValue(isSampling ? "trackingsLogstashSamplings" : key, [&](const std::string& text) {
            // Both readers throw before anything is assigned, which is what keeps the old value.
            if (const auto* number = std::get_if<int RemoteConfigBase::*>(&value.field))
                this->** number = isSampling ? ReadSampling(text) : ReadNumber(key, text);
            else
                this->*std::get<1>(value.field) = text;
            if (key == "testGroup") SetUserProperty("test_group", text);
        });
    }
}

// ---- Start-up ----

void RemoteConfigBase::Initialize() {
    // Nothing leads back to Blank, so a second call is refused even after a failure.
    if (!stateMachine_.Transition(State::Blank, State::WaitForFirebase))
        return Log::Error("Initialize already started!");
    initializeStartedAt_ = Utils::UtcNow();
    FirebaseWrapper::instance->Initialize({this, &RemoteConfigBase::HandlePlatformReady});
}

void RemoteConfigBase::HandlePlatformReady(bool success) {
    if (!success) {
        stateMachine_.Transition(State::WaitForFirebase, State::Failed);
        return Log::Error("Cannot initialize RemoteConfig - Firebase not available!");
    }
    if (!stateMachine_.Transition(State::WaitForFirebase, State::SetDefaults)) return;
    // Analytics is a side matter here: a failure in it is logged and the fetch still goes ahead.
    LogFailure([&] {
        services->analytics->SetCollecting(true);
        SetUserProperty("first_app_version", User::instance->firstAppVersion());
        const std::string level = std::to_string(Utils::ApplicationUtil::GetAndroidSDKVersion());
        Log::Info("RemoteConfigBase SetUserPropterty android_api_level to " + level);
        SetUserProperty("android_api_level", level);
        SetUserProperty("is_tablet", services->adverts->IsTablet() ? "1" : "0");
    });

    // The answer may come on any thread; only the state moves there.
    services->remoteValues->SetDefaults({}, [this](const std::string&) {
        if (!stateMachine_.Transition(State::SetDefaults, State::EnsureInit)) return;
        // Nobody waits for this answer; the fetch is queued right after the call.
        LogFailure([] { services->remoteValues->EnsureReady([](const std::string&) {}); });
        ThreadUtil::RunOnMainThread([this] {
            if (stateMachine_.Transition(State::EnsureInit, State::Fetch)) Fetch();
        });
    });
}

// Needs the state Fetch, which its callers set just before. CheckFetchResult ignores an answer
// that arrives in any other state.
void RemoteConfigBase::Fetch() {
    constexpr double CACHE_EXPIRY = 3600;
    services->remoteValues->Fetch(CACHE_EXPIRY, [this](const std::string&) {
        ThreadUtil::RunOnMainThread([this] { CheckFetchResult(); });
    });
}

void RemoteConfigBase::CheckFetchResult() {
    // Reached from the answer to a fetch and from the timer of a pending one. The first to come
    // moves the state on, and the other then stops here.
    if (!stateMachine_.Transition(State::Fetch, State::CheckFetchResult)) return;
    using Status = RemoteValues::FetchStatus;
    using Failure = RemoteValues::FetchFailure;
    const RemoteValues::FetchResult result = services->remoteValues->LastFetch();
    if (result.status == Status::Success) {
        if (!stateMachine_.Transition(State::CheckFetchResult, State::Activate)) return;
        services->remoteValues->Activate(
            [this](const std::string&) { ThreadUtil::RunOnMainThread([this] { Finish(); }); });
    } else if (result.status == Status::Pending) {
        // Looks again in 3 seconds without a new fetch. The state has to go back to Fetch, since
        // the check above lets only that one through.
        if (stateMachine_.Transition(State::CheckFetchResult, State::Fetch))
            ThreadUtil::CallLater(3, [this] { CheckFetchResult(); });
    } else if (result.failure == Failure::Throttled) {
        // Waits at least 30 seconds: a throttle of 5 becomes 30, while one of 120 stays 120.
        RetryLater(std::max(30.0, result.throttledFor));
    } else if (result.failure != Failure::Invalid) {
        RetryLater(30);
    }
}

// The state stays FetchRetry for the whole wait, which is what retryingInitialize reports.
void RemoteConfigBase::RetryLater(double seconds) {
    if (!stateMachine_.Transition(State::CheckFetchResult, State::FetchRetry)) return;
    ThreadUtil::CallLater(float(seconds), [this] {
        if (stateMachine_.Transition(State::FetchRetry, State::Fetch)) Fetch();
    });
}

void RemoteConfigBase::Finish() {
    if (!stateMachine_.Transition(State::Activate, State::RetrieveValues)) return;
    RetrieveValues();
    // Stored before the state becomes Initialized, so whoever waits for that finds the values
    // retrieved and saved.
    Save();
    if (!stateMachine_.Transition(State::RetrieveValues, State::Initialized)) return;
    // Measured from Initialize, so retries and the waits between them are included.
    initializationDelay_ = float(Utils::UtcNow() - initializeStartedAt_);
}

// Ends normally on a timeout too, with just a warning, so a caller has to check initialized()
// afterwards. If the values are already there, it doesn't suspend.
Routine RemoteConfigBase::WaitForInitializedCo(float timeout) {
    Utils::WaitUntilWithTimeout ready(timeout, {this, &RemoteConfigBase::initialized});
    if (ready.keepWaiting()) co_await ready.Over();
    if (!initialized()) Log::Warning(Format("RemoteConfigModel not initialized after {0}s", timeout));
}

Routine RemoteConfigBase::TrackInitializationDelay() {
    co_await WaitForInitializedCo(60);
    if (initialized()) Trackings::SharedTracking::instance->TrackRemoteConfigDelay(initializationDelay_);
}

// ---- Analytics and versions ----

void RemoteConfigBase::SetUserProperty(const std::string& key, const std::string& value) {
    // Returns before the value is remembered, so the same value can still be sent once Firebase is
    // ready.
    if (!FirebaseWrapper::instance->ready())
        return Log::Warning("RemoteConfigBase.SetUserProperty: Firebase is not ready");
    const auto set = setUserProperties_.find(key);
    if (set != setUserProperties_.end() && set->second == value) return;
    setUserProperties_[key] = value;
    services->analytics->SetUserProperty(key, value);
}

// "<1.2.0", "=1.3.5" or "1.4.0", with any white space around the two parts. None for anything else.
static std::optional<bool> Names(std::string_view item, const Version& app) {
    item = Trim(item);
    const bool isBound = item.starts_with('<');
    if (isBound || item.starts_with('=')) item = Trim(item.substr(1));
    const std::optional<Version> version = Version::From(item);
    // Demands exactly three parts: "1.4" has one dot and counts as unreadable.
    if (!version || std::ranges::count(item, '.') != 2) return std::nullopt;
    // The bound itself is not included: "<1.2.0" names 1.1.9 but not 1.2.0.
    return isBound ? app < *version : app == *version;
}

bool RemoteConfigBase::isAppVersionExpired() const {
    if (expiredVersions.empty()) return false;
    const std::string appVersion = services->device->AppVersion();
    const std::optional<Version> app = Version::From(appVersion);
    if (!app) {
        Log::Error("Cannot parse version: " + appVersion);
        return false;
    }
    // For "<1.2.0,1.4.0", 12 characters long, the items start at 0 and 7. The last finds no comma,
    // so `comma` becomes 12 and `from` 13, which ends the loop.
    for (size_t from = 0; from <= expiredVersions.size();) {
        const size_t comma = std::min(expiredVersions.find(',', from), expiredVersions.size());
        const std::string item = expiredVersions.substr(from, comma - from);
        from = comma + 1;
        const std::optional<bool> isNamed = Names(item, *app);
        // An unreadable item is logged and passed over; those after it can still name this
        // version.
        if (!isNamed)
            Log::Error("Invalid version in expiredVersions: " + item);
        else if (*isNamed)
            return true;
    }
    return false;
}

} // namespace Ostrevan::Shared::Models
