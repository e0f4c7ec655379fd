// A slider with three places, easy, medium and hard. Its handle glides after the finger, and to the nearest
// place when the finger lets go; only then the value counts.
#pragma once

#include "runtime/ui/Slider.h"

class GameDifficultySlider : public Slider {
public:
    Callback<void()> OnSliderPressed, OnSliderReleased;
    bool UpdateSliderHandlePosition = false; // it glides
    float _sliderVelocity = 15;              // the part of its way that it goes in a second, at the least

    // 0, 0.5 or 1.
    static float GetDifficultyStaticValue(float value);
    // From 0 to 1 on both axes.
    Vec2 GetPointerPositionInsideRect(const PointerEvent& event) const;
    bool sliderReachedTarget() const { return std::abs(value - _sliderTargetValue) <= 0.01f; }
    // Ends a glide at once.
    void Arrive();

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void Release();

    float _sliderTargetValue = 0.5f;
    bool _sliderIsPressed = false;
};
