// How a platform opens links.
#pragma once

#include <string>

namespace Ostrevan::Shared::Utils::URLOpener {

class URLOpenerBase {
public:
    virtual ~URLOpenerBase() = default;
    virtual void OpenURL(const std::string& url) = 0;
    virtual void RequestStoreReview() = 0;
};

class AndroidURLOpener : public URLOpenerBase {
public:
    // A store link to an app that is there starts the app.
    void OpenURL(const std::string& url) override;
    // Opens this app's own store page.
    void RequestStoreReview() override;
    // Never starts this app itself.
    bool OpenAndroidApplicationIfInstalled(const std::string& bundleId);
};

} // namespace Ostrevan::Shared::Utils::URLOpener
