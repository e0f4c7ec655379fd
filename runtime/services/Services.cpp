/*
 * Puts a fallback in place of facts that a device refuses to tell, and of screen insets that
 * cannot be true, so that callers need no handling of their own.
 */
#include "runtime/services/Services.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/draw/Drawing.h"

template <class T> T DeviceFacts::Known(T (DeviceFacts::*tell)(), T otherwise) {
    try {
        return (this->*tell)();
    } catch (...) {
        // Once, as some are asked for in every frame. Nobody who asks has failed by it.
        const std::string failure = CurrentFailure();
        if (refused_.insert(failure).second)
            PlatformLog(LogLevel::Error, "The device does not tell: " + failure);
        return otherwise;
    }
}

std::string DeviceFacts::Language() { return Known<std::string>(&DeviceFacts::TellLanguage, "en"); }
std::string DeviceFacts::AppVersion() { return Known<std::string>(&DeviceFacts::TellAppVersion, ""); }

DeviceFacts::Insets DeviceFacts::SafeInsets() {
    const Insets insets = Known<Insets>(&DeviceFacts::TellSafeInsets, {});
    // One edge may take a third of the screen at most: at 1080 by 2400 that is 360 and 800, so a
    // top of 900 drops all four insets.
    const Vec2 most = drawing->ScreenSize() / 3;
    const bool isSound = insets.left >= 0 && insets.left <= most.x && insets.right >= 0 &&
                         insets.right <= most.x && insets.top >= 0 && insets.top <= most.y &&
                         insets.bottom >= 0 && insets.bottom <= most.y;
    return isSound ? insets : Insets();
}
