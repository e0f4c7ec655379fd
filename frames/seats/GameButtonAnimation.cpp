/*
 * Scales up to three parts of a button on press and back on release, by listening to its Bottone.
 * Both ways run through ScaleTo, which replaces the tween a part already has, so the last event
 * wins. A release on a button switched off meanwhile also plays the button's own disabled
 * animation.
 */
#include "frames/seats/GameButtonAnimation.h"

#include "framework/button/Bottone.h"
#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "shared/log/Log.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameButtonAnimation, Component) { FIELDS(_borderAnimation, _highlightAnimation, _colorAnimation); }

void GameButtonAnimation::OnCreated() {
    _bottone = object.Get<Bottone>();
    if (!_bottone) {
        // No listeners are added then, so the Bottone events never reach the handlers below, which
        // use _bottone unchecked.
        Shared::Log::Error("Bottone is missing and animations won't work");
        return;
    }
    _bottone->callback.onPress.AddRuntimeListener({this, &GameButtonAnimation::OnButtonPressed});
    _bottone->callback.onRelease.AddRuntimeListener({this, &GameButtonAnimation::OnButtonReleased});
}

void GameButtonAnimation::OnButtonPressed() {
    if (!_bottone->IsAttivo()) return; // the press itself has greyed it
    for (const auto* data : {&_borderAnimation, &_highlightAnimation, &_colorAnimation})
        PlayPressAnimation(*data);
}
void GameButtonAnimation::OnButtonReleased() {
    for (const auto* data : {&_borderAnimation, &_highlightAnimation, &_colorAnimation})
        PlayReleaseAnimation(*data);
    if (_bottone->IsAttivo()) return;
    // Greyed meanwhile, it has a look of its own. Parts whose scale that leaves alone are back at once.
    _bottone->Anima(Bottone::TipoAnimazione::Disattiva);
    // Asked after Anima, so a part whose scale is being tweened by then is left to that; the
    // others are set without a tween.
    for (const auto* data : {&_borderAnimation, &_highlightAnimation, &_colorAnimation})
        if (data->Target && !RastelTween::IsTweening(data->Target, Tween::TipoTween::Scala))
            data->Target->SetLocalScale(data->InitialScale);
}

static void ScaleTo(const GameButtonAnimationData& data, Vec3 scale) {
    if (!data.Target) return;
    // A tap shorter than Duration, 0.1 s by default, releases while the growth still runs; without
    // this, two tweens would write the same scale.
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
