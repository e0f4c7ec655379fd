/*
 * Moves one circle through the draw. The caller resets it, then calls one of the two scale steps
 * once a frame for as long as it returns true, and ends with the closing routine on the chosen
 * circle. A pulse keeps no state but the object's own scale.
 */
#include "shell/host/PlayerStartElement.h"

#include "framework/transition/Transizione.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(PlayerStartElement, Component) {
    FIELDS(_player, _fullScale, _normalScale, _delayToShowTextAfterCircleCentering,
           _durationToShowTextBeforeDisabling, _scaleAnimation, _circleMovementAnimation, _textShowAnimation);
}

// It grows out of nothing at its first pulse.
void PlayerStartElement::OnCreated() { object.SetLocalScale(0); }

// The factor 100 turns a gain per 0.01 s into one per second: a rate of 0.05 adds about 0.083 in a
// frame of 1/60 s.
static float ScaleOfFrame(float rate) { return rate * TheWorld().clock.delta * 100; }

bool PlayerStartElement::IncreasingScale(float rate) {
    const float scale = object.LocalScale().x + ScaleOfFrame(rate);
    object.SetLocalScale(std::min(scale, _fullScale));
    return scale < _fullScale;
}

bool PlayerStartElement::DecreasingScale(float rate) {
    const float scale = object.LocalScale().x - ScaleOfFrame(rate);
    object.SetLocalScale(std::max(scale, _normalScale));
    return scale > _normalScale;
}

void PlayerStartElement::PrepareAnimations() {
    _textShowAnimation->object.SetActive(false);
    _circleMovementAnimation->object.SetLocalPosition({});
}

Routine PlayerStartElement::SelectedAnimationRoutine() {
    _circleMovementAnimation->Scompari(false);
    co_await Seconds(_delayToShowTextAfterCircleCentering);
    _textShowAnimation->Appari();
    co_await Seconds(_durationToShowTextBeforeDisabling);
    _scaleAnimation->Scompari(true);
}

} // namespace Ostrevan::Brisolas::Game
