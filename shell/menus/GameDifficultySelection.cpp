/*
 * Keeps the chosen difficulty and draws everything that follows the slider. While the handle
 * moves, OnLateFrame redraws from its current value, so colours, words and face glide along.
 * OnSliderChanged turns a value into one of three difficulties and redraws too. The slider's press
 * and release callbacks stop and restart the beating of the handle.
 */
#include "shell/menus/GameDifficultySelection.h"

#include "framework/motion/Scala.h"
#include "runtime/animate/Animator.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Label.h"
#include "shell/menus/GameDifficultySlider.h"

DESCRIBE(GameDifficultySelection, Component) {
    FIELDS(_slider, _sliderHandleScale, _emojiAnimation, _textRotationContainer, _textEasy, _textMedium,
           _textHard, _imagesToColor, _imagesToColorBlack, _spritesToColor, _colorEasy, _colorMedium,
           _colorHard);
    FIELDS(_textEasyAlphaCurve, _textMediumAlphaCurve, _textHardAlphaCurve, _changeColorsCurve,
           _textRotationOnEasy, _textRotationOnHard);
    OPERATIONS(OnSliderChanged);
}

void GameDifficultySelection::OnStarted() {
    // Set silently, so no change is reported; the difficulty and the picture are therefore brought
    // into line by hand below.
    _slider->SetValueSilently(0.5f);
    _slider->OnSliderPressed = [this] { _sliderHandleScale->SetIsPlaying(false); };
    _slider->OnSliderReleased = [this] { _sliderHandleScale->SetIsPlaying(true); };
    DifficultySelected = Difficulty::Medium;
    UpdateSliderAnimation(_slider->value);
}

void GameDifficultySelection::OnEnabled() {
    // The animator must not run by itself: its time is set from the slider's value.
    _emojiAnimation->speed = 0;
    UpdateSliderAnimation(_slider->value);
}

void GameDifficultySelection::OnLateFrame() {
    // Nothing is redrawn while the handle rests.
    if (_slider->UpdateSliderHandlePosition) UpdateSliderAnimation(_slider->value);
}

void GameDifficultySelection::OnSliderChanged(float sliderValue) {
    const float place = GameDifficultySlider::GetDifficultyStaticValue(sliderValue);
    // The exact comparisons hold because GetDifficultyStaticValue returns exactly 0, 0.5 or 1. A
    // value of 0.2 becomes 0 and so Easy; 0.5 falls through to Medium.
    DifficultySelected = place == 0 ? Difficulty::Easy : place == 1 ? Difficulty::Hard : Difficulty::Medium;
    UpdateSliderAnimation(sliderValue);
}

void GameDifficultySelection::UpdateSliderAnimation(float sliderValue) {
    const Color color = GetColorBySliderValue(sliderValue, false),
                dark = GetColorBySliderValue(sliderValue, true);
    for (const auto& image : _imagesToColor) image->color = color;
    for (const auto& image : _imagesToColorBlack) image->color = dark;
    for (const auto& sprite : _spritesToColor) sprite->color = color;
    _emojiAnimation->SetTime(sliderValue);
    // Clamped, so the words never turn past either end position.
    _textRotationContainer->SetLocalEuler(
        Lerp(_textRotationOnEasy, _textRotationOnHard, Clamp01(sliderValue)));
    const auto fade = [&](Label& label, const Curve& curve) { label.color.a = curve.At(sliderValue); };
    fade(*_textEasy, _textEasyAlphaCurve);
    fade(*_textMedium, _textMediumAlphaCurve);
    fade(*_textHard, _textHardAlphaCurve);
}

Color GameDifficultySelection::GetColorBySliderValue(float sliderValue, bool darkenColor) const {
    const bool isEasier = sliderValue < 0.5f;
    // Each half of the slider is stretched to 0 to 1 for the curve. At 0.25 the curve is read at
    // 0.5 between easy and medium, at 0.75 again at 0.5 but between medium and hard. Exactly 0.5
    // belongs to the second half, at its start.
    const float part = _changeColorsCurve.At(isEasier ? sliderValue * 2 : (sliderValue - 0.5f) * 2);
    const Color color =
        Lerp(isEasier ? _colorEasy : _colorMedium, isEasier ? _colorMedium : _colorHard, part);
    // Darkening takes a fifth off the colour, so 0.5 becomes 0.4; the alpha is put back so that
    // the image stays as opaque as before.
    return darkenColor ? (color * 0.8f).WithAlpha(color.a) : color;
}
