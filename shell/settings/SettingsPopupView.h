// What people can set. Every change holds and is kept at once. The disk, too slow for each step of a slider,
// follows when the finger lets go.
#pragma once

#include "popups/KelvaroPopupView.h"
#include "popups/MultiClickHandler.h"

class Label;
class Slider;

namespace Ostrevan::Brisolas::Popups::Settings {

class SettingsToggle;

class SettingsPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<Slider> _volumeSlider, _renderSlider, _fpsSlider; // from 0 to 1
    Ref<SettingsToggle> _redPlayerLeftHandedToggle, _bluePlayerLeftHandedToggle;
    // One of the two shows: where the law knows a consent platform, its button.
    Ref<Object> targetedAdsWrapper, umpButtonWrapper;
    Ref<Label> versionText;

    void Open() override;
    void CloseStarted() override { OnSliderReleased(); } // perhaps under a finger

    void OnVolumeUpdate(float volume);
    void OnResolutionUpdated(float renderScaleStep);
    void OnMaximumFPSUpdated(float fpsStep);
    void OnSliderReleased();
    void OnRedPlayerLeftHandedToggle(bool toggled);
    void OnBluePlayerLeftHandedToggle(bool toggled);
    void ChangePrivacyOptions();
    // Eight quick ones tell which adverts were shown last.
    void VersionPressed();

private:
    Shared::Views::MultiClickHandler versionClickedHandler{8, 0.5f};
};

} // namespace Ostrevan::Brisolas::Popups::Settings
