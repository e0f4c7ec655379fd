// Whether this person allows tracking across apps. This platform has no such question: asking grants it.
#pragma once

#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

namespace Ostrevan::Shared::Trackings {

class TrackingPrivacy {
public:
    static inline PerWorld<TrackingPrivacy> instance;

    bool trackingAuthorized = false;
    bool trackingAuthorizationRequestedInThisSession() const { return requested_; }
    // Once a run; the second time fails.
    Routine RequestTrackingAuthorizationCo();

private:
    bool requested_ = false;
};

} // namespace Ostrevan::Shared::Trackings
