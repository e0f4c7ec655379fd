/*
 * Holds the catalogue of apps, filled from the deployment settings at first use, and searches it
 * by one field at a time. The look-ups all go through FindBy, and FindAll fills the catalogue
 * before the search.
 */
#include "shared/models/OstrevanApp.h"

#include <stdexcept>
#include <utility>

namespace Ostrevan::Shared::Models {

static PerWorld<std::deque<OstrevanApp>> apps;
static PerWorld<bool> isInitialized;

static const OstrevanApp* FindBy(std::string Deployment::App::* field, const std::string& value) {
    for (const OstrevanApp& app : OstrevanApp::FindAll())
        if (!value.empty() && app.*field == value) return &app;
    return nullptr;
}

void OstrevanApp::Initialize() {
    // Set before the loop: AddApp searches, and each search comes back here, which would otherwise
    // recurse without end.
    if (std::exchange(*isInitialized, true)) return;
    for (const Deployment::App& app : Deployment::instance->apps) AddApp({app});
}

void OstrevanApp::AddApp(OstrevanApp app) {
    if (Find(app.id) || FindByAppStoreId(app.appStoreId))
        throw std::invalid_argument("The app " + app.id + " is in the catalogue already");
    // A deque leaves its elements in place when one is added at the end, so pointers given out
    // stay valid.
    apps->push_back(std::move(app));
}

const std::deque<OstrevanApp>& OstrevanApp::FindAll() {
    Initialize();
    return *apps;
}
const OstrevanApp* OstrevanApp::Find(const std::string& id) { return FindBy(&OstrevanApp::id, id); }
const OstrevanApp* OstrevanApp::FindByAppStoreId(const std::string& id) {
    return FindBy(&OstrevanApp::appStoreId, id);
}
const OstrevanApp* OstrevanApp::FindByAppStoreBundleId(const std::string& id) {
    return FindBy(&OstrevanApp::appStoreBundleId, id);
}

std::string OstrevanApp::GetAppStoreURL() const {
    return Deployment::instance->appleStorePrefix + appStoreId;
}
std::string OstrevanApp::GetPlayStoreURL() const { return "market://details?id=" + playStoreBundleId; }

} // namespace Ostrevan::Shared::Models
