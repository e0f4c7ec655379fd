// What the ad facade asks of a provider's adverts. A placement is a name that the app gives to an occasion,
// such as "GameFinished".
#pragma once

#include "runtime/base/Callback.h"

#include <string>

namespace Ostrevan::Shared::Ads {

// Receives whether the advert was seen to its end (for a rewarded one: whether the reward was earned), and a
// word on why not.
using ShowCallback = Callback<void(bool success, const std::string& info)>;
// Receives the banner's height in screen pixels.
using HeightListener = Callback<void(float height)>;

class IBanner {
public:
    virtual ~IBanner() = default;
    virtual bool blocksLoading() const = 0;
    virtual void Hide(const std::string& placement) = 0;
    virtual void Initialize() = 0;
    virtual bool IsActive(const std::string& placement) const = 0;
    virtual void Show(const std::string& placement) = 0;
    virtual void TrackImpressions() = 0;
    virtual void AddHeightListener(const std::string& placement, HeightListener listener) = 0;
    virtual void RemoveHeightListener(const std::string& placement, const HeightListener& listener) = 0;
    virtual float GetHeight(const std::string& placement) const = 0;
    virtual bool ReadyToShow(const std::string& placement) const = 0;
};

class IFullScreenAd {
public:
    virtual ~IFullScreenAd() = default;
    virtual bool blocksLoading() const = 0;
    virtual bool showing() const = 0;
    virtual void Initialize() = 0;
    virtual void Show(const std::string& placement, ShowCallback callback) = 0;
    virtual bool IsReady(const std::string& placement) const = 0;
    virtual void TrackNotReady(const std::string& placement) = 0;
};
using IInterstitial = IFullScreenAd;
using IRewardedAd = IFullScreenAd;

} // namespace Ostrevan::Shared::Ads
