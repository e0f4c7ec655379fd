/*
 * Carries a cold start to the main view in one long routine, and afterwards keeps the cover ready
 * for later use. OnStarted registers the singletons and runs LoadCo, which takes its steps in a
 * fixed order: consent popup, tracking, Firebase, consent platform, tracking authorization,
 * adverts, scenes. Steps hand on their results through members such as canRequestAds,
 * trackingAuthorized and detectedCountryCode, so a step must stay behind those it reads from. The
 * waits for Firebase, the country code and the advert mediation poll once a frame against a
 * deadline.
 */
#include "shell/loader/LoaderView.h"

#include "popups/RoutineQueueComponent.h"
#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "runtime/ui/Graphic.h"
#include "shared/ads/AdsManager.h"
#include "shared/ads/IABTCFUtil.h"
#include "shared/ads/UMPManager.h"
#include "shared/ads/applovin/ApplovinWrapper.h"
#include "shared/models/ANRWatcher.h"
#include "shared/models/FirebaseWrapper.h"
#include "shared/models/RemoteConfigBase.h"
#include "shared/models/User.h"
#include "shared/notifications/LocalNotifications.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/trackings/TrackingPrivacy.h"
#include "shared/utils/ApplicationUtil.h"
#include "shared/utils/CultureInfoUtil.h"
#include "shared/utils/Now.h"
#include "shared/utils/ObjectUtil.h"
#include "shared/utils/ScreenUtil.h"
#include "shared/utils/ThreadUtil.h"
#include "shell/loader/LoaderProgressBar.h"
#include "shell/loader/SceneLoader.h"

namespace Ostrevan::Shared::Loader {

using Ads::Admob::IABTCFUtil;
using Ads::AdMob::UMPManager;
using Ads::Applovin::ApplovinWrapper;
using Models::Container;
using Models::FirebaseWrapper;
using Models::RemoteConfigBase;
using Models::User;
using Trackings::SharedTracking;
using Trackings::TrackingPrivacy;
using Utils::ObjectUtil;
using Utils::RealtimeSinceStartup;

DESCRIBE(Ostrevan::Shared::Loader::LoaderView, Component) {
    type.Needs<Views::RoutineQueueComponent>();
    FIELDS(loaderCover, loaderCoverCanvasGroup, fadeDuration);
    FIELDS(shouldUseProgressBar, preparing, connecting, opening);
    MAY_BE_NONE(loaderProgressBar);
}

void LoaderView::OnCreated() {
    instance = Ref<LoaderView>(this);
    routineQueueComponent_ = object.Get<Views::RoutineQueueComponent>();
}

void LoaderView::OnStarted() {
    timer = StartupTimer();
    // The app fills the container first, because later steps take their objects from it, as
    // InitializeFirebaseCo does with RemoteConfigBase.
    RegisterSingletons(*Container::instance);
    NoteTime("reg_singletons", true);
    Log::Initialize();
    LogTime("Start");
    FirebaseWrapper::instance->EarlyInitializeLog();
    NoteTime("fb_early_init", true);
    Utils::ThreadUtil::Initialize();
    TheWorld().clock.targetFrameRate = Utils::ScreenUtil::refreshRate();
    ApplyLanguage();
    NoteTime("start", true);
    UpdateProgressBar(0, "");
    Run(LoadCo());
}

void LoaderView::ApplyLanguage() { Utils::CultureInfoUtil::ApplyLanguage(services->device->Language()); }

void LoaderView::LogTime(const std::string& checkpoint) { Log::Info("LoaderView: " + checkpoint); }

void LoaderView::UpdateProgressBar(float progress, const std::string& stepDescription) {
    if (!loaderProgressBar) return;
    if (shouldUseProgressBar)
        loaderProgressBar->SetProgress(progress, stepDescription);
    else
        loaderProgressBar->object.SetActive(false);
}

// ---- The cover ----

void LoaderView::FadeInCover() { routineQueueComponent_->QueueRoutine(FadeInCoverCo()); }
// The queue gets the virtual routine, so an app's own fade waits for its turn as well. Calling
// FadeOutCoverCo directly goes past the queue.
void LoaderView::FadeOutCover() { routineQueueComponent_->QueueRoutine(FadeOutCoverCo()); }

Routine LoaderView::FadeInCoverCo() {
    loaderCoverCanvasGroup->touchable = true;
    loaderCover->SetActive(true);
    co_await ObjectUtil::CrossFadeAlphaCo(*loaderCover, 0, 1, fadeDuration);
}

// Touches pass at once, while the cover is still fading. The object is switched off only at the
// end, since doing it earlier would cut the fade short.
Routine LoaderView::FadeOutCoverCo() {
    loaderCoverCanvasGroup->touchable = false;
    co_await ObjectUtil::CrossFadeAlphaCo(*loaderCover, 1, 0, fadeDuration);
    loaderCover->SetActive(false);
}

void LoaderView::ShowCover(bool visible) {
    loaderCover->SetActive(visible);
    loaderCoverCanvasGroup->touchable = visible;
    loaderCoverCanvasGroup->alpha = visible ? 1 : 0;
}

// ---- The road ----

Routine LoaderView::InitializeBeforeConsentCo() { co_return; }

// Polls for the SceneLoader first, as it may not have been created yet. The progress values rise
// from 0.1 to 0.95 in the order of the steps, and the bar ignores a value lower than its current
// one, so a step that is moved needs a value between those of its new neighbours.
Routine LoaderView::LoadCo() {
    while (!*SceneLoader::instance) co_await NextFrame();
    UpdateProgressBar(0.1f, preparing.GetStringaTradotta());
    SceneLoader& sceneLoader = **SceneLoader::instance;
    sceneLoader.Initialize();
    LogTime("SceneLoader initialized");
    NoteTime("scene_loader", true);
    co_await InitializeBeforeConsentCo();
    NoteTime("init_before_consent", true);

    UpdateProgressBar(0.15f, preparing.GetStringaTradotta());
    User& user = *User::instance;
    // Remembered before the popup opens, because afterwards the user has a consent date and the
    // same question gets another answer. TrackStartConsent further down must still know that the
    // popup was shown in this start.
    const bool showConsentPopup = !user.startConsentGiven();
    if (showConsentPopup) {
        co_await OpenAndWaitForConsentPopupCo();
        UpdateProgressBar(0.3f, preparing.GetStringaTradotta());
        user.AppInstalled();
    }
    NoteTime("consent_popup", false);

    // The answer may come long after the start has gone on.
    countryDetectionStartedAt = RealtimeSinceStartup();
    // The answer comes through a callback and isn't awaited. If the call throws,
    // detectedCountryCode stays unset, and ChooseTargetedAdsCo gives up after its timeout, which
    // counts from the time taken above.
    LogFailure([this] {
        Utils::ApplicationUtil::DetectCountryCode(
            [this](const std::string& code) { detectedCountryCode = code; });
    });
    NoteTime("detect_country_code", true);

    UpdateProgressBar(0.35f, connecting.GetStringaTradotta());
    LogFailure([this] { InitializeTracking(); });
    NoteTime("init_tracking", true);
    LogFailure([] {
        Notifications::LocalNotificationsManager::instance->AskForPermission();
        LogTime("LocalNotificationsManager asked for permission");
    });
    NoteTime("request_local_notif_permission", false);

    co_await InitializeFirebaseCo();
    UpdateProgressBar(0.4f, connecting.GetStringaTradotta());
    LogTime("Firebase initialization ended");
    NoteTime("init_firebase", true);
    LogFailure([] { Models::ANRWatcher::instance->Initialize(); });

    co_await ShowCMPIfRequiredCo();
    UpdateProgressBar(0.5f, connecting.GetStringaTradotta());
    LogTime("UMP initialization ended");
    NoteTime("ump_done", true);
    co_await RequestTrackingAuthorizationCo();

    UpdateProgressBar(0.65f, connecting.GetStringaTradotta());
    // Sent this late because trackingAuthorized has its final value only after the request above.
    if (showConsentPopup) SharedTracking::instance->TrackStartConsent(trackingAuthorized);
    NoteTime("track_start_consent", true);
    co_await ChooseTargetedAdsCo();
    NoteTime("wait_for_country_code", true);

    if (!canRequestAds) {
        Log::Info("User did not consent to showing ads - Ads disabled!");
    } else {
        // In parallel, the scenes load while the mediation is still starting, and init_ads then
        // covers only the launch of the routine. Otherwise the start waits here for up to about 14
        // seconds: 12 for the mediation and 2 for its callback.
        if (InitializeAdsInParallel())
            Run(InitializeAdsCo());
        else
            co_await InitializeAdsCo();
        LogTime("Ads initialization ended");
    }
    NoteTime("init_ads", true);

    UpdateProgressBar(0.8f, opening.GetStringaTradotta());
    sceneLoader.Load();
    UpdateProgressBar(0.9f, opening.GetStringaTradotta());
    NoteTime("scene_loader_load", true);
    while (sceneLoader.isLoading()) co_await NextFrame();
    UpdateProgressBar(0.95f, opening.GetStringaTradotta());
    LogTime("Initial scenes loaded");
    NoteTime("scene_loader_load_wait", true);
    co_await WaitForMainViewCo();
    LogTime("MainView ready");
    NoteTime("wait_main_view", true);

    if (loaderProgressBar && shouldUseProgressBar) co_await loaderProgressBar->SetCompleteProgress();
    LogTime("Before Cover FadOut");
    Run(FadeOutCoverCo());
    LogTime("Before LoaderProgressBar disable");
    if (loaderProgressBar) loaderProgressBar->object.SetActive(false);
    LogTime("Before OnLoadCoComplete");
    OnLoadCoComplete();
    LogTime("LoadCo finished");
}

// ---- Platform services and remote values ----

Routine LoaderView::InitializeFirebaseCo() {
    remoteConfig = nullptr;
    // LogFailure gives false when the lambda throws. An exception from Initialize thus sets
    // firebaseFailed, and the loop below ends on its first pass instead of at the deadline.
    firebaseFailed = !LogFailure([this] {
        FirebaseWrapper::instance->Initialize([this](bool success) {
            firebaseFailed = !success;
            if (!success) return;
            remoteConfig = &Container::instance->GetInstance<RemoteConfigBase>();
            remoteConfig->Initialize();
            Run(remoteConfig->TrackInitializationDelay());
        });
    });

    // Begun at second 3, the wait ends by about second 13 with a network and by second 8 without
    // one.
    const double deadline = RealtimeSinceStartup() + (Utils::ApplicationUtil::HasNetwork() ? 10 : 5);
    (*SceneLoader::instance)->Prepare(); // the answer takes its time anyway
    // The frame is awaited in the loop's third part, so the conditions are checked once before any
    // waiting, and services that are ready cost no frame.
    for (;; co_await NextFrame()) {
        if (firebaseFailed) co_return LogTime("Failed wating for Firebase/RemoteConfig");
        if (FirebaseWrapper::instance->ready() && remoteConfig) {
            if (remoteConfig->initialized()) co_return LogTime("Firebase/RemoteConfig ready");
            // A retry means that an attempt has failed already, so the start doesn't spend the
            // rest of the deadline on it.
            if (remoteConfig->retryingInitialize())
                co_return LogTime("Firebase/RemoteConfig retrying - stop waiting");
        }
        if (RealtimeSinceStartup() > deadline) co_return LogTime("Firebase/RemoteConfig waiting timeout");
    }
}

// ---- Consent ----

Routine LoaderView::ShowCMPIfRequiredCo() {
    Container::instance->GetInstance<RemoteConfigBase>();
    LogTime("Showing UMP");
    const Callback<void(const std::string&, bool)> noteTime(this, &LoaderView::NoteTime);
    co_await UMPManager::instance->ShowOnStartCo(noteTime);
    LogTime("UMP finished");
    if (LogFailure([this] { canRequestAds = services->consent->MayRequestAds(); })) {
        LogTime(Format("Consent canRequestAds: {0}", canRequestAds));
    } else {
        canRequestAds = true;
        LogTime("Consent canRequestAds because of exception!");
    }
}

Routine LoaderView::RequestTrackingAuthorizationCo() {
    using Purpose = IABTCFUtil::PurposeConsent;
    if (!IABTCFUtil::hasConsentsOrNotSet({Purpose::SELECT_BASIC_ADS, Purpose::CREATE_PERSONALIZED_ADS_PROFILE,
                                          Purpose::SELECT_PERSONALIZED_ADS}))
        co_return LogTime("GDPR consent not given: Skip requesting ATT");
    LogTime("Requesting ATT");
    co_await TrackingPrivacy::instance->RequestTrackingAuthorizationCo();
    trackingAuthorized = TrackingPrivacy::instance->trackingAuthorized;
    LogTime(Format("trackingAuthorized={0}", trackingAuthorized));
    NoteTime("tracking_auth", false);
}

// Some countries want people to be asked about adverts by interest, where the consent platform does not.
Routine LoaderView::ChooseTargetedAdsCo() {
    User& user = *User::instance;
    const bool consentNotRequired = UMPManager::instance->consentNotRequired();
    const FormatValue choice =
        user.hasChosenTargetedAds() ? FormatValue(user.targetedAds()) : FormatValue("");
    LogTime(FormatValues("UMP consentNotRequired={0}, user.targetedAds={1}", {consentNotRequired, choice}));
    // The rest is for people whom the consent platform need not ask and who have made no choice
    // yet; an earlier choice is not overwritten.
    if (!consentNotRequired || user.hasChosenTargetedAds()) co_return;

    constexpr double TIMEOUT = 10;
    // The time runs from the start of the detection, not from here. If the steps in between took 7
    // seconds, at most 3 are left; if they took 10, the loop is passed without a wait.
    while (!detectedCountryCode && RealtimeSinceStartup() - countryDetectionStartedAt < TIMEOUT)
        co_await NextFrame();
    const std::string country = detectedCountryCode.value_or("");
    if (country == "BR" || country == "CA" || country == "CH") {
        co_await OpenAndWaitForTargetedAdsPopupCo();
        if (!user.hasChosenTargetedAds())
            Log::Error(Type().name + " does not set User.targetedAds in OpenAndWaitForTargetedAdsPopupCo");
        SharedTracking::instance->TrackTargetedAdsOnInstall(user.targetedAds());
    } else {
        user.SetTargetedAds(true);
        user.Save();
    }
}

// ---- Adverts ----

// Some devices cannot bear the mediation.
bool LoaderView::MayInitializeAds() {
    // Both keep these defaults if the device call throws. An empty model matches no exclusion, and
    // memory is compared only after its call has succeeded, so a failed reading doesn't count as 0
    // MB.
    std::string model;
    int memory = 0;
    LogFailure([&] { model = services->device->Model(); });
    // The comparisons below use small letters, so "Vivo 1906" must become "vivo 1906" to be
    // excluded. The lambda takes an unsigned char because std::tolower is undefined for most
    // negative values.
    std::transform(model.begin(), model.end(), model.begin(),
                   [](unsigned char letter) { return std::tolower(letter); });
    const auto has = [&](const char* number) { return model.find(number) != model.npos; };
    if (model.starts_with("vivo") && (has("1904") || has("1906") || has("2026"))) adNoInitReason = "vivo";
    const int least = GetMinimumRAMToLoadAds();
    // With a minimum of 2048, a device with 1500 MB is refused and one with exactly 2048 passes;
    // -1 skips the reading altogether. A device excluded on both counts ends with "ram", as the
    // later assignment wins.
    if (least != -1 && LogFailure([&] { memory = services->device->MemoryMB(); }) && memory < least)
        adNoInitReason = "ram";
    return adNoInitReason.empty();
}

Routine LoaderView::InitializeAdsCo() {
    Ads::AdsManager::instance->volume = GetInitialAdsVolume();
    InitializeAdPlacements();
    if (!MayInitializeAds()) co_return Log::Info("LoaderView: Applovin init not allowed");

    LogTime("Initialize Applovin");
    ApplovinWrapper& mediation = *ApplovinWrapper::instance;
    // The flag is set last, so it stays false if AdsManager's Initialize throws. A callback that
    // comes only after the waits below have ended still sets up the manager.
    mediation.Initialize([this] {
        LogTime("Applovin init ok, calling InitializeAdsManager");
        Ads::AdsManager::instance->Initialize(Ads::AdsProvider::Applovin);
        adsInitialized = true;
    });

    const double deadline = RealtimeSinceStartup() + 12;
    while (!mediation.ready() && !mediation.retryingInitialize() && RealtimeSinceStartup() <= deadline)
        co_await NextFrame();
    // The mediation can be ready before its callback has run, so the callback gets 2 more seconds.
    if (mediation.ready() && !adsInitialized) {
        Utils::WaitUntilWithTimeout initialized(2, [this] { return adsInitialized; });
        co_await initialized.Over();
    }
    if (!adsInitialized) Log::Warning("LoaderView: Applovin not initialized in time!");
}

} // namespace Ostrevan::Shared::Loader
