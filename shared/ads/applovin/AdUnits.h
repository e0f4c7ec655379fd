// Which ad unit or slot of a service stands behind each placement, in the order in which they are tried. Set
// by the app before the mediation starts:
//   *ApplovinInterstitial::adUnitsByPlacement = {{"GameFinished", unit}};
#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Ostrevan::Shared::Ads::Applovin {

struct AdUnits : std::vector<std::pair<std::string, std::string>> {
    using vector::vector;

    // Empty if there is none.
    std::string UnitOf(const std::string& placement) const {
        for (const auto& [name, unit] : *this)
            if (name == placement) return unit;
        return {};
    }
    std::string PlacementOf(const std::string& adUnitId) const {
        for (const auto& [name, unit] : *this)
            if (unit == adUnitId) return name;
        return {};
    }
};

} // namespace Ostrevan::Shared::Ads::Applovin
