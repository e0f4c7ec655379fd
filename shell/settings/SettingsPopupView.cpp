/*
 * Fills the controls from SettingsManager when the popup opens and hands each change straight back
 * to it. Slider steps are set and kept as they come, while SaveSettings runs on release or when
 * closing starts. The toggles pass true instead and need no such second step. No setting is stored
 * here, so the manager stays the one source.
 */
#include "shell/settings/SettingsPopupView.h"

#include "frames/SettingsManager.h"
#include "popups/PopupManager.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/Slider.h"
#include "shared/ads/UMPManager.h"
#include "shared/models/User.h"
#include "shared/utils/ApplicationUtil.h"
#include "shell/adverts/LastShownAdsPopupView.h"
#include "shell/settings/SettingsToggle.h"

namespace Ostrevan::Brisolas::Popups::Settings {

using Brisola::Main::SettingsManager;
using Shared::Ads::AdMob::UMPManager;

DESCRIBE(Ostrevan::Brisolas::Popups::Settings::SettingsPopupView, Shared::Kelvaro::KelvaroPopupView) {
    FIELDS(_volumeSlider, _renderSlider, _fpsSlider, _redPlayerLeftHandedToggle, _bluePlayerLeftHandedToggle,
           targetedAdsWrapper, umpButtonWrapper, versionText);
    OPERATIONS(OnVolumeUpdate, OnResolutionUpdated, OnMaximumFPSUpdated, OnSliderReleased,
               OnRedPlayerLeftHandedToggle, OnBluePlayerLeftHandedToggle, ChangePrivacyOptions,
               VersionPressed);
}

void SettingsPopupView::Open() {
    KelvaroPopupView::Open();
    const SettingsManager& settings = **SettingsManager::Instance;
    _volumeSlider->SetValueSilently(settings.volume());
    _renderSlider->SetValueSilently(settings.renderScaleStep());
    _fpsSlider->SetValueSilently(settings.frameRateStep());
    // With false the toggle shows the state without raising its event; with true, a handler bound
    // to it would store again the value just read.
    _redPlayerLeftHandedToggle->SetToggleState(settings.redPlayerLeftHanded(), false);
    _bluePlayerLeftHandedToggle->SetToggleState(settings.bluePlayerLeftHanded(), false);
    // Asked on each opening, so the choice of button follows what umpApplies says at that time.
    const bool hasPlatform = UMPManager::instance->umpApplies();
    umpButtonWrapper->SetActive(hasPlatform);
    targetedAdsWrapper->SetActive(!hasPlatform);
    versionText->text =
        Shared::Utils::ApplicationUtil::versionWithBuildNumber() + " " + Shared::Models::User::instance->id();
}

void SettingsPopupView::OnVolumeUpdate(float volume) {
    // Passes false because a slider may call this many times in one drag; saving is left to
    // OnSliderReleased. The other two sliders work the same way.
    SettingsManager::Instance->SetVolume(volume, false);
    SettingsManager::Instance->KeepSettings();
}
void SettingsPopupView::OnResolutionUpdated(float renderScaleStep) {
    SettingsManager::Instance->SetRenderScaleStep(renderScaleStep, false);
    SettingsManager::Instance->KeepSettings();
}
void SettingsPopupView::OnMaximumFPSUpdated(float fpsStep) {
    SettingsManager::Instance->SetFrameRateStep(fpsStep, false);
    SettingsManager::Instance->KeepSettings();
}
// One call covers all three sliders, whichever was moved. CloseStarted calls it too, so it may run
// when nothing has changed.
void SettingsPopupView::OnSliderReleased() { SettingsManager::Instance->SaveSettings(); }
void SettingsPopupView::OnRedPlayerLeftHandedToggle(bool toggled) {
    SettingsManager::Instance->SetRedPlayerLeftHanded(toggled, true);
}
void SettingsPopupView::OnBluePlayerLeftHandedToggle(bool toggled) {
    SettingsManager::Instance->SetBluePlayerLeftHanded(toggled, true);
}

void SettingsPopupView::ChangePrivacyOptions() { UMPManager::instance->ChangePrivacyOptions(); }

void SettingsPopupView::VersionPressed() {
    // Has to be asked on each press, as the handler does the counting.
    if (versionClickedHandler.TriggersOnClick())
        Shared::Views::PopupManager::instance->OpenPopup<LastShownAdsPopupView>();
}

} // namespace Ostrevan::Brisolas::Popups::Settings
