/*
 * Creates a banner for each configured placement and keeps its visibility, height and earnings.
 * Once the wrapper is initialized, a poll that reschedules itself creates the banners when they
 * are allowed, tells listeners of changed heights and hides again what should not be seen.
 * Creation goes through the bid request first, so a placement has no holder until that has called
 * back; until then showing, hiding and listening change nothing for it. Paid events are added to
 * the holder and saved, and TrackImpressions reports and resets them.
 */
#include "shared/ads/applovin/ApplovinBanner.h"

#include "runtime/base/Text.h"
#include "runtime/draw/Drawing.h"
#include "runtime/services/WorldServices.h"
#include "shared/ads/AdsManager.h"
#include "shared/ads/applovin/ApplovinAmazon.h"
#include "shared/ads/applovin/ApplovinWrapper.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/ScreenUtil.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Ads::Applovin {

using Utils::ThreadUtil;

// ---- One banner ----

ApplovinBanner::AdHolder::AdHolder(const std::string& adUnitId) : ModelBase(adUnitId) { AdHolder::Load(); }

void ApplovinBanner::AdHolder::Load() {
    impressions = GetPrefInt("impressions");
    revenue = GetPrefDoubleWithIntFallback("revenue");
}
void ApplovinBanner::AdHolder::Save() {
    SetPrefInt("impressions", impressions);
    SetPrefDouble("revenue", revenue);
    ModelBase::Save();
}
void ApplovinBanner::AdHolder::ResetRevenues() {
    impressions = 0;
    revenue = 0;
    Save();
}

// Adds the safe area's min.y to the banner's height in pixels: density 2 and height 50 make 100,
// and a min.y of 30 makes 130. If measuring throws, the last told height is returned.
float ApplovinBanner::AdHolder::GetHeight() const {
    float height = height_;
    LogFailure([&] {
        const float banner = services->adverts->ScreenDensity() * services->adverts->BannerHeight(adUnitId());
        // The game has to make room for it.
        if (!(banner >= 0 && banner < drawing->ScreenSize().y / 2))
            throw std::range_error(Format("A banner cannot be {0} pixels high", banner));
        height = banner + Utils::ScreenUtil::safeArea().min.y;
    });
    return height;
}
void ApplovinBanner::AdHolder::FireHeight() { Utils::DelegateUtil::Invoke(heightListeners, height_); }
void ApplovinBanner::AdHolder::FireHeightIfChanged() {
    const float height = GetHeight();
    // The new height is stored before the listeners hear it, since FireHeight sends height_.
    if (std::exchange(height_, height) != height) FireHeight();
}

// ---- Making them ----

ApplovinBanner::ApplovinBanner() {
    services->adverts->Listen([this](const AdEvent& event) {
        if (event.kind == AdEvent::Kind::RevenuePaid && event.format == AdFormat::Banner)
            ThreadUtil::RunOnMainThread([this, event] { HandleRevenue(event); });
    });
}

void ApplovinBanner::Initialize() {
    ApplovinWrapper::instance->Initialize(
        [this] { ThreadUtil::CallLater(2, {this, &ApplovinBanner::Poll}); });
}

void ApplovinBanner::Poll() {
    // A failure in one round is logged and the next is still scheduled below, so polling goes on.
    LogFailure([&] {
        ++pollCounter_;
        // The switch is tested first, so bannersCreated_ stays false while banners are disabled,
        // and they are still made once they are allowed.
        if (!AdsManager::instance->disableBannersAndInterstitials && !std::exchange(bannersCreated_, true))
            CreateBanners();
        // Active banners are measured each round, the others hidden again in rounds 10, 20 and so
        // on.
        for (const auto& [placement, holder] : adHoldersByPlacement_)
            if (holder->active)
                holder->FireHeightIfChanged();
            else if (pollCounter_ % 10 == 0) // whatever may have made it visible
                services->adverts->HideBanner(holder->adUnitId());
    });
    ThreadUtil::CallLater(0.5f, {this, &ApplovinBanner::Poll});
}

void ApplovinBanner::CreateBanners() {
    for (const auto& [placement, adUnit] : *adUnitsByPlacement)
        if (adUnit.empty())
            Log::Info("ApplovinBanner no ad configured for " + placement);
        else
            ApplovinAmazonBanner::Load(placement, adUnit, [this, placement = placement, adUnit = adUnit] {
                // Creation runs on the main thread, whichever thread the bid's answer arrives on.
                // The names are captured by copy, because the loop may be over by then.
                ThreadUtil::RunOnMainThread([this, placement, adUnit] { Create(placement, adUnit); });
            });
}

void ApplovinBanner::Create(const std::string& placement, const std::string& adUnit) {
    // The holder loads the saved impressions and revenue of this ad unit, so earnings not yet
    // reported carry over.
    adHoldersByPlacement_[placement] = std::make_unique<AdHolder>(adUnit);
    AdMediation& adverts = *services->adverts;
    adverts.CreateBanner(adUnit);
    adverts.SetBannerBackground(adUnit, backgroundColor);
    if (fixedAdaptiveBannerWidth) adverts.SetBannerWidth(adUnit, adverts.IsTablet() ? 728 : 320);
}

// ---- Showing them ----

ApplovinBanner::AdHolder* ApplovinBanner::Find(const std::string& placement) const {
    const auto found = adHoldersByPlacement_.find(placement);
    return found == adHoldersByPlacement_.end() ? nullptr : found->second.get();
}

void ApplovinBanner::Show(const std::string& placement) {
    ApplovinWrapper::instance->UpdateUserConsent();
    AdHolder* holder = Find(placement);
    if (!holder) return;
    // What fails may be seen all the same: it is measured and hidden like any other.
    LogFailure([&] { services->adverts->ShowBanner(holder->adUnitId()); });
    // From now on the poll measures this banner. Listeners hear the last known height at once, 0
    // at first, and the measured one when a poll finds it changed.
    holder->active = true;
    holder->FireHeight();
}
void ApplovinBanner::Hide(const std::string& placement) {
    AdHolder* holder = Find(placement);
    if (!holder) return;
    LogFailure([&] { services->adverts->HideBanner(holder->adUnitId()); });
    holder->active = false;
}
bool ApplovinBanner::IsActive(const std::string& placement) const {
    const AdHolder* holder = Find(placement);
    return holder && holder->active;
}
bool ApplovinBanner::ReadyToShow(const std::string& placement) const { return Find(placement); }

void ApplovinBanner::AddHeightListener(const std::string& placement, HeightListener listener) {
    AdHolder* holder = Find(placement);
    if (!holder) return;
    holder->heightListeners += std::move(listener);
    holder->FireHeight();
}
void ApplovinBanner::RemoveHeightListener(const std::string& placement, const HeightListener& listener) {
    if (AdHolder* holder = Find(placement)) holder->heightListeners -= listener;
}
float ApplovinBanner::GetHeight(const std::string& placement) const {
    const AdHolder* holder = Find(placement);
    return holder ? holder->GetHeight() : 0;
}

// ---- Counting what they earn ----

void ApplovinBanner::HandleRevenue(const AdEvent& event) {
    // An ad unit in no placement yields an empty name, and the event is dropped if no holder goes
    // by it.
    AdHolder* holder = Find(GetPlacement(event.adUnit));
    if (!holder) return;
    holder->impressions = Models::OneMore(holder->impressions);
    // The impression counts even when the event has no info; just the revenue is then missing.
    if (event.info)
        holder->revenue += event.info->revenue;
    else
        Log::Warning("ApplovinBanner paid event adInfo is null");
    holder->Save();
}

void ApplovinBanner::TrackImpressions() {
    Log::Info("ApplovinBanner TrackImpressions");
    for (const auto& [placement, holder] : adHoldersByPlacement_) {
        Log::Info(Format("ApplovinBanner TrackImpressions {0}: {1}", placement, holder->impressions));
        if (holder->impressions > 0)
            Trackings::SharedTracking::instance->TrackBannerAdImpressions(
                ApplovinWrapper::TRACKING_NETWORK, placement, holder->impressions, holder->revenue);
        // Starts the next period from zero and saves it, so the same impressions are not reported
        // again.
        holder->ResetRevenues();
    }
}

} // namespace Ostrevan::Shared::Ads::Applovin
