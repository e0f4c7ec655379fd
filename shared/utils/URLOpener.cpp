#include "shared/utils/URLOpener.h"

#include "runtime/services/WorldServices.h"
#include "shared/Deployment.h"
#include "shared/log/Log.h"

namespace Ostrevan::Shared::Utils::URLOpener {
namespace {
constexpr const char* MARKET = "market://details?id=";

// An app's page for browsers; the package follows.
std::string WebPage() { return Deployment::instance->androidStoreHost + "/store/apps/details?id="; }

// The package that a store link leads to; none for any other address.
std::string PackageOf(const std::string& url) {
    for (const std::string& start : {std::string(MARKET), "https://" + WebPage(), "http://" + WebPage()})
        if (url.starts_with(start)) return url.substr(start.size());
    return {};
}
} // namespace

void AndroidURLOpener::OpenURL(const std::string& url) {
    const std::string bundleId = PackageOf(url);
    if (!bundleId.empty() && OpenAndroidApplicationIfInstalled(bundleId))
        return Log::Info("AndroidURLOpener OpenURL opened matched bundleId as activity: " + bundleId);
    // Where no store's app takes the link, a browser shows the page.
    if (!services->links->Open(url) && !bundleId.empty() && url.starts_with(MARKET))
        services->links->Open("https://" + WebPage() + bundleId);
}

void AndroidURLOpener::RequestStoreReview() {
    const std::string url = MARKET + services->device->PackageId();
    Log::Info("AndroidURLOpener RequestStoreReview " + url);
    OpenURL(url);
}

bool AndroidURLOpener::OpenAndroidApplicationIfInstalled(const std::string& bundleId) {
    if (bundleId == services->device->PackageId()) return false;
    bool opened = false;
    LogFailure([&] { opened = services->links->StartApp(bundleId); });
    return opened;
}

} // namespace Ostrevan::Shared::Utils::URLOpener
