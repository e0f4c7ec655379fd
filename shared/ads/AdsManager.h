// The one way to adverts. Around a full-screen one the game is frozen: cameras and canvases off, no sound, no
// time.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/object/World.h"
#include "shared/ads/AdObjects.h"

class Canvas;

namespace Ostrevan::Shared::Ads {

enum class AdsProvider { AdMob, Applovin, Other };
ENUM_NAMES(AdsProvider, AdMob, Applovin, Other)

class AdsManager {
public:
    using Provider = AdsProvider;

    static inline PerWorld<AdsManager> instance;

    // Real time between the freeze and the advert, and between its end and the game's return.
    static constexpr float PRE_AD_DELAY = 0.1f, POST_AD_DELAY = 0.1f;
    static constexpr double REQUIRED_NO_ANR_TIMESPAN = 24 * 3600;

    AdsManager();
    ~AdsManager();

    // While set, no banner is made, and no interstitial or rewarded ad is loaded.
    bool disableBannersAndInterstitials = false;
    bool disableRewardedAds = false;
    // Whether nothing counts as ready while an advert is loading that must not be disturbed.
    bool preventIsReadyWhileLoading = false;
    float volume = 1; // the app's; adverts are mute below 0.1

    std::unique_ptr<IBanner> banner;
    std::unique_ptr<IInterstitial> interstitial;
    std::unique_ptr<IRewardedAd> rewardedAd;

    // Makes and starts the provider's adverts, once its service is ready. Until then nothing is ready or
    // shown.
    void Initialize(Provider provider);

    bool loadingBlocked() const;
    bool showing() const;
    bool lastANRIsFine() const; // no hang within the last day
    bool enoughFreeRam() const;

    // ---- Banners ----
    bool ReadyToShowBanner(const std::string& placement) const;
    void ShowBanner(const std::string& placement);
    void HideBanner(const std::string& placement);
    bool IsBannerActive(const std::string& placement) const;
    // The listener hears the height at once and whenever it changes.
    void AddBannerHeightListener(const std::string& placement, HeightListener listener);
    void RemoveBannerHeightListener(const std::string& placement, const HeightListener& listener);
    float GetBannerHeight(const std::string& placement) const;
    void TrackBannerImpressions();
    // Screen pixels in the units of a canvas.
    static float ComputeLocalBannerHeight(Canvas* canvas, float height);

    // ---- Full-screen adverts: every show ends in one call of its callback, on the main thread ----
    bool IsInterstitialReady(const std::string& placement) const;
    void ShowInterstitial(const std::string& placement, ShowCallback callback);
    void TrackInterstitialNotReady(const std::string& placement);
    bool IsRewardedAdReady(const std::string& placement) const;
    void ShowRewardedAd(const std::string& placement, ShowCallback callback);
    // The interstitial to show where no rewarded ad is ready.
    void SetRewardedAdInterstitialFallbackPlacement(const std::string& placement) {
        fallbackPlacement_ = placement;
    }
    // A callback that fails is logged.
    static void FireCallback(const ShowCallback& callback, bool success, const std::string& message);

    // ---- For the popup that tells which adverts were shown last ----
    void NotifyAdShow(const std::string& adType, const std::string& adInfo) {
        lastShownAdsByType_[adType] = adInfo;
    }
    const std::map<std::string, std::string>& GetLastShownAds() const { return lastShownAdsByType_; }
    std::string DumpLastShownAds() const;

private:
    class Freeze;
    struct Request;

    void Show(IFullScreenAd& ad, const std::string& placement, ShowCallback callback,
              Callback<void(bool)> onFinished);
    void Start(IFullScreenAd& ad, const std::string& placement, const std::shared_ptr<Request>& request);
    void Finish(const std::shared_ptr<Request>& request, bool success, const std::string& info);

    std::unique_ptr<Freeze> freeze_; // from the freeze to the restore
    bool graphicsDisabled_ = false;  // from the freeze to the advert's end, a moment earlier
    std::map<std::string, std::string> lastShownAdsByType_;
    std::string fallbackPlacement_;
};

} // namespace Ostrevan::Shared::Ads
