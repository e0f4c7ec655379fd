/*
 * Finds what the blade overlaps and passes the strike on to it. SaberController calls
 * StrikeWhatItTouches for each pose of a swing; that sorts the finds into Cut and Hit, which first
 * let the item react and then raise an event with the saber's type.
 */
#include "games/party_one/duell/SaberBlade.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(SaberBlade, Component) {
    FIELDS(_bladeSprite, _bladeCollider, _successAnimationColor, _successAnimationDuration,
           _resetAnimationColor, _resetAnimationDuration);
}

void SaberBlade::SetColliderActive(bool active) {
    _bladeCollider->SetEnabled(active);
    // Forgotten on switching on as well as off, so the next swing may hit the same item again.
    _struck = nullptr;
}

void SaberBlade::StrikeWhatItTouches() {
    if (!_bladeCollider->IsEnabled()) return;
    const Object& edge = _bladeCollider->object;
    const Vec2 middle = edge.PointToWorld(_bladeCollider->offset).xy();
    for (Collider* other :
         physics->InBox(middle, _bladeCollider->size, SignedAngle(Vec2(0, 1), edge.Up().xy()))) {
        // Needs no memory of the fruit, as a cut fruit switches off its own collider.
        if (auto cuttable = other->object.Get<ICuttableItem>(); cuttable && isSharp) Cut(*cuttable);
        // An uncuttable item keeps its collider, so without _struck every further pose would hit
        // it again. Sharpness does not matter here.
        if (auto uncuttable = other->object.Get<IUncuttableItem>(); uncuttable && other != _struck.Get()) {
            _struck = other;
            Hit(*uncuttable);
        }
    }
}

void SaberBlade::Cut(ICuttableItem& cuttable) {
    // Red and green send the top half to the left area, the others to the right one.
    if (_saberType == SaberType::SaberRed || _saberType == SaberType::SaberGreen)
        cuttable.CutByBladeFromLeftDirection();
    else
        cuttable.CutByBladeFromRightDirection();
    OnCutTriggered.Invoke(_saberType);
}

void SaberBlade::Hit(IUncuttableItem& uncuttable) {
    uncuttable.HitByBlade();
    OnHitTriggered.Invoke(_saberType);
}

void SaberBlade::PlaySuccessAnimation() {
    RastelTween::Colore(*_bladeSprite, _successAnimationColor, _successAnimationDuration);
}
void SaberBlade::PlayResetAnimation() {
    RastelTween::Colore(*_bladeSprite, _resetAnimationColor, _resetAnimationDuration);
}

} // namespace Ostrevan::Brisolas::Duell
