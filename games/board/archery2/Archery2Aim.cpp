/*
 * Shows and hides the sight and its circle and keeps two delays that the caller polls. A draw
 * calls SetActive first, then sets the delays, later opens the circle and feeds it progress from 0
 * to 1.
 */
#include "games/board/archery2/Archery2Aim.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(Archery2Aim, Component) { FIELDS(_circleImage, _transition, _circleTransition, _scaleCurve); }
DESCRIBE(AimRadiusDisplay, Component) {
    type.Needs<Element>();
    FIELDS(_transition);
}

void Archery2Aim::SetActive(bool active) {
    _isDelayCompleted = _isCircleDelayCompleted = false;
    if (active) {
        _transition->Appari();
        _circleImage->object.SetActive(false);
    } else {
        // Otherwise a delay from this draw could raise its flag during the next one.
        CancelDelays();
        _transition->Scompari(true);
    }
}

void Archery2Aim::SetDelay(float seconds) {
    RastelTween::DelayedCall(object, [this] { _isDelayCompleted = true; }, seconds);
}

void Archery2Aim::SetCircleDelay(float seconds) {
    RastelTween::DelayedCall(object, [this] { _isCircleDelayCompleted = true; }, seconds);
}

void Archery2Aim::SetCircleActive(bool active) {
    if (!active) return _circleTransition->Scompari(true);
    // Reset before it appears, so the circle does not show the amount of the last draw.
    SetProgress(0);
    _circleTransition->Appari();
}

void Archery2Aim::SetProgress(float progress) {
    _circleImage->amount = progress;
    _circleImage->object.SetLocalScale(_scaleCurve.At(progress));
}

void AimRadiusDisplay::SetPositionAndSize(Vec3 position, float size) {
    object.SetPosition(position.xy());
    // A size of 0.5 gives 150 by 150.
    object.Get<Element>()->SetSize(Vec2(300, 300) * size);
}

} // namespace Ostrevan::NPlayers::Archery2
