// Counts how the app is used: sessions, days, and the time in the foreground. A short trip to the background
// belongs to the session, even when the app was ended there and started again.
#pragma once

#include "runtime/object/World.h"
#include "shared/models/ModelBase.h"
#include "shared/trackings/Tracking.h"

namespace Ostrevan::Shared::Trackings {

class SessionTracking : public Models::ModelBase, public ITracking {
public:
    // The started tracker; none before.
    static inline PerWorld<SessionTracking*> instance;

    bool trackIfSandboxBroken() const override { return true; }
    void Initialize() override;
    void OnApplicationPause(bool pause);

    DateTime sessionStartedAt() const { return sessionStartedAt_; } // UTC, moved on by every short pause
    DateTime sessionEndedAt() const { return sessionEndedAt_; }     // UTC; never, while in the foreground
    int activeDaysInARow() const { return activeDaysInARow_; }
    int totalDaysActive() const { return totalDaysActive_; }
    int sessionsCount() const { return sessionsCount_; }
    int daysSinceLastSession() const { return daysSinceLastSession_; }
    float pausedSecondsSinceStartup() const { return pausedSecondsSinceStartup_; }
    float activeSecondsSinceStartup() const;
    int sessionLength() const; // whole seconds

    // No adverts until the next session begins: a thank-you for a good rating.
    void ActivateNoAdsInSession() { noAdsInSessionNumber_ = sessionsCount_; }
    bool noAdsInSession() const { return noAdsInSessionNumber_ == sessionsCount_; }

    std::string storageName() const override { return "SessionTracking"; }
    void Save() override;
    void Load() override;

private:
    void StartSession();

    DateTime sessionStartedAt_, sessionEndedAt_;
    int activeDaysInARow_ = 0, totalDaysActive_ = 0, sessionsCount_ = 0, daysSinceLastSession_ = 0;
    float pausedSecondsSinceStartup_ = 0;
    double pausedAtRealtimeSinceStartup_ = 0;
    int noAdsInSessionNumber_ = 0;
};

} // namespace Ostrevan::Shared::Trackings
