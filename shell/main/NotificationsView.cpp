/*
 * Turns the reminders from the content into schedules, taking the delay from each one's name. A
 * reminder whose name gives no usable hours is logged and left out, and the others still go
 * through.
 */
#include "shell/main/NotificationsView.h"

#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"
#include "shared/log/Log.h"

#include <cctype>

namespace Ostrevan::Brisola::Main {

DESCRIBE(Ostrevan::Brisola::Main::NotificationsView, Shared::Notifications::NotificationsViewBase) {
    FIELDS(notifications);
}
DESCRIBE(Ostrevan::Vazaziri::Views::KelvaroNotificationsView, Ostrevan::Brisola::Main::NotificationsView) {}

// The hours in "Notification_24"; none in any other name.
static std::optional<int> HoursOf(std::string_view name) {
    static constexpr std::string_view prefix = "Notification_";
    // 2147483647 / 3600 gives 596523 hours, the largest count whose seconds still fit an int.
    static constexpr int most = std::numeric_limits<int>::max() / 3600; // the delay is in seconds
    if (!name.starts_with(prefix)) return {};
    name.remove_prefix(prefix.size());
    const auto hours = AsNumber<int>(name);
    // The first character must be a digit, which rules out a sign as in "Notification_-5". It is
    // read only once a number has been found.
    return hours && *hours <= most && std::isdigit(name[0]) ? hours : std::nullopt;
}

std::vector<NotificationsView::NotificationSchedule> NotificationsView::notificationSchedules() {
    std::vector<NotificationSchedule> schedules;
    for (const Reminder& reminder : notifications) {
        // "Notification_24" becomes "hours_24" with a delay of 86400 seconds. Two reminders with
        // equal hours would share an id.
        if (const auto hours = HoursOf(reminder.name))
            schedules.push_back(
                {"hours_" + std::to_string(*hours), *hours * 3600, reminder.text.GetStringaTradotta()});
        else
            Shared::Log::Error("Invalid notification name: " + reminder.name);
    }
    return schedules;
}

} // namespace Ostrevan::Brisola::Main
