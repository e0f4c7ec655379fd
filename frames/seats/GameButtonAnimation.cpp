#include "frames/seats/GameButtonAnimation.h"

#include "framework/button/Bottone.h"
#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "shared/log/Log.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameButtonAnimation, Component) { FIELDS(_borderAnimation, _highlightAnimation, _colorAnimation); }

void GameButtonAnimation::OnCreated() {
    const auto button = object.Get<Bottone>();
    if (!button) {
        Shared::Log::Error("Bottone is missing and animations won't work");
        return;
    }
    button->callback.onPress.AddRuntimeListener({this, &GameButtonAnimation::OnButtonPressed});
    button->callback.onRelease.AddRuntimeListener({this, &GameButtonAnimation::OnButtonReleased});
}

void GameButtonAnimation::OnButtonPressed() {
    for (const auto* data : {&_borderAnimation, &_highlightAnimation, &_colorAnimation})
        PlayPressAnimation(*data);
}
void GameButtonAnimation::OnButtonReleased() {
    for (const auto* data : {&_borderAnimation, &_highlightAnimation, &_colorAnimation})
        PlayReleaseAnimation(*data);
}

static void ScaleTo(const GameButtonAnimationData& data, Vec3 scale) {
    if (!data.Target) return;
    RastelTween::Cancella(data.Target);
    RastelTween::Scala(data.Target, scale, data.Duration)
        ->SetCurvaAnimazione(data.Curve)
        ->SetIgnoreTimeScale();
}
void GameButtonAnimation::PlayPressAnimation(const GameButtonAnimationData& data) {
    ScaleTo(data, data.PressedScale);
}
void GameButtonAnimation::PlayReleaseAnimation(const GameButtonAnimationData& data) {
    ScaleTo(data, data.InitialScale);
}

} // namespace Ostrevan::Brisolas::Game
