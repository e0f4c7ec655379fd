// The reminders that invite people back to the table. Each is named after its hours:
//
//   NotificationsView:
//     notifications:
//     - {name: Notification_24, text: {en: Time for a rematch!, it: È ora della rivincita!}}
#pragma once

#include "framework/text/StringaTradotta.h"
#include "shared/notifications/NotificationsViewBase.h"

namespace Ostrevan::Brisola::Main {

class NotificationsView : public Shared::Notifications::NotificationsViewBase {
public:
    struct Reminder {
        std::string name;
        StringaTradotta text;
    };
    std::vector<Reminder> notifications;

    std::vector<NotificationSchedule> notificationSchedules() override;
};
RECORD_FIELDS(NotificationsView::Reminder, name, text)

} // namespace Ostrevan::Brisola::Main

// The same for the sibling app.
namespace Ostrevan::Vazaziri::Views {

class KelvaroNotificationsView : public Brisola::Main::NotificationsView {};

} // namespace Ostrevan::Vazaziri::Views
