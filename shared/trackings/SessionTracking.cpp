/*
 * Decides at each return to the foreground whether the old session goes on or a new one begins,
 * and keeps the counts of sessions and days. A start of the app is handled like a return, so the
 * stored end of the last session decides there too. An empty end means that the app is in the
 * foreground. Every change is saved at once, because a run may end in the background without
 * further notice.
 */
#include "shared/trackings/SessionTracking.h"

#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/Now.h"
#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Shared::Trackings {

using Models::OneMore;
using Utils::UtcNow;

// Who closes the app leaves it as by going to the background; without this every run would look like a crash.
class SessionEnd : public Component {
public:
    void OnAppQuits() override {
        SessionTracking* tracking = *SessionTracking::instance;
        // If the app is in the background already, its end is known, and a second call would move
        // it on to the moment of quitting.
        if (tracking && tracking->sessionEndedAt() == DateTime()) tracking->OnApplicationPause(true);
    }
};
DESCRIBE(SessionEnd, Component) {}

void SessionTracking::Initialize() {
    if (*instance) throw std::logic_error("Cannot have more than 1 instance!");
    instance = this;
    // Has to come before the call below, which compares the stored end with the present.
    Load();
    SharedTracking::instance->OnApplicationPause += {this, &SessionTracking::OnApplicationPause};
    Utils::ThreadUtil::host().object.Add<SessionEnd>();
    OnApplicationPause(false);
}

// Expects pauses and returns to take turns: a return without a pause before it finds no end and
// starts another session.
void SessionTracking::OnApplicationPause(bool pause) {
    Log::Info(Format("SessionTracking: TrackApplicationPause: {0}", pause));
    const DateTime now = UtcNow();
    if (pause) {
        Log::Info(Format("SessionTracking: Session length [s]: {0}", sessionLength()));
        sessionEndedAt_ = now;
        pausedAtRealtimeSinceStartup_ = Utils::RealtimeSinceStartup();
    } else {
        // 0 stands for no pause in this run, as at the first call from Initialize.
        if (pausedAtRealtimeSinceStartup_ != 0) {
            const double paused = Utils::RealtimeSinceStartup() - pausedAtRealtimeSinceStartup_;
            pausedSecondsSinceStartup_ += float(paused);
            pausedAtRealtimeSinceStartup_ = 0;
            Log::Info(Format("SessionTracking: Paused for [s]: {0:0.00}", paused));
        }
        const double gap = now - sessionEndedAt_;
        // Also true when the last run ended in the foreground without a pause, since the empty end
        // was saved. The gap means nothing then, so this check comes first.
        if (sessionEndedAt_ == DateTime()) {
            Log::Info("SessionTracking: Starting first session after install.");
            StartSession();
        } else if (gap < 300) {
            Log::Info(Format("SessionTracking: Resuming session with pause of [s]: {0}", gap));
            // Moving the start by the gap keeps the pause out of the session length: started at 0,
            // left at 100 and back at 160, it now starts at 60 and is still 100 long.
            sessionStartedAt_ = sessionStartedAt_ + gap;
        } else {
            Log::Info("SessionTracking: Starting new session after abscence.");
            StartSession();
        }
        sessionEndedAt_ = DateTime();
    }
    Save();
}

void SessionTracking::StartSession() {
    sessionsCount_ = OneMore(sessionsCount_);
    // Needs the start of the previous session, so it must run before sessionStartedAt_ is set
    // below.
    daysSinceLastSession_ = Utils::LocalNow().DaysSince(Utils::ToLocal(sessionStartedAt_));
    if (daysSinceLastSession_ > 0) {
        totalDaysActive_ = OneMore(totalDaysActive_);
        // A session on the next day lengthens the row; after three days it starts again at 1.
        // Another session on the same day changes neither count.
        activeDaysInARow_ = daysSinceLastSession_ == 1 ? OneMore(activeDaysInARow_) : 1;
    }
    sessionStartedAt_ = UtcNow();
    // Comes last, so that listeners read the new counts.
    SharedTracking::instance->TrackStartSession();
}

float SessionTracking::activeSecondsSinceStartup() const {
    // A pause is taken off only once it is over.
    return float(Utils::RealtimeSinceStartup() - pausedSecondsSinceStartup_);
}
int SessionTracking::sessionLength() const {
    // Converting a double outside the range of int is undefined, so the value is held to int's
    // limits first.
    return int(std::clamp(UtcNow() - sessionStartedAt_, -2147483648.0, 2147483647.0));
}

void SessionTracking::Save() {
    SetPrefDateTime("sessionStartedAt", sessionStartedAt_);
    SetPrefDateTime("sessionEndeddAt", sessionEndedAt_); // spelled so in every stored file
    SetPrefInt("activeDaysInARow", activeDaysInARow_);
    SetPrefInt("totalDaysActive", totalDaysActive_);
    SetPrefInt("sessionsCount", sessionsCount_);
    ModelBase::Save();
}

void SessionTracking::Load() {
    sessionStartedAt_ = GetPrefDateTime("sessionStartedAt");
    sessionEndedAt_ = GetPrefDateTime("sessionEndeddAt");
    activeDaysInARow_ = GetPrefInt("activeDaysInARow");
    totalDaysActive_ = GetPrefInt("totalDaysActive");
    sessionsCount_ = GetPrefInt("sessionsCount");
}

} // namespace Ostrevan::Shared::Trackings
