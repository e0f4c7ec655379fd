// The ground that cars drive on. Where nothing else lies it is track, as the car itself describes it.
#pragma once

#include "games/common/Game.h"
#include "runtime/base/EnumNames.h"

namespace Ostrevan::Brisolas::Racing {

enum class RegionType { TRACK, GRASS, WATER };
ENUM_NAMES(RegionType, TRACK, GRASS, WATER)

class Car;
class RegionManager;

// A surface, made of one trigger or several.
class Region : public Component {
public:
    RegionType regionType = RegionType::TRACK;
    float movingDrag = 0, stoppedDrag = 0; // while a car accelerates, and while it does not
    Color trailColorStart, trailColorEnd;
    int priority = 0; // the highest counts where surfaces overlap

    void OnTriggerEntered(const Contact& contact) override;
    void OnTriggerLeft(const Contact& contact) override;

private:
    std::vector<Ref<RegionManager>> overlapping_; // once for each trigger of this surface
};

// Knows what a car drives on. It sits beside a small trigger below the car's middle.
class RegionManager : public Component {
public:
    Ref<Car> car;
    std::vector<Ref<Region>> regionsInContact; // the latest last
    Ref<Region> currentRegion;                 // none is plain track

    void AddRegion(Region& region);
    void RemoveRegion(Region& region);
    void UpdateRegion();

    RegionType GetRegionType() const;
    float GetMovingDrag() const;
    float GetStoppedDrag() const;
    Color GetTrailColorStart(Color defaultColor) const;
    Color GetTrailColorEnd(Color defaultColor) const;

    void OnStarted() override;

private:
    float defaultMovingDrag = 0, defaultStoppedDrag = 0;
};

} // namespace Ostrevan::Brisolas::Racing
