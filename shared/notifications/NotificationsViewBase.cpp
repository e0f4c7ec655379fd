/*
 * Tells analytics about the tap that opened the app, and renews the reminders while the app runs.
 * Each start or return restarts two routines, one for the tap and one that checks whether a new
 * set is due. A due set runs in a third routine, which removes the old reminders before it creates
 * new ones. The next due time and the ids already told outlive these restarts.
 */
#include "shared/notifications/NotificationsViewBase.h"

#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "shared/notifications/LocalNotifications.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/Now.h"

namespace Ostrevan::Shared::Notifications {

using Trackings::SharedTracking;
using Utils::RealtimeSinceStartup;

DESCRIBE(NotificationsViewBase, Component) {}

void NotificationsViewBase::InitOnEnterGame() {
    Log::Info("NotificationsView InitOnEnterGame");
    LogFailure([&] {
        // An older wait has passed the check of trackedIds_ already, so left running it could tell
        // the same tap again.
        clickTracking_.Stop();
        clickTracking_ = Run(TrackClick());
        scheduler_.Stop();
        // A return never brings a set forward, only puts it off: with a set due at 610, a return
        // at 300 keeps 610, and one at 700 makes it 710.
        nextScheduleAt_ = std::max(nextScheduleAt_, RealtimeSinceStartup() + INITIAL_SCHEDULE_DELAY);
        scheduler_ = Run(Schedule());
    });
}

Routine NotificationsViewBase::TrackClick() {
    const auto descriptor = LocalNotificationsManager::instance->GetNotificationDescriptorOnEnterGame();
    if (!descriptor || trackedIds_.contains(descriptor->id)) co_return;
    Log::Info("Clicked on notification " + descriptor->ToString());
    co_await SharedTracking::WaitForInitializedCo(60);
    // The wait can end without tracking being ready. The id then stays unmarked, and the next
    // return tries again.
    if (!SharedTracking::initialized()) co_return;
    trackedIds_.insert(descriptor->id); // not before, as a pause stops the wait
    SharedTracking::instance->TrackNotificationClick(descriptor->key);
}

Routine NotificationsViewBase::Schedule() {
    while (!LocalNotificationsManager::instance->permissionGranted()) co_await NextFrame();
    while (true) {
        LogFailure([&] {
            // Leaves only the lambda; the loop goes on to its next check.
            if (RealtimeSinceStartup() < nextScheduleAt_) return;
            Log::Info("Scheduling notifications");
            // Moved on before the work starts, so a set that fails is not tried again until the
            // next interval.
            nextScheduleAt_ = RealtimeSinceStartup() + SCHEDULE_INTERVAL;
            scheduleAll_.Stop();
            scheduleAll_ = Run(ScheduleAll());
        });
        // A check every 60 seconds, so a set can come up to a minute late.
        co_await Seconds(SCHEDULE_INTERVAL / 10);
    }
}

// With a breath after each call, which may take the device a moment.
Routine NotificationsViewBase::ScheduleAll() {
    constexpr float BREATH = 0.3f;
    Log::Info("Get LocalNotificationsManager");
    LocalNotificationsManager& manager = *LocalNotificationsManager::instance;
    co_await Seconds(BREATH);
    Log::Info("Cancel All Notifications");
    // Must come before the new reminders are created, or it would take them away too.
    manager.CancelAllNotifications();
    co_await Seconds(BREATH);
    Log::Info("Clear All Notifications");
    manager.ClearAllNotifications();
    co_await Seconds(BREATH);
    for (const NotificationSchedule& item : notificationSchedules()) {
        // Each reminder has its own guard, so one that fails does not keep back the rest. The wait
        // stays outside, as a lambda cannot suspend the routine around it.
        LogFailure([&] {
            const NotificationDescriptor descriptor{++incrementalId_, item.key};
            Log::Info("Create Notification " + item.key);
            manager.CreateNotification(descriptor, services->device->AppName(), item.text, item.delay);
        });
        co_await Seconds(BREATH);
    }
}

} // namespace Ostrevan::Shared::Notifications
