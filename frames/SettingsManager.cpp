/*
 * Carries settings from the stored model to the sound, the ads, the drawing and the clock. Each
 * setter writes the model first, applies the value where there is something to apply, and saves if
 * asked. On creation the values in the model are run through the same setters without saving.
 */
#include "frames/SettingsManager.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/Sounds.h"
#include "shared/ads/AdsManager.h"
#include "shared/utils/ScreenUtil.h"

DESCRIBE(Ostrevan::Brisola::Main::SettingsManager, Component) {
    FIELDS(_renderScaleMinValue, _renderScaleMaxValue, _frameRateMinValue, _frameRateMaxValue,
           _getFrameRateMaxBestValue);
}

namespace Ostrevan::Brisola::Main {

void SettingsManager::OnCreated() {
    Instance = Ref<SettingsManager>(*this);
    // Has to come before InitializeSettings, because SetFrameRateStep reckons with the maximum
    // that is set here.
    GetBestFrameRate();
    InitializeSettings();
}

void SettingsManager::GetBestFrameRate() {
    if (_getFrameRateMaxBestValue) _frameRateMaxValue = Shared::Utils::ScreenUtil::refreshRate();
}

void SettingsManager::InitializeSettings() {
    // The three values come from the model itself, so there is nothing new to save.
    SetVolume(volume(), false);
    SetRenderScaleStep(renderScaleStep(), false);
    SetFrameRateStep(frameRateStep(), false);
    // Called last, so listeners find the volume, scale and frame rate applied.
    OnSettingsLoaded();
}

void SettingsManager::SetVolume(float volume, bool saveSettings) {
    settings_.volume = volume;
    sounds->volume = volume;
    Shared::Ads::AdsManager::instance->volume = volume;
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetRenderScaleStep(float renderScaleStep, bool saveSettings) {
    // The model keeps the step as given; only the applied scale is held between the two ends. With
    // ends of 0.5 and 1, a step of 0.5 gives 0.75.
    settings_.renderScaleStep = renderScaleStep;
    drawing->renderScale = Lerp(_renderScaleMinValue, _renderScaleMaxValue, Clamp01(renderScaleStep));
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetFrameRateStep(float frameRateStep, bool saveSettings) {
    settings_.fpsTargetStep = frameRateStep;
    const float range = float(_frameRateMaxValue - _frameRateMinValue);
    // The cast cuts off the fraction: from 30 to 60, a step of 0.99 is 59.7 and gives 59.
    TheWorld().clock.targetFrameRate = int(Clamp01(frameRateStep) * range + float(_frameRateMinValue));
    TheWorld().clock.verticalSync = false;
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetRedPlayerLeftHanded(bool leftHanded, bool saveSettings) {
    // Nothing is applied here; whoever needs the hand reads it from the getter.
    settings_.redPlayerLeftHanded = leftHanded;
    if (saveSettings) SaveSettings();
}

void SettingsManager::SetBluePlayerLeftHanded(bool leftHanded, bool saveSettings) {
    settings_.bluePlayerLeftHanded = leftHanded;
    if (saveSettings) SaveSettings();
}

} // namespace Ostrevan::Brisola::Main
