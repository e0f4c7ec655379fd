// Applies what people set, and keeps it. The main scene holds one.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/World.h"

namespace Ostrevan::Shared::Models {
class SettingsModel;
}

namespace Ostrevan::Brisola::Main {

class SettingsManager : public Component {
public:
    static inline PerWorld<Ref<SettingsManager>> Instance;

    Callback<void()> OnSettingsLoaded;

    // ---- What the content may set: what the ends of the two sliders mean ----
    float _renderScaleMinValue = 0.5f, _renderScaleMaxValue = 1;
    int _frameRateMinValue = 30, _frameRateMaxValue = 60;
    bool _getFrameRateMaxBestValue = true; // the screen's own rate

    float volume() const { return _volume; }
    float renderScaleStep() const { return _renderScaleStep; } // of its slider, from 0 to 1
    float frameRateStep() const { return _frameRateStep; }
    bool redPlayerLeftHanded() const { return _redPlayerLeftHanded; }
    bool bluePlayerLeftHanded() const { return _bluePlayerLeftHanded; }

    void SetVolume(float volume, bool saveSettings);
    void SetRenderScaleStep(float renderScaleStep, bool saveSettings);
    void SetFrameRateStep(float frameRateStep, bool saveSettings);
    void SetRedPlayerLeftHanded(bool leftHanded, bool saveSettings);
    void SetBluePlayerLeftHanded(bool leftHanded, bool saveSettings);
    void SaveSettings();
    void InitializeSettings();
    void GetBestFrameRate();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    float _volume = 1, _renderScaleStep = 1, _frameRateStep = 1;
    bool _redPlayerLeftHanded = false, _bluePlayerLeftHanded = false;
    Shared::Models::SettingsModel* _settingsModel = nullptr;
    float _renderScale = 1;
    int _frameRateTarget = 0, _bestFrameRateAvailable = 0;
};

} // namespace Ostrevan::Brisola::Main
