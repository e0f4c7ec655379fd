// The maker's apps, so that one can open the store page of another.
#pragma once

#include "shared/Deployment.h"

namespace Ostrevan::Shared::Models {

struct OstrevanApp : Deployment::App {
    std::string GetAppStoreURL() const;
    std::string GetPlayStoreURL() const;

    // In the order of the settings. Look-ups give none for an app that is not there.
    static const std::vector<OstrevanApp>& FindAll();
    static const OstrevanApp* Find(const std::string& id);
    static const OstrevanApp* FindByAppStoreId(const std::string& appStoreId);
    static const OstrevanApp* FindByAppStoreBundleId(const std::string& appStoreBundleId);

    // An id or store id that is taken already throws.
    static void AddApp(OstrevanApp app);
};

} // namespace Ostrevan::Shared::Models
