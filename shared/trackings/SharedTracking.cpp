/*
 * Starts the trackers one after another, each under its own LogFailure, so that one that throws is
 * logged and the next still gets its turn.
 */
#include "shared/trackings/SharedTracking.h"

#include "runtime/services/WorldServices.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Trackings {

void SharedTracking::Initialize(std::vector<TrackingType> trackingTypes) {
    bool broken = false;
    // If the device cannot say, `broken` stays false and no tracker is left out.
    LogFailure([&] { broken = services->device->AppSandbox() == DeviceFacts::Sandbox::Broken; });
    // Set before any tracker exists, so that a failing one is not tried again.
    if (instance->initialized_.exchange(true)) return;
    for (const TrackingType type : trackingTypes)
        LogFailure([&] {
            auto tracking = type();
            if (broken && !tracking->trackIfSandboxBroken()) return;
            // Stored before it starts: a tracker whose Initialize throws stays alive, along with
            // whatever it has subscribed by then.
            instance->trackings_.push_back(std::move(tracking));
            instance->trackings_.back()->Initialize();
        });
}

Routine SharedTracking::WaitForInitializedCo(float timeout) {
    Utils::WaitUntilWithTimeout ready(timeout, &SharedTracking::initialized);
    if (ready.keepWaiting()) co_await ready.Over();
}

} // namespace Ostrevan::Shared::Trackings
