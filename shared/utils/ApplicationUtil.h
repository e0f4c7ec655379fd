// The app and the device it runs on.
#pragma once

#include "runtime/base/Multicast.h"

#include <string>

namespace Ostrevan::Shared::Utils {

// Main thread, where nothing else is said. Callbacks are called there too.
struct ApplicationUtil {
    static int buildNumber();
    static std::string versionWithBuildNumber(); // "1.4.2.317"

    // -1 when the device does not say.
    static int GetAndroidSDKVersion();
    static bool IsAndroidAirplaneModeOn();
    // Leaves the app without ending it.
    static void SafeQuit();

    // As the device says; where it does not, only trying tells.
    static bool HasNetwork();
    // Whether the network really works. One probe answers all who ask meanwhile, and two are at least 10 s
    // apart. Safe from any thread.
    static void CheckInternetConnection(Callback<void(bool connected)> callback);
    static Multicast<bool>& checkInternetConnectionCallbacks();

    // Two letters, or none when it cannot be found. Looked up once a run.
    static void DetectCountryCode(Callback<void(const std::string& code)> callback);

    // Opens an address outside the app. A link to an app's store page starts that app instead, if it is
    // there.
    static void OpenURL(const std::string& url);
    static void RequestStoreReview();
};

} // namespace Ostrevan::Shared::Utils
