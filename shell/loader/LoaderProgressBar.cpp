/*
 * Moves a bar towards the values it is given and keeps the step's text up to date. SetProgress
 * either shows a value at once or sets a target that a routine approaches frame by frame, while a
 * second routine changes the dots. Their handles keep a second copy of either from starting while
 * one runs.
 */
#include "shell/loader/LoaderProgressBar.h"

#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/Slider.h"
#include "shared/log/Log.h"

namespace Ostrevan::Shared::Loader {

DESCRIBE(Ostrevan::Shared::Loader::LoaderProgressBar, Component) {
    FIELDS(progressSlider, interpolateValues, useDots, dotUpdateInterval, maxSpeed,
           inscreaseTowardsTargetSpeed);
    MAY_BE_NONE(progressLabel, stepDescriptionLabel);
}

static constexpr const char* DOTS[] = {"", ".", "..", "..."};

void LoaderProgressBar::SetProgress(float value, const std::string& stepDescription) {
    // Measured against the shown value, not the target: with 0.2 shown and a target of 0.6, a call
    // with 0.4 is taken and lowers the target.
    if (value < currentValue_)
        return Log::Warning(
            Format("Trying to set progress to {0} but is lower than current: {1} - StepText: {2} - IGNORING",
                   value, currentValue_, stepDescription));
    if (value < 0 || value > 1) {
        Log::Warning(
            Format("Trying to set progress to {0} - StepText: {1} - CLAMPING ", value, stepDescription));
        value = std::clamp(value, 0.0f, 1.0f);
    }
    stepDescription_ = stepDescription;
    if (interpolateValues) {
        currentTargetValue_ = value;
        // A running routine reads the target again in each frame, so it needs no restart.
        if (!animatingProgressCo_.IsRunning()) animatingProgressCo_ = Run(IncreaseProgressContinusly(true));
    } else {
        currentValue_ = value;
        UpdateVisuals();
    }
    if (useDots && !animatingDotsCo_.IsRunning()) animatingDotsCo_ = Run(UpdateDotsContinusly());
}

Routine LoaderProgressBar::SetCompleteProgress() {
    // The slow routine has to end first, or both would add to the value in the same frame.
    animatingProgressCo_.Stop();
    currentTargetValue_ = 1;
    if (interpolateValues) {
        co_await IncreaseProgressContinusly(false);
    } else {
        currentValue_ = 1;
        UpdateVisuals();
    }
    // The state goes back to 0 for the next use, while the full bar stays on the screen.
    ResetProgress(false);
}

void LoaderProgressBar::ResetProgress(bool updateVisuals) {
    animatingProgressCo_.Stop();
    animatingDotsCo_.Stop();
    currentTargetValue_ = currentValue_ = 0;
    stepDescription_.clear();
    dotIndex_ = 0;
    if (updateVisuals) UpdateVisuals();
}

// With empty handles, as at the beginning, the next SetProgress starts its routines anew.
void LoaderProgressBar::OnDisabled() { animatingProgressCo_ = animatingDotsCo_ = {}; }

Routine LoaderProgressBar::IncreaseProgressContinusly(bool slowDownNearEnd) {
    while (currentTargetValue_ > currentValue_) {
        const float left = currentTargetValue_ - currentValue_;
        // With the defaults a gap of 0.8 gives a step of 0.012 and a gap of 0.1 one of 0.0015.
        // Without slowing down each frame adds 0.025, so half a bar takes about 20 frames.
        const float step =
            slowDownNearEnd ? std::min(left * inscreaseTowardsTargetSpeed, maxSpeed) : maxSpeed;
        currentValue_ = std::min(currentValue_ + step, 1.0f);
        UpdateVisuals();
        co_await NextFrame();
    }
}

Routine LoaderProgressBar::UpdateDotsContinusly() {
    dotIndex_ = 0;
    // ResetProgress sets the value to 0. At 0 the loop ends at once, and a later SetProgress
    // starts it again.
    while (currentValue_ != 0) {
        dotIndex_ = (dotIndex_ + 1) % int(std::size(DOTS));
        UpdateStepText();
        co_await Seconds(dotUpdateInterval);
    }
}

void LoaderProgressBar::UpdateVisuals() {
    progressSlider->SetValue(currentValue_);
    if (progressLabel) progressLabel->text = Format("{0:0}", currentValue_ * 100);
    UpdateStepText();
}

void LoaderProgressBar::UpdateStepText() {
    if (stepDescriptionLabel) stepDescriptionLabel->text = stepDescription_ + DOTS[dotIndex_];
}

} // namespace Ostrevan::Shared::Loader
