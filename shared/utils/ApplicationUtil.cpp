/*
 * Answers questions about the app, the device and the network, and lets callers who ask the same
 * thing share one request. The internet check and the country detection both collect callbacks in
 * State, start a request only if none is under way, and hand the result to everyone waiting in
 * FinishProbe or FinishCountry. The country is then kept, while the connection is probed again for
 * later callers, at intervals.
 */
#include "shared/utils/ApplicationUtil.h"

#include "runtime/base/Culture.h"
#include "runtime/base/Text.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"
#include "runtime/services/WorldServices.h"
#include "shared/Deployment.h"
#include "shared/models/RemoteConfigBase.h"
#include "shared/utils/DelegateUtil.h"
#include "shared/utils/FileUtil.h"
#include "shared/utils/Now.h"
#include "shared/utils/ThreadUtil.h"
#include "shared/utils/URLOpener.h"

namespace Ostrevan::Shared::Utils {
namespace {
constexpr double INTERNET_CONNECTION_CHECK_INTERVAL = 10;
constexpr double TIMEOUT = 10;

struct State {
    // -1 until the file has been looked for; 0 if it gave no number.
    int buildNumber = -1;

    double nextInternetConnectionCheckAt = 0; // real time since start-up
    // Also true while Probe waits for its turn, so that callers in that time join it.
    bool isProbing = false;
    Multicast<bool> checkInternetConnectionCallbacks;

    bool askedForCountry = false, knowsCountry = false;
    std::string countryCode;
    Multicast<const std::string&> countryCodeCallbacks;

    URLOpener::AndroidURLOpener urlOpener;
};
PerWorld<State> state;

void FinishProbe(bool connected) {
    // Both are settled before the callbacks run, so that one of them may ask for the next check,
    // which then keeps the interval.
    state->isProbing = false;
    state->nextInternetConnectionCheckAt = RealtimeSinceStartup() + INTERNET_CONNECTION_CHECK_INTERVAL;
    DelegateUtil::InvokeOnce(state->checkInternetConnectionCallbacks, connected);
}

Routine Probe() {
    // Starts from 0, so the first probe goes out at once. If one ended at 100, the next is due at
    // 110, and a caller at 104 waits 6 seconds.
    const double wait = state->nextInternetConnectionCheckAt - RealtimeSinceStartup();
    if (wait > 0) co_await Seconds(float(wait)); // in scaled time: a frozen game asks nothing
    HttpRequest request;
    // The status is all that matters, so no body is fetched.
    request.method = HttpRequest::Method::Head;
    request.address = Models::Container::instance->GetInstance<Models::RemoteConfigBase>().pingUrl;
    if (request.address.empty()) request.address = Deployment::instance->pingAddress;
    request.timeout = TIMEOUT;
    // Any status but 200 counts as no connection, even another success such as 204.
    services->http.Send(std::move(request),
                        [](const HttpAnswer& answer) { FinishProbe(answer.Ok() && answer.status == 200); });
}

void FinishCountry(double startedAt, const std::string& code) {
    const double seconds = RealtimeSinceStartup() - startedAt;
    Log::Info(code.empty() ? Format("Could not detect country after {0:0.0}s", seconds)
                           : Format("Detected country {0} after {1:0.0}s", code, seconds));
    state->countryCode = code;
    // Set for an empty code as well: a failed detection is not repeated, and later callers get the
    // empty text at once.
    state->knowsCountry = true;
    DelegateUtil::InvokeOnce(state->countryCodeCallbacks, code);
}
} // namespace

// ---- App and device ----

int ApplicationUtil::buildNumber() {
    if (state->buildNumber >= 0) return state->buildNumber;
    // Set before reading, so that a missing or broken file is not read again on each call.
    state->buildNumber = 0;
    LogFailure([] {
        const auto text = FileUtil::LoadTextFile("", "BuildNumber.txt");
        if (!text) return;
        const auto number = Culture::ReadInteger(*text);
        // Checked before the cast, so that the number fits into an int.
        if (!number || *number < 0 || *number > 0x7FFFFFFF)
            throw std::invalid_argument("No build number: " + *text);
        state->buildNumber = int(*number);
    });
    return state->buildNumber;
}

std::string ApplicationUtil::versionWithBuildNumber() {
    // Version 1.2.3 with build 45 gives 1.2.3.45.
    return services->device->AppVersion() + "." + std::to_string(buildNumber());
}

int ApplicationUtil::GetAndroidSDKVersion() {
    int level = -1;
    LogFailure([&] { level = services->device->SdkLevel(); });
    return level;
}
bool ApplicationUtil::IsAndroidAirplaneModeOn() {
    bool on = false;
    LogFailure([&] { on = services->device->AirplaneMode(); });
    return on;
}
void ApplicationUtil::SafeQuit() { services->links->MoveAppToBackground(); }

// ---- Network ----

bool ApplicationUtil::HasNetwork() {
    // If the question fails, the device counts as having a network, so that a check still tries
    // its request.
    auto network = DeviceFacts::Network::Local;
    LogFailure([&] { network = services->device->Reachability(); });
    return network != DeviceFacts::Network::None;
}

Multicast<bool>& ApplicationUtil::checkInternetConnectionCallbacks() {
    return state->checkInternetConnectionCallbacks;
}

void ApplicationUtil::CheckInternetConnection(Callback<void(bool)> callback) {
    // The state has no lock, so the work moves to the main thread whatever thread the caller is
    // on.
    ThreadUtil::RunOnMainThread([callback = std::move(callback)] {
        const bool hasAddress =
            !Models::Container::instance->GetInstance<Models::RemoteConfigBase>().pingUrl.empty() ||
            !Deployment::instance->pingAddress.empty();
        // Without a network the answer is false at once. With one but without an address to probe,
        // the network alone has to do and the answer is true.
        if (!HasNetwork() || !hasAddress) return callback(HasNetwork());
        state->checkInternetConnectionCallbacks += callback;
        // Only the caller who finds it false starts a probe; the others have just joined the list
        // above.
        if (!std::exchange(state->isProbing, true)) ThreadUtil::StartRoutine(Probe());
    });
}

void ApplicationUtil::DetectCountryCode(Callback<void(const std::string&)> callback) {
    if (state->knowsCountry) return callback(state->countryCode);
    state->countryCodeCallbacks += std::move(callback);
    // The callback is already in the list, so a second caller is served by the first one's
    // request.
    if (std::exchange(state->askedForCountry, true)) return;
    const double startedAt = RealtimeSinceStartup();
    HttpRequest request;
    request.address = Deployment::instance->countryAddress;
    request.timeout = TIMEOUT;
    // Without a service to ask, the device's own country is used, and everyone is answered before
    // this returns.
    if (request.address.empty()) {
        std::string code;
        LogFailure([&] { code = services->device->Country(); });
        return FinishCountry(startedAt, code);
    }
    services->http.Send(std::move(request), [startedAt](const HttpAnswer& answer) {
        std::string code;
        if (answer.Ok() && answer.status == 200) {
            // "DE" with a line break gives "DE", and "USA" gives "US". Less than two characters is
            // an error and leaves the code empty.
            const std::string body(Trim(answer.body));
            if (body.size() < 2)
                Log::Error("Cannot parse country code: '" + body + "'");
            else
                code = body.substr(0, 2);
        }
        FinishCountry(startedAt, code);
    });
}

// ---- Links ----

void ApplicationUtil::OpenURL(const std::string& url) { state->urlOpener.OpenURL(url); }
void ApplicationUtil::RequestStoreReview() { state->urlOpener.RequestStoreReview(); }

} // namespace Ostrevan::Shared::Utils
