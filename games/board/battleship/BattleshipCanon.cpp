/*
 * Shows, aims and fires a cannon by means of tweens. LookAt and Shoot return at once and report
 * through their callbacks when turn or flight has ended, so a shot that should follow the turn
 * belongs in LookAt's callback.
 */
#include "games/board/battleship/BattleshipCanon.h"

namespace Ostrevan::NPlayers::Battleship {

DESCRIBE(BattleshipCanon, Component) {
    FIELDS(_mouthRenderer, _squash, _transition, _canonballTemplate, _shootParticle, _player,
           _lookAtAnimationTime, _canonballAirTime, _canonballSizeCurve);
    MAY_BE_NONE(_baseRenderer, _bodyRenderer, _canonBody, _shaker);
}

void BattleshipCanon::Show() {
    object.SetActive(true);
    _transition->Appari();
}

void BattleshipCanon::LookAt(Vec3 target, Callback<void()> callback) {
    // Measured from straight up, so a target right above gives 0.
    const float angle = SignedAngle({0, 1}, (target - object.Position()).xy());
    RastelTween::RuotaZ(object, angle, _lookAtAnimationTime)
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth)
        ->SetOnComplete(std::move(callback));
}

void BattleshipCanon::Shoot(Vec3 target, Callback<void()> callback) {
    _squash->PlayOneShot();
    _shootParticle->Play();
    // The same ball serves later shots, so a new one during a flight would move it.
    if (!_canonball) _canonball = _canonballTemplate->Copy(&object);
    _canonball->SetActive(true);
    _canonball->SetPosition(_mouthRenderer->object.Position());

    const TweenRef flight = RastelTween::Muovi(_canonball, target, _canonballAirTime);
    flight->SetOnUpdate([this, tween = flight.Get()] {
        const float size = _canonballSizeCurve.At(tween->percentualeProgresso);
        // Scales from the template, as the ball's own scale would multiply up with each update.
        _canonball->SetLocalScale(_canonballTemplate->LocalScale() * size);
    });
    flight->SetOnComplete([this, callback] {
        // Hidden before the callback, which may therefore fire again at once.
        _canonball->SetActive(false);
        callback();
    });
    flight->PlayTween();
}

} // namespace Ostrevan::NPlayers::Battleship
