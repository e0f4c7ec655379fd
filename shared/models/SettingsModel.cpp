/*
 * Moves the settings between their fields and the store. Load has to read the same keys that Keep
 * writes, so a new setting needs a line in both.
 */
#include "shared/models/SettingsModel.h"

namespace Ostrevan::Shared::Models {

void SettingsModel::Keep() {
    SetPrefFloat("volume", volume);
    SetPrefFloat("renderScaleStep", renderScaleStep);
    SetPrefFloat("fpsTargetStep", fpsTargetStep);
    SetPrefBool("redPlayerLeftHanded", redPlayerLeftHanded);
    SetPrefBool("bluePlayerLeftHanded", bluePlayerLeftHanded);
}

void SettingsModel::Save() {
    Keep();
    ModelBase::Save();
}

void SettingsModel::Load() {
    // With nothing stored, the three numbers start at 1, the same as in the header.
    volume = GetPrefFloat("volume", 1);
    renderScaleStep = GetPrefFloat("renderScaleStep", 1);
    fpsTargetStep = GetPrefFloat("fpsTargetStep", 1);
    redPlayerLeftHanded = GetPrefBool("redPlayerLeftHanded");
    bluePlayerLeftHanded = GetPrefBool("bluePlayerLeftHanded");
}

} // namespace Ostrevan::Shared::Models
