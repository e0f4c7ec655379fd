// Notifications that the app leaves on the device for later.
#pragma once

#include "runtime/object/World.h"

#include <optional>
#include <string>

namespace Ostrevan::Shared::Notifications {

// Travels with a notification as JSON and comes back when a tap on it opens the app.
struct NotificationDescriptor {
    int id = 0;
    std::string key;

    std::string ToJsonString(bool includeId) const;
    // None for a text without a key.
    static std::optional<NotificationDescriptor> FromJsonString(const std::string& text);
    std::string ToString() const { return std::to_string(id) + "/" + key; }
};

class ILocalNotificationsService {
public:
    virtual ~ILocalNotificationsService() = default;
    virtual bool permissionGranted() const = 0;
    virtual void AskForPermission() = 0;
    virtual void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                                    const std::string& text, int delaySeconds) = 0;
    // Of the notification that last opened the app.
    virtual std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() = 0;
    virtual void ClearAllNotifications() = 0;  // those on display
    virtual void CancelAllNotifications() = 0; // those to come
};

class AndroidLocalNotificationsService : public ILocalNotificationsService {
public:
    static constexpr const char* CHANNEL_ID = "PlayReminder";
    // The app brings both pictures (shell/art).
    static constexpr const char* SMALL_ICON = "notification_icon_small";
    static constexpr const char* LARGE_ICON = "notification_icon_large";

    // Throws where the device has no notifications.
    AndroidLocalNotificationsService();

    bool permissionGranted() const override { return permissionGranted_; }
    void AskForPermission() override;
    void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                            const std::string& text, int delaySeconds) override;
    std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() override;
    void ClearAllNotifications() override;
    void CancelAllNotifications() override;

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
    void CancelNotification(int /*id*/) {}

private:
    bool permissionGranted_ = false;
};

class LocalNotificationsManager {
public:
    static inline PerWorld<LocalNotificationsManager> instance;

    // Where the device has no notifications, nothing happens below.
    LocalNotificationsManager();

    // Asked once a run. What people answer later counts from the next run on.
    void AskForPermission();
    bool permissionGranted() const { return service_->permissionGranted(); }
    // Only after the permission was asked for.
    void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                            const std::string& text, int delaySeconds);
    std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() {
        return service_->GetNotificationDescriptorOnEnterGame();
    }
    void ClearAllNotifications() { service_->ClearAllNotifications(); }
    void CancelAllNotifications() { service_->CancelAllNotifications(); }

private:
    std::unique_ptr<ILocalNotificationsService> service_;
    bool askedForPermission_ = false;
};

} // namespace Ostrevan::Shared::Notifications
