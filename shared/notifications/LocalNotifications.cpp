#include "shared/notifications/LocalNotifications.h"

#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"

#include <nlohmann/json.hpp>

namespace Ostrevan::Shared::Notifications {

using Json = nlohmann::ordered_json;

std::string NotificationDescriptor::ToJsonString(bool includeId) const {
    Json json = {{"key", key}};
    if (includeId) json["id"] = id;
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::optional<NotificationDescriptor> NotificationDescriptor::FromJsonString(const std::string& text) {
    const Json json = Json::parse(text, nullptr, false);
    if (!json.is_object() || !json.contains("key") || !json["key"].is_string()) return std::nullopt;
    const auto id = json.find("id");
    return NotificationDescriptor{id != json.end() && id->is_number_integer() ? id->get<int>() : 0,
                                  json["key"]};
}

namespace {
class AndroidLocalNotificationsService : public ILocalNotificationsService {
public:
    static constexpr const char* CHANNEL_ID = "PlayReminder";

    AndroidLocalNotificationsService() {
        constexpr int DEFAULT_IMPORTANCE = 3;
        services->notifications->AddChannel(CHANNEL_ID, "Play Reminder",
                                            "Reminds you to play the game again.", DEFAULT_IMPORTANCE);
    }
    bool permissionGranted() const override { return permissionGranted_; }
    void AskForPermission() override { permissionGranted_ = services->notifications->AskPermission(); }
    void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                            const std::string& text, int delaySeconds) override {
        Notification notification;
        notification.channel = CHANNEL_ID;
        notification.title = title;
        notification.text = text;
        notification.smallIcon = "notification_icon_small";
        notification.largeIcon = "notification_icon_large";
        notification.accent = Color::Hex(0x00C4ED);
        notification.delay = delaySeconds;
        notification.data = descriptor.ToJsonString(true);
        services->notifications->Schedule(notification);
    }
    std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() override {
        const auto data = services->notifications->OpenedBy();
        return data ? NotificationDescriptor::FromJsonString(*data) : std::nullopt;
    }
    void ClearAllNotifications() override { services->notifications->ClearShown(); }
    void CancelAllNotifications() override { services->notifications->CancelScheduled(); }

private:
    bool permissionGranted_ = false;
};

class DummyLocalNotificationsService : public ILocalNotificationsService {
public:
    bool permissionGranted() const override { return permissionGranted_; }
    void AskForPermission() override { permissionGranted_ = true; }
    void CreateNotification(const NotificationDescriptor&, const std::string&, const std::string&,
                            int) override {}
    std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() override {
        return std::nullopt;
    }
    void ClearAllNotifications() override {}
    void CancelAllNotifications() override {}

private:
    bool permissionGranted_ = false;
};
} // namespace

LocalNotificationsManager::LocalNotificationsManager() {
    if (!LogFailure([&] { service_ = std::make_unique<AndroidLocalNotificationsService>(); }))
        service_ = std::make_unique<DummyLocalNotificationsService>();
}

void LocalNotificationsManager::AskForPermission() {
    if (!std::exchange(askedForPermission_, true)) service_->AskForPermission();
}

void LocalNotificationsManager::CreateNotification(const NotificationDescriptor& descriptor,
                                                   const std::string& title, const std::string& text,
                                                   int delaySeconds) {
    if (!askedForPermission_) return Log::Warning("Never asked for permission!");
    service_->CreateNotification(descriptor, title, text, delaySeconds);
}

} // namespace Ostrevan::Shared::Notifications
