// Turns a cold start into a running main menu: consent, analytics, remote values, adverts, and then the main
// scene, while a bar shows how far it is. What differs from app to app is a hook. Services that don't answer
// hold it up for some seconds at most; one that fails costs only what needs it.
//
// It stays for the whole run, with the cover that hides the screen while scenes and games change behind it:
//
//   LoaderView::instance->FadeInCover();                       and go on
//   co_await LoaderView::instance->FadeInCoverCo();            and wait until it is there
#pragma once

#include "framework/text/StringaTradotta.h"
#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"
#include "shell/loader/StartupTimer.h"

class CanvasGroup;

namespace Ostrevan::Shared::Views {
class RoutineQueueComponent;
}

namespace Ostrevan::Shared::Models {
class Container;
class RemoteConfigBase;
} // namespace Ostrevan::Shared::Models

namespace Ostrevan::Shared::Loader {

class LoaderProgressBar;

class LoaderView : public Component {
public:
    static inline PerWorld<Ref<LoaderView>> instance;

    Ref<Object> loaderCover;
    Ref<CanvasGroup> loaderCoverCanvasGroup; // catches touches while the cover is shown
    float fadeDuration = 1;
    Ref<LoaderProgressBar> loaderProgressBar; // optional
    bool shouldUseProgressBar = true;         // false hides it
    // What the bar says is being done.
    StringaTradotta preparing, connecting, opening;

    // ---- What the start has found out ----
    bool canRequestAds = false;      // as the consent platform says
    bool trackingAuthorized = false; // across apps
    std::string adNoInitReason;      // why there are no adverts: "vivo", "ram"
    const std::map<std::string, std::int64_t>& GetStartupTimes() const { return timer.times; }

    void NoteTime(const std::string& key, bool storeTime) { timer.NoteTime(key, true, storeTime); }
    static void LogTime(const std::string& checkpoint);
    void UpdateProgressBar(float progress, const std::string& stepDescription);

    // ---- The cover. Fades asked for in a row run one after another ----
    void FadeInCover();
    void FadeOutCover();
    virtual Routine FadeInCoverCo();
    virtual Routine FadeOutCoverCo();
    // At once.
    void ShowCover(bool visible);

    void OnCreated() override;
    void OnStarted() override;

protected:
    // ---- Hooks, in the order in which they are called ----
    virtual void RegisterSingletons(Models::Container&) {}
    virtual void ApplyLanguage();
    virtual Routine InitializeBeforeConsentCo();
    virtual Routine OpenAndWaitForConsentPopupCo() = 0; // leaves a consent date with the user
    virtual void InitializeTracking() = 0;
    virtual Routine OpenAndWaitForTargetedAdsPopupCo() = 0; // leaves a choice with the user
    virtual bool InitializeAdsInParallel() { return false; }
    virtual float GetInitialAdsVolume() = 0;
    virtual void InitializeAdPlacements() = 0;
    virtual int GetMinimumRAMToLoadAds() { return -1; } // MB; -1 for any
    virtual Routine WaitForMainViewCo() = 0;
    virtual void OnLoadCoComplete() {}

private:
    Routine LoadCo();
    Routine InitializeFirebaseCo();
    Routine ShowCMPIfRequiredCo();
    Routine RequestTrackingAuthorizationCo();
    Routine ChooseTargetedAdsCo();
    Routine InitializeAdsCo();
    bool MayInitializeAds();

    Ref<Views::RoutineQueueComponent> routineQueueComponent_;
    StartupTimer timer;
    double countryDetectionStartedAt = 0;
    std::optional<std::string> detectedCountryCode; // empty when it could not be found
    Models::RemoteConfigBase* remoteConfig = nullptr;
    bool firebaseFailed = false;
    bool adsInitialized = false;
};

} // namespace Ostrevan::Shared::Loader
