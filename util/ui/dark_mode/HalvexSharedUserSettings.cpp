/*
 * Holds two settings in members, so that the getters need not ask the model; each setter writes
 * the member and the model, then saves.
 */
#include "util/ui/dark_mode/HalvexSharedUserSettings.h"

namespace Ostrevan::HalvexShared {

static PerWorld<HalvexSharedUserSettings> instance;

HalvexSharedUserSettings& HalvexSharedUserSettings::Instance() { return *instance; }

void HalvexSharedUserSettings::Load() {
    model.Load();
    // With nothing stored, the mode is light and the index -1.
    darkModeEnabled = model.GetBool(DARK_MODE_PREF, false);
    localizationIndex = model.GetInt(LOCALIZATION_INDEX, -1);
}

void HalvexSharedUserSettings::SetDarkModeEnabled(bool enabled) {
    model.SetBool(DARK_MODE_PREF, darkModeEnabled = enabled);
    model.Save();
}

void HalvexSharedUserSettings::SetLocalizationIndex(int index) {
    model.SetInt(LOCALIZATION_INDEX, localizationIndex = index);
    model.Save();
}

} // namespace Ostrevan::HalvexShared
