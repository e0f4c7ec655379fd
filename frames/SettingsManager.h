// Applies what people set, and keeps it. The main scene holds one.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/World.h"
#include "shared/models/SettingsModel.h"

namespace Ostrevan::Brisola::Main {

class SettingsManager : public Component {
public:
    static inline PerWorld<Ref<SettingsManager>> Instance;

    Callback<void()> OnSettingsLoaded;

    // ---- What the content may set: what the ends of the two sliders mean ----
    float _renderScaleMinValue = 0.5f, _renderScaleMaxValue = 1;
    int _frameRateMinValue = 30, _frameRateMaxValue = 60;
    bool _getFrameRateMaxBestValue = true; // the screen's own rate

    float volume() const { return settings_.volume; }
    float renderScaleStep() const { return settings_.renderScaleStep; } // of its slider, from 0 to 1
    float frameRateStep() const { return settings_.fpsTargetStep; }
    bool redPlayerLeftHanded() const { return settings_.redPlayerLeftHanded; }
    bool bluePlayerLeftHanded() const { return settings_.bluePlayerLeftHanded; }

    void SetVolume(float volume, bool saveSettings);
    void SetRenderScaleStep(float renderScaleStep, bool saveSettings);
    void SetFrameRateStep(float frameRateStep, bool saveSettings);
    void SetRedPlayerLeftHanded(bool leftHanded, bool saveSettings);
    void SetBluePlayerLeftHanded(bool leftHanded, bool saveSettings);
    void KeepSettings() { settings_.Keep(); }
    void SaveSettings() { settings_.Save(); }
    void InitializeSettings();
    void GetBestFrameRate();

    void OnCreated() override;
    // The app may be ended there, with a finger still on a slider.
    void OnAppPaused(bool paused) override {
        if (paused) SaveSettings();
    }

private:
    Shared::Models::SettingsModel& settings_ = *Shared::Models::SettingsModel::instance;
};

} // namespace Ostrevan::Brisola::Main
