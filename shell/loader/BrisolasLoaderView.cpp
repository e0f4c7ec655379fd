/*
 * Fills in the app's own steps of the start: the models in the container, the popups that ask for
 * consent, the trackers, the ad units and the wait for the main scene. The steps lean on shared
 * instances, so their order counts. The popup manager has to be there before a consent popup is
 * opened, and the models have to be registered before the advert placements read the remote values
 * and the rating count.
 */
#include "shell/loader/BrisolasLoaderView.h"

#include "popups/PopupManager.h"
#include "runtime/object/Describe.h"
#include "shared/Deployment.h"
#include "shared/ads/AdsManager.h"
#include "shared/ads/applovin/ApplovinAmazon.h"
#include "shared/ads/applovin/ApplovinBanner.h"
#include "shared/ads/applovin/ApplovinFullScreenAds.h"
#include "shared/models/RateApp.h"
#include "shared/models/SettingsModel.h"
#include "shared/models/User.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/trackings/SharedTracking.h"
#include "shell/consent/TargetedAdsPopupView.h"
#include "shell/consent/WelcomePopupView.h"
#include "shell/loader/AdPlacement.h"
#include "shell/loader/BrisolasRemoteConfig.h"
#include "shell/main/BrisolasRateApp.h"
#include "shell/main/MainView.h"
#include "shell/menus/HomePopupView.h"
#include "shell/trackings/BrisolasLogstashTracking.h"

namespace Ostrevan::Brisolas::Loader {

using namespace Shared::Ads::Applovin;
using Models::AdPlacement;
using Shared::Log;
using Shared::Ads::AdsManager;
using Shared::Models::RateApp;
using Shared::Models::RemoteConfigBase;
using Shared::Models::User;
using Shared::Views::PopupManager;

DESCRIBE(Ostrevan::Brisolas::Loader::BrisolasLoaderView, Shared::Kelvaro::KelvaroLoaderView) {}

void BrisolasLoaderView::RegisterSingletons(Shared::Models::Container& container) {
    container.RegisterSingleton<User, User>();
    container.RegisterSingleton<RateApp, Main::BrisolasRateApp>();
    // One class stands under two keys, so that shared code can ask for the base and this app for
    // its own type. LoaderTest checks that both lead to the same object.
    container.RegisterSingleton<RemoteConfigBase, BrisolasRemoteConfig>();
    container.RegisterSingleton<BrisolasRemoteConfig, BrisolasRemoteConfig>();
}

// ---- Popups ----

Routine BrisolasLoaderView::InitializeBeforeConsentCo() {
    co_await KelvaroLoaderView::InitializeBeforeConsentCo();
    while (!*PopupManager::instance) co_await NextFrame();
    // The consent steps below open their popups through this manager without waiting for it, so it
    // has to be ready when this routine ends.
    PopupManager::instance->Initialize();
}

// Not a coroutine itself: it hands on the manager's routine, and whoever awaits that waits for the
// popup.
Routine BrisolasLoaderView::OpenAndWaitForConsentPopupCo() {
    return PopupManager::instance->OpenAndWaitForPopupCo<Popups::WelcomePopupView>();
}
Routine BrisolasLoaderView::OpenAndWaitForTargetedAdsPopupCo() {
    return PopupManager::instance->OpenAndWaitForPopupCo<Popups::TargetedAdsPopupView>();
}

// ---- Services ----

void BrisolasLoaderView::InitializeTracking() {
    using namespace Shared::Trackings;
    SharedTracking::Initialize(
        {MakeTracking<Trackings::BrisolasLogstashTracking>, MakeTracking<SessionTracking>});
}

float BrisolasLoaderView::GetInitialAdsVolume() { return Shared::Models::SettingsModel::instance->volume; }

// Ties each placement's name to its ad unit. The same name serves as key for the banner and for
// its Amazon slot, so both have to use inGame. The rating count is read once here; a later change
// of it does not reach the switch through this method.
void BrisolasLoaderView::InitializeAdPlacements() {
    const BrisolasRemoteConfig& config = *BrisolasRemoteConfig::instance;
    const std::string inGame(NameOf(AdPlacement::InGame)), gameFinished(NameOf(AdPlacement::GameFinished));
    // Nobody sees an advert before having been asked for stars.
    AdsManager::instance->disableBannersAndInterstitials = RateApp::instance->askedCount == 0;

    Log::Info("LoaderView Applovin");
    *ApplovinInterstitial::adUnitsByPlacement = {{gameFinished, config.applovinInterstitialId}};
    // The quotes make an empty id visible in the log.
    Log::Info("LoaderView applovinInterstitialId='" + config.applovinInterstitialId + "'");
    *ApplovinBanner::adUnitsByPlacement = {{inGame, config.applovinBannerId}};
    Log::Info("LoaderView applovinBannerId='" + config.applovinBannerId + "'");
    *ApplovinAmazonWrapper::appId = Shared::Deployment::instance->bannerBidKey;
    *ApplovinAmazonBanner::slotIdsByPlacement = {{inGame, config.applovinAmazonBannerId}};
    Log::Info("LoaderView applovinAmazonBannerId='" + config.applovinAmazonBannerId + "'");
}

// ---- The main scene ----

Routine BrisolasLoaderView::WaitForMainViewCo() {
    // The popup is looked for only once the main view exists. Initialize waits for both, so the
    // home popup can already be found when it runs.
    const auto isThere = [] {
        return *Main::MainView::instance && PopupManager::instance->GetPopupView<Popups::HomePopupView>(true);
    };
    while (!isThere()) co_await NextFrame();
    Main::MainView::instance->Initialize();
}

} // namespace Ostrevan::Brisolas::Loader
