// The library's own two settings. No screen of the app changes them.
#pragma once

#include "runtime/object/World.h"
#include "util/persistence/Model.h"

namespace Ostrevan::HalvexShared {

class HalvexSharedUserSettings {
public:
    static constexpr const char *DARK_MODE_PREF = "darkMode", *LOCALIZATION_INDEX = "locIndex";

    HalvexSharedUserSettings() { Load(); }
    static HalvexSharedUserSettings& Instance();

    void Load();
    bool DarkModeEnabled() const { return darkModeEnabled; }
    int LocalizationIndex() const { return localizationIndex; }
    // Both save at once.
    void SetDarkModeEnabled(bool enabled);
    void SetLocalizationIndex(int index);

private:
    Model model{"HS_UserSettings"};
    bool darkModeEnabled = false;
    int localizationIndex = -1;
};

} // namespace Ostrevan::HalvexShared
