// How strong the computer shall be: a slider, and a face, colours and words that follow it.
#pragma once

#include "frames/Difficulty.h"
#include "runtime/object/Component.h"

class Animator;
class GameDifficultySlider;
class Graphic;
class Label;
class Scala;
class SpriteRenderer;

class GameDifficultySelection : public Component {
public:
    using Difficulty = Ostrevan::Shared::NPlayers::Difficulty;

    Ref<GameDifficultySlider> _slider;
    Ref<Scala> _sliderHandleScale; // the handle beats until it is held
    Ref<Animator> _emojiAnimation; // from the easy face to the hard one
    Ref<Object> _textRotationContainer;
    Ref<Label> _textEasy, _textMedium, _textHard;
    std::vector<Ref<Graphic>> _imagesToColor, _imagesToColorBlack; // the latter a little darker
    std::vector<Ref<SpriteRenderer>> _spritesToColor;
    Color _colorEasy, _colorMedium, _colorHard;
    Curve _textEasyAlphaCurve, _textMediumAlphaCurve, _textHardAlphaCurve, _changeColorsCurve;
    Vec3 _textRotationOnEasy, _textRotationOnHard; // degrees

    // Whoever plays before touching the widget plays in the middle.
    Difficulty DifficultySelected = Difficulty::Medium;

    void OnSliderChanged(float sliderValue);
    void UpdateSliderAnimation(float sliderValue);
    Color GetColorBySliderValue(float sliderValue, bool darkenColor) const;

    void OnStarted() override;
    void OnEnabled() override;
    void OnLateFrame() override;
};
