// Reminds people to come back: while the app runs, it keeps leaving a fresh set of reminders on the device.
// The app derives from it and says which.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

#include <set>
#include <string>
#include <vector>

namespace Ostrevan::Shared::Notifications {

class NotificationsViewBase : public Component {
public:
    static constexpr int SCHEDULE_INTERVAL = 600;     // seconds from one set to the next
    static constexpr int INITIAL_SCHEDULE_DELAY = 10; // at least, after a start or a return to the app

    struct NotificationSchedule {
        std::string key; // told to analytics when it is tapped
        int delay = 0;   // seconds from now
        std::string text;
    };

    // Asked anew for every set.
    virtual std::vector<NotificationSchedule> notificationSchedules() = 0;

    void OnStarted() override { InitOnEnterGame(); }
    void OnAppPaused(bool paused) override {
        if (!paused) InitOnEnterGame();
    }

private:
    void InitOnEnterGame();
    Routine TrackClick();
    Routine Schedule();
    Routine ScheduleAll();

    int incrementalId_ = 0;
    std::set<int> trackedIds_; // one tap is told once, however often the app comes back
    double nextScheduleAt_ = 0;
    RoutineHandle clickTracking_, scheduler_, scheduleAll_;
};

} // namespace Ostrevan::Shared::Notifications
