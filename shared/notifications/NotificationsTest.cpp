/*
 * Runs the reminders in a test world and counts what the notification service was told. The cases
 * cover the rhythm of the sets, a tap that waits for tracking, a device without notifications, and
 * the JSON of the descriptor. World time moves only as the tests run it, so the seconds in them
 * follow from the intervals in NotificationsViewBase.
 */
#include "runtime/object/Describe.h"
#include "shared/TestWorld.h"
#include "shared/notifications/LocalNotifications.h"
#include "shared/notifications/NotificationsViewBase.h"
#include "shared/trackings/SharedTracking.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Notifications {

class Reminders : public NotificationsViewBase {
public:
    // One day and seven days, in seconds; two items, so each set uses up two ids.
    std::vector<NotificationSchedule> notificationSchedules() override {
        return {{"day", 86400, "Another round?"}, {"week", 604800, "We miss you"}};
    }
};
DESCRIBE(Reminders, NotificationsViewBase) {}

namespace {
TEST(Notifications, AreLeftAnewEveryTenMinutes) {
    TestWorld world;
    Object::Create("Reminders").Add<Reminders>();
    world.RunFor(100);
    EXPECT_EQ(Count(world.Told(), "notifications.scheduled"), 0); // nobody was asked
    LocalNotificationsManager::instance->AskForPermission();
    world.RunFor(5);
    // Kept in a variable because Told() gives only what is new since the last call.
    const std::string first = world.Told();
    EXPECT_EQ(Count(first, "notifications.cancelled"), 1);
    EXPECT_EQ(Count(first, "notifications.scheduled"), 2);
    EXPECT_EQ(Count(first, R"({"key":"day","id":1})"), 1);
    EXPECT_EQ(Count(first, R"({"key":"week","id":2})"), 1);

    // The next set is due about 600 seconds after the first, at about 700. The two returns, at
    // about 105 and 195, leave that time alone.
    for (int i = 0; i < 2; ++i) { // coming back brings no set of its own
        world.SetPaused(true);
        world.SetPaused(false);
        world.RunFor(90);
    }
    EXPECT_EQ(Count(world.Told(), "notifications.scheduled"), 0);
    // The last return restarted the checks at about 195, one every 60 seconds, so the one at about
    // 735 is the first past 700. Its first reminder gets id 3, after 1 and 2.
    world.RunFor(500);
    EXPECT_EQ(Count(world.Told(), R"({"key":"day","id":3})"), 1);
}

TEST(Notifications, ATapIsToldOnce) {
    TestWorld world;
    services->answers.Tell(R"(notifications.opened {"key":"day","id":7})");
    std::string clicked;
    // Keys are appended, so a tap told twice would read "dayday".
    Trackings::SharedTracking::instance->OnNotificationClick +=
        [&](const std::string& key) { clicked += key; };
    Object::Create("Reminders").Add<Reminders>();
    world.RunFor(1);
    world.SetPaused(true); // before anybody could take it
    world.SetPaused(false);
    // Tracking has not started, so the tap is still waiting and its id not yet marked as told.
    EXPECT_EQ(clicked, "");
    Trackings::SharedTracking::Initialize({});
    world.RunFor(1);
    world.SetPaused(true);
    world.SetPaused(false);
    world.RunFor(1);
    EXPECT_EQ(clicked, "day");
}

TEST(Notifications, DoNothingWhereThereAreNone) {
    TestWorld world;
    // Has to be set before the manager is first used, since its constructor adds the channel.
    services->answers.Tell("notifications.channel fail no support");
    LocalNotificationsManager& manager = *LocalNotificationsManager::instance;
    manager.CreateNotification({1, "key"}, "title", "text", 1);
    EXPECT_EQ(Count(world.Lines(), "Warning:Never asked for permission!"), 1);
    manager.AskForPermission();
    manager.CreateNotification({1, "key"}, "title", "text", 1);
    // The dummy grants permission as soon as it is asked, yet schedules nothing.
    EXPECT_TRUE(manager.permissionGranted());
    EXPECT_EQ(Count(world.Told(), "notifications.scheduled"), 0);
}

TEST(Notifications, ReadOnlyWhatHasAKey) {
    EXPECT_EQ((NotificationDescriptor{3, "k"}.ToJsonString(false)), R"({"key":"k"})");
    EXPECT_EQ(NotificationDescriptor::FromJsonString(R"({"key":"k"})")->ToString(), "0/k");
    // These fail for different reasons: no JSON, no object, no key, or a key that is not a string.
    for (const char* text : {"", "oops", "[]", R"({"id":3})", R"({"key":3})"})
        EXPECT_FALSE(NotificationDescriptor::FromJsonString(text)) << text;
}
} // namespace
} // namespace Ostrevan::Shared::Notifications
