/*
 * Sets both flags in one step and ends without waiting for a frame.
 */
#include "shared/trackings/TrackingPrivacy.h"

namespace Ostrevan::Shared::Trackings {

Routine TrackingPrivacy::RequestTrackingAuthorizationCo() {
    if (requested_) throw std::logic_error("RequestTrackingAuthorization called twice in this session!");
    trackingAuthorized = requested_ = true;
    // Without this the function would be no coroutine.
    co_return;
}

} // namespace Ostrevan::Shared::Trackings
