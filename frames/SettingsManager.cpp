#include "frames/SettingsManager.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "runtime/sound/Sounds.h"
#include "shared/ads/AdsManager.h"
#include "shared/models/SettingsModel.h"

DESCRIBE(Ostrevan::Brisola::Main::SettingsManager, Component) {
    FIELDS(_renderScaleMinValue, _renderScaleMaxValue, _frameRateMinValue, _frameRateMaxValue,
           _getFrameRateMaxBestValue);
}

namespace Ostrevan::Brisola::Main {

void SettingsManager::OnCreated() {
    Instance = Ref<SettingsManager>(*this);
    GetBestFrameRate();
    _settingsModel = &*Shared::Models::SettingsModel::instance;
    InitializeSettings();
}

void SettingsManager::OnDestroyed() { Instance = nullptr; }

void SettingsManager::GetBestFrameRate() {
    if (!_getFrameRateMaxBestValue) return;
    _bestFrameRateAvailable = int(services->device->RefreshRate());
    _frameRateMaxValue = _bestFrameRateAvailable;
}

void SettingsManager::InitializeSettings() {
    SetVolume(_settingsModel->volume, false);
    SetRenderScaleStep(_settingsModel->renderScaleStep, false);
    SetFrameRateStep(_settingsModel->fpsTargetStep, false);
    _redPlayerLeftHanded = _settingsModel->redPlayerLeftHanded;
    _bluePlayerLeftHanded = _settingsModel->bluePlayerLeftHanded;
    OnSettingsLoaded();
}

void SettingsManager::SaveSettings() {
    _settingsModel->volume = _volume;
    _settingsModel->renderScaleStep = _renderScaleStep;
    _settingsModel->fpsTargetStep = _frameRateStep;
    _settingsModel->redPlayerLeftHanded = _redPlayerLeftHanded;
    _settingsModel->bluePlayerLeftHanded = _bluePlayerLeftHanded;
    _settingsModel->Save();
}

void SettingsManager::SetVolume(float volume, bool saveSettings) {
    _volume = volume;
    sounds->volume = volume;
    Shared::Ads::AdsManager::instance->volume = volume;
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetRenderScaleStep(float renderScaleStep, bool saveSettings) {
    _renderScaleStep = renderScaleStep;
    _renderScale = Lerp(_renderScaleMinValue, _renderScaleMaxValue, Clamp01(renderScaleStep));
    drawing->renderScale = _renderScale;
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetFrameRateStep(float frameRateStep, bool saveSettings) {
    _frameRateStep = frameRateStep;
    const float range = float(_frameRateMaxValue - _frameRateMinValue);
    _frameRateTarget = int(Clamp01(frameRateStep) * range + float(_frameRateMinValue));
    TheWorld().clock.targetFrameRate = _frameRateTarget;
    TheWorld().clock.verticalSync = false;
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetRedPlayerLeftHanded(bool leftHanded, bool saveSettings) {
    _redPlayerLeftHanded = leftHanded;
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetBluePlayerLeftHanded(bool leftHanded, bool saveSettings) {
    _bluePlayerLeftHanded = leftHanded;
    if (saveSettings) SaveSettings();
}

} // namespace Ostrevan::Brisola::Main
