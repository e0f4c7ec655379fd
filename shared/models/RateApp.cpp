/*
 * Counts the occasions to ask for a rating, in all and within a session, and lets the subclass's
 * ShouldAskNow decide from them. Trigger stores the counts on each occasion it counts, and the
 * constructor in the header reads them back.
 */
#include "shared/models/RateApp.h"

#include "shared/trackings/SessionTracking.h"

namespace Ostrevan::Shared::Models {

bool RateApp::Trigger() {
    if (rated || disliked) return false;
    // With the default limit of 3, an occasion after the third ask returns here and is not even
    // counted.
    if (maxRateCount() > 0 && askedCount >= maxRateCount()) return false;
    triggersCount = OneMore(triggersCount);
    const auto* tracking = *Trackings::SessionTracking::instance;
    const int session = tracking ? tracking->sessionsCount() : 0;
    triggersInSessionCount = session == lastTriggerInSession ? OneMore(triggersInSessionCount) : 1;
    lastTriggerInSession = session;
    // Comes after the counting, so the first occasion of a session is seen with
    // triggersInSessionCount at 1.
    const bool ask = ShouldAskNow();
    if (ask) askedCount = OneMore(askedCount);
    Save();
    return ask;
}

void RateApp::Save() {
    SetPrefInt("askedCount", askedCount);
    SetPrefBool("disliked", disliked);
    SetPrefInt("lastTriggerInSession", lastTriggerInSession);
    SetPrefInt("triggersCount", triggersCount);
    SetPrefInt("triggersInSessionCount", triggersInSessionCount);
    SetPrefBool("rated", rated);
    ModelBase::Save();
}

void RateApp::Load() {
    askedCount = GetPrefInt("askedCount");
    disliked = GetPrefBool("disliked");
    lastTriggerInSession = GetPrefInt("lastTriggerInSession");
    triggersCount = GetPrefInt("triggersCount");
    triggersInSessionCount = GetPrefInt("triggersInSessionCount");
    rated = GetPrefBool("rated");
}

} // namespace Ostrevan::Shared::Models
