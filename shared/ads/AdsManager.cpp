/*
 * Freezes the game around a full-screen advert, brings it back afterwards and answers the caller
 * once, and otherwise passes calls on to the adverts that exist. A show goes through Show, which
 * freezes, then Start, PRE_AD_DELAY later, then Finish, when the advert tells its result; the
 * restore and the answer follow after POST_AD_DELAY. graphicsDisabled_ turns away a second show in
 * the meantime, while freeze_ lives a little longer, so that an advert that follows at once can
 * take it over. Before Initialize, or after it got an unsupported provider, the pointers are null
 * and the methods answer as if nothing were ready.
 */
#include "shared/ads/AdsManager.h"

#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/services/WorldServices.h"
#include "runtime/sound/Sounds.h"
#include "runtime/ui/Canvas.h"
#include "shared/ads/applovin/ApplovinBanner.h"
#include "shared/ads/applovin/ApplovinFullScreenAds.h"
#include "shared/models/MemoryInfo.h"
#include "shared/models/RemoteConfigBase.h"
#include "shared/models/User.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/Now.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Ads {

using Utils::ThreadUtil;

// ---- Freezing the game ----

class AdsManager::Freeze {
public:
    // The clock's scale is read before Hold sets it to 0. A game running at 0.5 is therefore given
    // back at 0.5, not at 1.
    Freeze() : timeScale_(TheWorld().clock.scale) { Hold(); }

    // Also for a second advert, which takes over what the first one found.
    void Hold() {
        // Walks a copy of the list, so the loop holds even if switching a camera off changes the
        // list itself.
        for (Camera* camera : std::vector(drawing->Cameras())) SwitchOff(*camera);
        for (Canvas* canvas : TheWorld().All<Canvas>())
            if (canvas->IsActive()) SwitchOff(*canvas);
        sounds->isPaused = true;
        TheWorld().clock.scale = 0;
    }
    // Gives back the scale found when the freeze began, so a value that was set during the advert
    // is lost.
    void Release() {
        // A component can be destroyed while the advert is on; its Ref then tests false and is
        // skipped, and the rest still come back.
        for (const Ref<Component>& component : switchedOff_)
            if (component) component->SetEnabled(true);
        TheWorld().clock.scale = timeScale_;
        sounds->isPaused = false;
    }

private:
    // Switching off and noting go together: Release switches on just what is noted, so a component
    // that was found off and left alone stays off.
    void SwitchOff(Component& component) {
        component.SetEnabled(false);
        switchedOff_.push_back(component);
    }

    float timeScale_;
    std::vector<Ref<Component>> switchedOff_; // cameras first
};

// A wish to see an advert. The first result counts, whatever the advert tells later.
struct AdsManager::Request {
    ShowCallback callback;
    Callback<void(bool)> onFinished;
    // Set through std::exchange by whichever comes first, a result in Finish or an exception in
    // Start; the later one sees true and leaves the game alone.
    bool isOver = false;
};

// Defined in this file because the unique_ptr to Freeze needs the whole class to destroy it, and
// the header only declares it.
AdsManager::AdsManager() = default;
AdsManager::~AdsManager() = default;

void AdsManager::FireCallback(const ShowCallback& callback, bool success, const std::string& message) {
    LogFailure([&] { callback(success, message); });
}

void AdsManager::Show(IFullScreenAd& ad, const std::string& placement, ShowCallback callback,
                      Callback<void(bool)> onFinished) {
    // The refused caller hears at once, and the running advert keeps its freeze and its own
    // request.
    if (graphicsDisabled_) {
        const std::string error = "AdsManager graphics already disabled!";
        Log::Exception(std::make_exception_ptr(std::logic_error(error)));
        return FireCallback(callback, false, error);
    }
    // Set before the delay, so that a second show is also refused while the first advert has yet
    // to start.
    graphicsDisabled_ = true;
    // The last advert's freeze may not be over yet. Then it goes on, and its end finds nothing left to
    // restore.
    if (freeze_)
        freeze_->Hold();
    else
        freeze_ = std::make_unique<Freeze>();
    // Shared, because the delayed start and the advert's callback both hold it, and the advert may
    // call again long after the answer. The advert itself is held by reference and has to outlive
    // the delay.
    const auto request = std::make_shared<Request>(Request{std::move(callback), std::move(onFinished)});
    ThreadUtil::CallLater(PRE_AD_DELAY, [this, &ad, placement, request] { Start(ad, placement, request); });
}

void AdsManager::Start(IFullScreenAd& ad, const std::string& placement,
                       const std::shared_ptr<Request>& request) {
    try {
        ad.Show(placement,
                [this, request](bool success, const std::string& info) { Finish(request, success, info); });
    } catch (...) {
        Log::Exception();
        // If the advert told its result before it threw, Finish already looks after the restore
        // and the answer.
        if (std::exchange(request->isOver, true)) return;
        graphicsDisabled_ = false;
        // freeze_ is set at this point: while graphicsDisabled_ is true, the delayed restore of an
        // earlier advert leaves it alone. The release comes before the callback, so the caller
        // finds the game running.
        std::exchange(freeze_, nullptr)->Release();
        FireCallback(request->callback, false, CurrentFailure());
    }
}

void AdsManager::Finish(const std::shared_ptr<Request>& request, bool success, const std::string& info) {
    // Hears late and repeated results too, unlike the callback; both callers of Show use it just
    // to write to the log.
    request->onFinished(success);
    // The game is back by now, or frozen for the next advert.
    if (std::exchange(request->isOver, true))
        return Log::Exception(std::make_exception_ptr(std::logic_error("Graphics were not disabled!")));
    // Cleared before the delay, so the next advert can be asked for while the game is still
    // frozen.
    graphicsDisabled_ = false;
    ThreadUtil::CallLater(POST_AD_DELAY, [this, request, success, info] {
        // Say the advert ends at 1.00 and the next is asked for at 1.05: at 1.10 the flag is set
        // again, so the freeze stays, yet the first caller still gets its answer.
        if (freeze_ && !graphicsDisabled_) std::exchange(freeze_, nullptr)->Release();
        FireCallback(request->callback, success, info);
    });
}

// ---- Start-up and state ----

void AdsManager::Initialize(Provider provider) {
    LogFailure([&] {
        // The service goes on telling the first ones what happens.
        if (banner) throw std::logic_error("Already initialized!");
        // The three are made before the first one starts, so loadingBlocked can already ask them
        // all.
        if (provider == Provider::Applovin) {
            banner = std::make_unique<Applovin::ApplovinBanner>();
            interstitial = std::make_unique<Applovin::ApplovinInterstitial>();
            rewardedAd = std::make_unique<Applovin::ApplovinRewardedAd>();
        } else {
            Log::Error("Unsupported ad provider: " + std::string(NameOf(provider)));
        }
        if (banner) banner->Initialize();
        if (interstitial) interstitial->Initialize();
        if (rewardedAd) rewardedAd->Initialize();
    });
}

// One format with a load that must not be disturbed is enough to block; a null one doesn't count.
bool AdsManager::loadingBlocked() const {
    return (interstitial && interstitial->blocksLoading()) || (rewardedAd && rewardedAd->blocksLoading()) ||
           (banner && banner->blocksLoading());
}
bool AdsManager::showing() const {
    return (interstitial && interstitial->showing()) || (rewardedAd && rewardedAd->showing());
}
bool AdsManager::lastANRIsFine() const {
    // Exactly 24 hours after the hang is still too early.
    return Utils::UtcNow() > Models::User::instance->lastANRAt + REQUIRED_NO_ANR_TIMESPAN;
}
bool AdsManager::enoughFreeRam() const {
    const int free = Models::MemoryInfo::freeMemoryMB();
    // A negative reading counts as enough. With a minimum of 200, both -1 and 200 pass, while 199
    // does not.
    return free < 0 ||
           free >= Models::Container::instance->GetInstance<Models::RemoteConfigBase>().adsMinFreeRam;
}

// ---- Banners ----

bool AdsManager::ReadyToShowBanner(const std::string& placement) const {
    return banner && banner->ReadyToShow(placement);
}
void AdsManager::ShowBanner(const std::string& placement) {
    if (!banner)
        return Log::Warning("AdsManager.ShowBanner(" + placement + ") - not showing, as banner null!");
    banner->Show(placement);
}
void AdsManager::HideBanner(const std::string& placement) {
    if (banner) banner->Hide(placement);
}
bool AdsManager::IsBannerActive(const std::string& placement) const {
    return banner && banner->IsActive(placement);
}

void AdsManager::AddBannerHeightListener(const std::string& placement, HeightListener listener) {
    // The listener is dropped, not kept for later, so it has to be added again once there is a
    // banner.
    if (!banner)
        return Log::Warning("AdsManager.AddBannerHeightListener(" + placement +
                            ") - doing nothing, as banner null!");
    banner->AddHeightListener(placement, std::move(listener));
}
void AdsManager::RemoveBannerHeightListener(const std::string& placement, const HeightListener& listener) {
    if (banner) banner->RemoveHeightListener(placement, listener);
}
float AdsManager::GetBannerHeight(const std::string& placement) const {
    return banner ? banner->GetHeight(placement) : 0;
}
void AdsManager::TrackBannerImpressions() {
    if (banner) banner->TrackImpressions();
}

float AdsManager::ComputeLocalBannerHeight(Canvas* canvas, float height) {
    if (!canvas) throw std::invalid_argument("canvas is null!");
    // A canvas in screen space needs just a factor: 170 pixels at 0.5 units each make 85.
    if (canvas->space == Canvas::Space::Screen) return height * canvas->UnitsPerPixel();
    // Elsewhere the screen's lower edge and a point `height` pixels above it are both projected
    // onto the canvas, and their vertical distance counts. If either finds no place on it, the
    // height is 0.
    const auto bottom = Canvas::PointIn(canvas->object, {0, 0}),
               top = Canvas::PointIn(canvas->object, {0, height});
    return bottom && top ? std::abs(top->y - bottom->y) : 0;
}

// ---- Full-screen adverts ----

bool AdsManager::IsInterstitialReady(const std::string& placement) const {
    if (preventIsReadyWhileLoading && loadingBlocked()) return false;
    return interstitial && interstitial->IsReady(placement);
}

void AdsManager::ShowInterstitial(const std::string& placement, ShowCallback callback) {
    // Asked again even if the caller has just done so; this also makes sure that the pointer used
    // below isn't null. No freeze has begun yet, so the answer comes at once.
    if (!IsInterstitialReady(placement)) return FireCallback(callback, false, "Interstital not available");
    Log::Info("AdsManager: Showing interstitial");
    Show(*interstitial, placement, std::move(callback),
         [](bool) { Log::Info("AdsManager: Interstitial finished"); });
}

void AdsManager::TrackInterstitialNotReady(const std::string& placement) {
    if (interstitial) interstitial->TrackNotReady(placement);
}

bool AdsManager::IsRewardedAdReady(const std::string& placement) const {
    if (preventIsReadyWhileLoading && loadingBlocked()) return false;
    if (rewardedAd && rewardedAd->IsReady(placement)) return true;
    // An interstitial can stand in for the rewarded ad, but only once a fallback placement has
    // been set.
    return !fallbackPlacement_.empty() && IsInterstitialReady(fallbackPlacement_);
}

void AdsManager::ShowRewardedAd(const std::string& placement, ShowCallback callback) {
    if (rewardedAd && rewardedAd->IsReady(placement)) {
        Log::Info("AdsManager: Showing rewarded ad");
        Show(*rewardedAd, placement, std::move(callback), [](bool success) {
            Log::Info(std::string("AdsManager: Rewarded ad finished: ") + (success ? "True" : "False"));
        });
    } else if (fallbackPlacement_.empty()) {
        FireCallback(callback, false, "Rewarded Ad not available");
    } else if (IsInterstitialReady(fallbackPlacement_)) {
        Log::Info("AdsManager: Triggering rewarded ad interstitial fallcack");
        ShowInterstitial(fallbackPlacement_, std::move(callback));
        // Tells the rewarded placement that was asked for, not the fallback's. The advert itself
        // starts later, after PRE_AD_DELAY.
        Trackings::SharedTracking::instance->TrackAdShowingRewardedAdInterstitialFallback(placement);
    } else {
        FireCallback(callback, false, "Neither Rewarded Ad nor Interstitial Fallback available");
    }
}

std::string AdsManager::DumpLastShownAds() const {
    std::string text = "Last shown ads:";
    for (const auto& [type, info] : lastShownAdsByType_) text += "\n\n" + type + ": " + info;
    return text;
}

} // namespace Ostrevan::Shared::Ads
