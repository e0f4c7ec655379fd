// The maker's apps, so that one can open the store page of another.
#pragma once

#include "shared/Deployment.h"

#include <deque>

namespace Ostrevan::Shared::Models {

struct OstrevanApp : Deployment::App {
    std::string GetAppStoreURL() const;
    std::string GetPlayStoreURL() const;

    // Takes the apps of the settings, once. All below does it too.
    static void Initialize();

    // In the order of the settings. Look-ups give none for an app that is not there, and for an empty id.
    // What they give stays where it is.
    static const std::deque<OstrevanApp>& FindAll();
    static const OstrevanApp* Find(const std::string& id);
    static const OstrevanApp* FindByAppStoreId(const std::string& appStoreId);
    static const OstrevanApp* FindByAppStoreBundleId(const std::string& appStoreBundleId);

    // An id or store id that is taken already throws.
    static void AddApp(OstrevanApp app);
};

} // namespace Ostrevan::Shared::Models
