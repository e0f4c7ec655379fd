#include "shared/notifications/LocalNotifications.h"

#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"

#include <nlohmann/json.hpp>

namespace Ostrevan::Shared::Notifications {

using Json = nlohmann::ordered_json;

std::string NotificationDescriptor::ToJsonString(bool includeId) const {
    Json json = {{"key", key}};
    if (includeId) json["id"] = id;
    // Bytes that are not valid UTF-8 are replaced; by default dump would throw on them.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::optional<NotificationDescriptor> NotificationDescriptor::FromJsonString(const std::string& text) {
    // Without exceptions, broken text gives a discarded value, which the object check below turns
    // away.
    const Json json = Json::parse(text, nullptr, false);
    // The order matters: reading a missing key from a constant object is undefined, so contains
    // has to come first.
    if (!json.is_object() || !json.contains("key") || !json["key"].is_string()) return std::nullopt;
    const auto id = json.find("id");
    // An id that is missing or no integer becomes 0: {"key":"k"} reads as 0/k.
    return NotificationDescriptor{id != json.end() && id->is_number_integer() ? id->get<int>() : 0,
                                  json["key"]};
}

// ---- The device's ----

AndroidLocalNotificationsService::AndroidLocalNotificationsService() {
    // The channel has to exist before CreateNotification names it. A failure here leaves the
    // constructor, and the manager then takes the dummy.
    constexpr int DEFAULT_IMPORTANCE = 3;
    services->notifications->AddChannel(CHANNEL_ID, "Play Reminder", "Reminds you to play the game again.",
                                        DEFAULT_IMPORTANCE);
}

void AndroidLocalNotificationsService::AskForPermission() {
    permissionGranted_ = services->notifications->AskPermission();
}

void AndroidLocalNotificationsService::CreateNotification(const NotificationDescriptor& descriptor,
                                                          const std::string& title, const std::string& text,
                                                          int delaySeconds) {
    Notification notification;
    notification.channel = CHANNEL_ID;
    notification.title = title;
    notification.text = text;
    notification.smallIcon = SMALL_ICON;
    notification.largeIcon = LARGE_ICON;
    notification.accent = Color::Hex(0x00C4ED);
    notification.delay = delaySeconds;
    // With the id, so that NotificationsViewBase can tell one tap from another when this text
    // comes back.
    notification.data = descriptor.ToJsonString(true);
    services->notifications->Schedule(notification);
}

std::optional<NotificationDescriptor>
AndroidLocalNotificationsService::GetNotificationDescriptorOnEnterGame() {
    const auto data = services->notifications->OpenedBy();
    // None both when no notification opened the app and when its text has no usable key.
    return data ? NotificationDescriptor::FromJsonString(*data) : std::nullopt;
}

void AndroidLocalNotificationsService::ClearAllNotifications() { services->notifications->ClearShown(); }
void AndroidLocalNotificationsService::CancelAllNotifications() {
    services->notifications->CancelScheduled();
}

// ---- Whichever there is ----

LocalNotificationsManager::LocalNotificationsManager() {
    // Either way service_ is set afterwards, so the other methods use it unchecked.
    if (!LogFailure([&] { service_ = std::make_unique<AndroidLocalNotificationsService>(); }))
        service_ = std::make_unique<DummyLocalNotificationsService>();
}

void LocalNotificationsManager::AskForPermission() {
    // The flag is set before the service is asked, so a second call does nothing, even after a
    // refusal.
    if (!std::exchange(askedForPermission_, true)) service_->AskForPermission();
}

void LocalNotificationsManager::CreateNotification(const NotificationDescriptor& descriptor,
                                                   const std::string& title, const std::string& text,
                                                   int delaySeconds) {
    // This checks that permission was asked for, not that it was given; NotificationsViewBase
    // waits for permissionGranted() itself.
    if (!askedForPermission_) return Log::Warning("Never asked for permission!");
    service_->CreateNotification(descriptor, title, text, delaySeconds);
}

} // namespace Ostrevan::Shared::Notifications
