#include "shared/models/OstrevanApp.h"

#include <stdexcept>

namespace Ostrevan::Shared::Models {
namespace {
struct Catalogue {
    std::vector<OstrevanApp> apps;

    Catalogue() {
        for (const Deployment::App& app : Deployment::instance->apps) Add({app});
    }
    void Add(OstrevanApp app) {
        const bool sold = !app.appStoreId.empty();
        if (Find(&OstrevanApp::id, app.id) || (sold && Find(&OstrevanApp::appStoreId, app.appStoreId)))
            throw std::invalid_argument("The app " + app.id + " is in the catalogue already");
        apps.push_back(std::move(app));
    }
    const OstrevanApp* Find(std::string Deployment::App::*field, const std::string& value) const {
        for (const OstrevanApp& app : apps)
            if (app.*field == value) return &app;
        return nullptr;
    }
};
PerWorld<Catalogue> catalogue;
} // namespace

std::string OstrevanApp::GetAppStoreURL() const {
    return Deployment::instance->appleStorePrefix + appStoreId;
}
std::string OstrevanApp::GetPlayStoreURL() const { return "market://details?id=" + playStoreBundleId; }

const std::vector<OstrevanApp>& OstrevanApp::FindAll() { return catalogue->apps; }
const OstrevanApp* OstrevanApp::Find(const std::string& id) { return catalogue->Find(&OstrevanApp::id, id); }
const OstrevanApp* OstrevanApp::FindByAppStoreId(const std::string& id) {
    return catalogue->Find(&OstrevanApp::appStoreId, id);
}
const OstrevanApp* OstrevanApp::FindByAppStoreBundleId(const std::string& id) {
    return catalogue->Find(&OstrevanApp::appStoreBundleId, id);
}
void OstrevanApp::AddApp(OstrevanApp app) { catalogue->Add(std::move(app)); }

} // namespace Ostrevan::Shared::Models
