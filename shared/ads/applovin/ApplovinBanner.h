// The mediation's banners: one a placement, at the bottom of the screen, made once the service is ready and
// banners are allowed.
#pragma once

#include "runtime/base/Multicast.h"
#include "runtime/math/Color.h"
#include "runtime/object/World.h"
#include "shared/ads/AdObjects.h"
#include "shared/ads/applovin/AdUnits.h"
#include "shared/models/ModelBase.h"

struct AdEvent;

namespace Ostrevan::Shared::Ads::Applovin {

class ApplovinBanner : public IBanner {
public:
    static inline PerWorld<AdUnits> adUnitsByPlacement;
    static constexpr Color backgroundColor{0, 0, 0, 0};
    static constexpr bool fixedAdaptiveBannerWidth = true; // the standard width, not the screen's

    // One banner, with what it earned since that was last reported.
    class AdHolder : public Models::ModelBase {
    public:
        explicit AdHolder(const std::string& adUnitId);

        const std::string& adUnitId() const { return *storageId; }
        bool active = false; // meant to be seen
        Multicast<float> heightListeners;
        int impressions = 0;
        double revenue = 0;

        float GetHeight() const; // now, in screen pixels; as last told where it cannot be measured
        void FireHeight();
        void FireHeightIfChanged();
        void ResetRevenues();

        std::string storageName() const override { return "ApplovinBanner.AdHolder"; }
        void Save() override;
        void Load() override;

    private:
        float height_ = 0; // as the listeners know it
    };

    ApplovinBanner();

    bool blocksLoading() const override { return false; }
    void Initialize() override;
    void Show(const std::string& placement) override;
    void Hide(const std::string& placement) override;
    bool IsActive(const std::string& placement) const override;
    bool ReadyToShow(const std::string& placement) const override;
    // Before the banner exists nothing is remembered.
    void AddHeightListener(const std::string& placement, HeightListener listener) override;
    void RemoveHeightListener(const std::string& placement, const HeightListener& listener) override;
    float GetHeight(const std::string& placement) const override;
    void TrackImpressions() override;
    // Empty for an ad unit that none has.
    static std::string GetPlacement(const std::string& adUnitId) {
        return adUnitsByPlacement->PlacementOf(adUnitId);
    }

private:
    AdHolder* Find(const std::string& placement) const;
    void Poll();
    void CreateBanners();
    void Create(const std::string& placement, const std::string& adUnit);
    void HandleRevenue(const AdEvent& event);

    std::map<std::string, std::unique_ptr<AdHolder>> adHoldersByPlacement_;
    bool bannersCreated_ = false;
    int pollCounter_ = 0;
};

} // namespace Ostrevan::Shared::Ads::Applovin
