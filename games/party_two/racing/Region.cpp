/*
 * Turns trigger contacts into the one surface that counts under a car. Region notes each of its
 * triggers that touches a RegionManager, and calls AddRegion at the first and RemoveRegion at the
 * last. The manager keeps the surfaces in order of entry, and UpdateRegion chooses currentRegion
 * after every change. The getters answer from that choice, or with defaults where there is none.
 */
#include "games/party_two/racing/Region.h"

#include "games/party_two/racing/Car.h"

namespace Ostrevan::Brisolas::Racing {

DESCRIBE(Region, Component) {
    FIELDS(regionType, movingDrag, stoppedDrag, trailColorStart, trailColorEnd, priority);
}
DESCRIBE(RegionManager, Component) { FIELDS(car); }

// ---- A surface of several triggers is entered once and left once ----

void Region::OnTriggerEntered(const Contact& contact) {
    auto manager = contact.other.object.Get<RegionManager>();
    if (!manager) return;
    // This has to be asked before the manager is added, or it would never be new. With two
    // triggers the list goes from {} to {m} to {m, m}, and only the first step calls AddRegion.
    const bool isNew = std::find(overlapping_.begin(), overlapping_.end(), manager) == overlapping_.end();
    overlapping_.push_back(manager);
    if (isNew) manager->AddRegion(*this);
}

void Region::OnTriggerLeft(const Contact& contact) {
    auto manager = contact.other.object.Get<RegionManager>();
    const auto found = std::find(overlapping_.begin(), overlapping_.end(), manager);
    if (!manager || found == overlapping_.end()) return;
    // Takes out one entry only; the others stand for triggers that still touch.
    overlapping_.erase(found);
    if (std::find(overlapping_.begin(), overlapping_.end(), manager) == overlapping_.end())
        manager->RemoveRegion(*this);
}

// ---- What a car drives on ----

void RegionManager::OnStarted() {
    // Copied once at the start, so later changes to the car's own values do not arrive here.
    defaultMovingDrag = car->defaultMovingDrag;
    defaultStoppedDrag = car->defaultStoppedDrag;
}

void RegionManager::AddRegion(Region& region) {
    regionsInContact.push_back(region);
    UpdateRegion();
}

void RegionManager::RemoveRegion(Region& region) {
    // Takes out one entry, the oldest, and does nothing if the surface is not listed.
    const auto found = std::find(regionsInContact.begin(), regionsInContact.end(), Ref<Region>(region));
    if (found != regionsInContact.end()) regionsInContact.erase(found);
    UpdateRegion();
}

// Of equals the one entered last.
void RegionManager::UpdateRegion() {
    // Chosen anew from the whole list, so leaving the top surface uncovers the one below.
    // Priorities 1, 2, 1 give the second, and 1, 1 the later one.
    currentRegion = nullptr;
    for (const Ref<Region>& region : regionsInContact)
        if (!currentRegion || region->priority >= currentRegion->priority) currentRegion = region;
}

RegionType RegionManager::GetRegionType() const {
    return currentRegion ? currentRegion->regionType : RegionType::TRACK;
}
float RegionManager::GetMovingDrag() const {
    return currentRegion ? currentRegion->movingDrag : defaultMovingDrag;
}
float RegionManager::GetStoppedDrag() const {
    return currentRegion ? currentRegion->stoppedDrag : defaultStoppedDrag;
}
Color RegionManager::GetTrailColorStart(Color defaultColor) const {
    return currentRegion ? currentRegion->trailColorStart : defaultColor;
}
Color RegionManager::GetTrailColorEnd(Color defaultColor) const {
    return currentRegion ? currentRegion->trailColorEnd : defaultColor;
}

} // namespace Ostrevan::Brisolas::Racing
