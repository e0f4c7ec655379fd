// What people set in the settings popup.
#pragma once

#include "runtime/object/World.h"
#include "shared/models/ModelBase.h"

namespace Ostrevan::Shared::Models {

class SettingsModel : public ModelBase {
public:
    static inline PerWorld<SettingsModel> instance;

    SettingsModel() { SettingsModel::Load(); }

    float volume = 1;
    float renderScaleStep = 1;
    float fpsTargetStep = 1;
    bool redPlayerLeftHanded = false;
    bool bluePlayerLeftHanded = false;

    std::string storageName() const override { return "SettingsModel"; }
    // Into the store only, and not yet to the disk as Save does.
    void Keep();
    void Save() override;
    void Load() override;
};

} // namespace Ostrevan::Shared::Models
