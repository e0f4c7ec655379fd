// The bar on the loader's cover, with its percentage and what is being done. It only ever grows.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

class Label;
class Slider;

namespace Ostrevan::Shared::Loader {

class LoaderProgressBar : public Component {
public:
    Ref<Slider> progressSlider;
    Ref<Label> progressLabel, stepDescriptionLabel; // optional

    bool interpolateValues = false; // follows the real value gradually
    bool useDots = true;            // behind the step's text
    float dotUpdateInterval = 0.5f; // seconds of scaled time
    // What the shown value gains in a frame: a part of what is left, up to the speed.
    float maxSpeed = 0.025f, inscreaseTowardsTargetSpeed = 0.015f;

    // From 0 to 1.
    void SetProgress(float value, const std::string& stepDescription);
    // Fills the bar and ends when it is full.
    Routine SetCompleteProgress();
    void ResetProgress(bool updateVisuals);

    void OnDisabled() override;

private:
    Routine IncreaseProgressContinusly(bool slowDownNearEnd);
    Routine UpdateDotsContinusly();
    void UpdateVisuals();
    void UpdateStepText();

    float currentTargetValue_ = 0, currentValue_ = 0;
    std::string stepDescription_;
    RoutineHandle animatingProgressCo_, animatingDotsCo_;
    int dotIndex_ = 0;
};

} // namespace Ostrevan::Shared::Loader
