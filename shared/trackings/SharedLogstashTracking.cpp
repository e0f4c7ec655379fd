/*
 * Turns the events of the tracking hub, and errors from the platform's log, into JSON and sends
 * them to one address. Each event becomes a set of named fields; on the main thread, details of
 * user, device and session join it for a sample of the users. The sender then puts the events out
 * one at a time from a short queue, dropping the oldest when too many wait.
 */
#include "shared/trackings/SharedLogstashTracking.h"

#include "runtime/base/Unicode.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "shared/models/RemoteConfigBase.h"
#include "shared/models/User.h"
#include "shared/trackings/MetricsSender.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Trackings {

using Models::Container;
using Utils::ThreadUtil;

// ---- Sending ----

using MetricsSender = SharedLogstashTracking::Sender;
DESCRIBE(MetricsSender, Component) {}

void SharedLogstashTracking::Sender::Send(const std::string& targetUrl, std::string json) {
    if (targetUrl.empty()) return;
    // Eleven can wait besides the one under way: with 11 in the queue the oldest goes, and the
    // newcomer makes it 11 again.
    if (queue_.size() > MAX_QUEUE_SIZE) queue_.pop_front();
    queue_.push_back({targetUrl, std::move(json)});
    if (!sending_) SendNext();
}

void SharedLogstashTracking::Sender::SendNext() {
    // Stays true from the first request until an answer finds the queue empty, so Send never
    // starts a second chain.
    sending_ = !queue_.empty();
    if (!sending_) return;
    HttpRequest request;
    request.method = HttpRequest::Method::Put;
    request.address = std::move(queue_.front().targetUrl);
    request.body = std::move(queue_.front().json);
    request.headers = {{"Content-Type", "application/json"}};
    request.timeout = 30;
    queue_.pop_front();
    // The next request leaves only when this callback comes, whatever the answer says. The
    // reference is checked because the component may be gone by then.
    services->http.Send(std::move(request), [self = Ref(this)](const HttpAnswer&) {
        if (self) self->SendNext();
    });
}

// ---- Building ----

SharedLogstashTracking::~SharedLogstashTracking() {
    PlatformLogWatchers() -= {this, &SharedLogstashTracking::HandlePlatformLog};
}

void SharedLogstashTracking::Initialize() {
    SharedTracking& hub = *SharedTracking::instance;
    // Sends an event whose values come in the order of the names.
    const auto on = [this](auto& event, const char* action, auto... names) {
        // Names and values must be equal in number, or this does not compile. A rating of 5 gives
        // action "rating" and stars 5. Only pointers to the names are kept, so pass literals.
        event += [this, action, names...](const auto&... values) {
            TrackingFields fields = GetFields(action);
            (fields.Set(names, values), ...);
            Track(std::move(fields));
        };
    };
    on(hub.OnStartConsent, "start_consent", "att_authorized");
    on(hub.OnStartSession, "start_session");
    on(hub.OnTargetedAdsOnInstall, "targeted_ads_on_install", "targeted_ads");
    on(hub.OnNotificationClick, "notification_click", "key");
    on(hub.OnAdRequest, "ad_request", "network", "ad_type", "placement");
    on(hub.OnAdNotReady, "ad_not_ready", "network", "ad_type", "placement");
    on(hub.OnAdOpenDelay, "ad_open_delay", "network", "ad_type", "placement", "delay");
    on(hub.OnAdLoaded, "ad_loaded", "network", "ad_type", "placement", "time_since_startup", "load_duration");
    on(hub.OnAdShowingRewardedAdInterstitialFallback, "ad_showing_rewarded_ad_interstitial_fallback",
       "placement");
    on(hub.OnAdImpression, "ad_impression", "network", "ad_type", "placement", "revenue");
    on(hub.OnAdFailedToLoad, "ad_failed_to_load", "network", "ad_type", "placement", "error");
    on(hub.OnAdFailedToShow, "ad_failed_to_show", "network", "ad_type", "placement", "error");
    on(hub.OnFirebaseInstallState, "firebase_install_state", "state", "initialze_count"); // spelled so there
    on(hub.OnRating, "rating", "stars");
    on(hub.OnRemoteConfigDelay, "remote_config_delay", "delay");
    on(hub.OnShare, "share");
    on(hub.OnToastShow, "toast_show", "level_name", "toast_key", "total_shows");
    // Written out because the fields are set in another order than the event's values: impressions
    // come before placement.
    hub.OnBannerAdImpressions += [this](Text network, Text placement, int impressions, double revenue) {
        TrackingFields fields = GetFields("banner_ad_impressions");
        fields.Set("network", network).Set("impressions", impressions);
        Track(fields.Set("placement", placement).Set("revenue", revenue));
    };

    sender_ = Object::Create("_LogstashTrackingSender").Add<Sender>();
    // Comes after the sender is made, so that errors logged from here on have somewhere to go. The
    // destructor takes the watcher off again.
    PlatformLogWatchers() += {this, &SharedLogstashTracking::HandlePlatformLog};
}

TrackingFields SharedLogstashTracking::GetFields(const std::string& action) {
    TrackingFields fields;
    fields.Set("action", action).Set("env", "live").Set("os", "Android");
    return fields;
}

void SharedLogstashTracking::Track(TrackingFields fields) {
    // The log may call from another thread, while the details are read from the world's services;
    // hence they are added in here and not by the caller.
    ThreadUtil::RunOnMainThread([this, fields = std::move(fields)]() mutable {
        PopulateFields(fields);
        if (sender_) sender_->Send(targetUrl_, fields.ToJson());
    });
}

void SharedLogstashTracking::HandlePlatformLog(LogLevel level, const std::string& condition,
                                               const std::string& stackTrace) {
    if (level < LogLevel::Error) return;
    TrackingFields fields = GetFields(std::string(NameOf(level)));
    // Copied into the fields now, as the references need not outlive this call.
    fields.Set("stack", condition + "\n" + stackTrace);
    ThreadUtil::RunOnMainThread([this, fields = std::move(fields)] {
        // If this event fails, that is logged too, and would become the next one to fail, for ever.
        if (std::exchange(isTrackingLog_, true)) return;
        Track(fields);
        isTrackingLog_ = false;
    });
}

// Users outside the sample still have their events sent, but only with what GetFields and the
// event itself gave.
void SharedLogstashTracking::PopulateFields(TrackingFields& fields) {
    const auto& config = Container::instance->GetInstance<Models::RemoteConfigBase>();
    const std::int64_t sampling = config.trackingsLogstashSampling;
    const std::string user = Models::User::instance->id();
    // The check for 0 also prevents a division by zero. With 100, a hash of 300 is in and 250 is
    // out; with 1 everybody is in. As the hash depends on the user alone, somebody stays in or out
    // while the rate stays the same.
    if (sampling == 0 || StableHash(user) % sampling != 0) return;
    DeviceFacts& device = *services->device;
    fields.Set("sampling", int(sampling));
    if (!config.testGroup.empty()) fields.Set("test_group", config.testGroup);
    fields.Set("os_v", device.System()).Set("user", user).Set("v", device.AppVersion());
    // There is none until SessionTracking has started; the event then goes without these two
    // fields.
    if (const SessionTracking* session = *SessionTracking::instance)
        fields.Set("sessions_count", session->sessionsCount())
            .Set("session_time", session->activeSecondsSinceStartup());
}

// Decides who is in the sample, so a change to any step would pick other users. Text after a zero
// character is ignored.
std::int32_t StableHash(std::string_view utf8) {
    std::uint32_t sums[2] = {5381, 5381}; // of the units at even and at odd places
    int place = 0;
    for (char16_t unit : EncodeUtf16(DecodeUtf8(utf8.substr(0, utf8.find('\0'))))) {
        // In "abc", a and c go into the first sum and b into the second. A character beyond 16
        // bits counts as two units.
        std::uint32_t& sum = sums[place++ % 2];
        sum = sum * 33 ^ unit;
    }
    // Unsigned sums wrap around on overflow, which is defined, and the result may be negative. For
    // "a" the sums are 177604 and 5381, and the hash is 372029373.
    return static_cast<std::int32_t>(sums[0] + sums[1] * 1566083941u);
}

} // namespace Ostrevan::Shared::Trackings
