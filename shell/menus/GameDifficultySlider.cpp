/*
 * Lets the handle glide after the finger and settle on one of three places. Pointer events only
 * set a target; OnLateFrame moves the value towards it. Letting go snaps the target, and Arrive
 * reports the change once the handle is there.
 */
#include "shell/menus/GameDifficultySlider.h"

#include "runtime/object/World.h"

DESCRIBE(GameDifficultySlider, Slider) { FIELDS(_sliderVelocity); }

float GameDifficultySlider::GetDifficultyStaticValue(float value) {
    // 0.2 gives 0, 0.4 gives 0.5 and 0.7 gives 1.
    return value < 0.333f ? 0 : value > 0.666f ? 1 : 0.5f;
}

Vec2 GameDifficultySlider::GetPointerPositionInsideRect(const PointerEvent& event) const {
    const auto element = object.Get<Element>();
    const Rect area = element->Area();
    const Vec2 way = element->PointAt(event.point) - area.min;
    // An element without size gives 0 instead of a division by zero.
    return {area.size.x > 0 ? Clamp01(way.x / area.size.x) : 0,
            area.size.y > 0 ? Clamp01(way.y / area.size.y) : 0};
}

void GameDifficultySlider::OnPointerDown(PointerEvent& event) {
    // A press counts as a drag, so a tap anywhere on the slider sends the handle there.
    OnDrag(event);
    _sliderIsPressed = true;
    OnSliderPressed();
}

void GameDifficultySlider::OnDrag(PointerEvent& event) {
    UpdateSliderHandlePosition = true;
    _sliderTargetValue = GetPointerPositionInsideRect(event).x;
}

void GameDifficultySlider::OnPointerUp(PointerEvent&) { Release(); }
void GameDifficultySlider::OnDisabled() {
    // A slider switched off while held is released here, so that it does not stay pressed.
    if (_sliderIsPressed) Release();
}

void GameDifficultySlider::Release() {
    _sliderTargetValue = GetDifficultyStaticValue(_sliderTargetValue);
    _sliderIsPressed = false;
    OnSliderReleased();
}

void GameDifficultySlider::OnLateFrame() {
    if (UpdateSliderHandlePosition) {
        // Each frame covers a share of the way left: 0.02 seconds at a velocity of 10 make a
        // fifth. The clamp keeps a long frame from overshooting.
        if (!sliderReachedTarget())
            SetValueSilently(value + (_sliderTargetValue - value) *
                                         Clamp01(TheWorld().clock.delta * _sliderVelocity));
        if (sliderReachedTarget()) Arrive();
    }
    Slider::OnLateFrame();
}

void GameDifficultySlider::Arrive() {
    // While the finger is down the handle may catch up with it, but nothing is reported before
    // release.
    if (!UpdateSliderHandlePosition || _sliderIsPressed) return;
    UpdateSliderHandlePosition = false;
    SetValueSilently(_sliderTargetValue);
    onChange.Invoke(_sliderTargetValue);
}
