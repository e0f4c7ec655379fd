/*
 * Prepares one square for play and drives its marks, fades and effects. Init has to run first,
 * because scaling and touch handling read the controller that it stores. A touch passes the checks
 * in OnTouch and then goes to the controller; the methods for the looks only show a result and
 * leave _hasBeenHit as it is. _isEmpty picks the hit mark, so it must be right before ShowHitMark
 * is called.
 */
#include "games/board/battleship/BattleshipCell.h"

#include "frames/seats/SeatLook.h"
#include "games/board/battleship/ControllerBattleship.h"
#include "games/common/SeatAngle.h"

namespace Ostrevan::NPlayers::Battleship {

DESCRIBE(BattleshipCell, Component) {
    FIELDS(_spriteRenderer, _hitMark, _hitMarkWater, _collider, _touchable, _fadeTransition,
           _hitMarkTransition, _hitMarkWaterTransition, _crosshair, _hitMarkFire, _hitMarkSmoke,
           _shipSinkEffect, _uncoverEffect, _neutralSprite, _hitSprite);
    NOT_EMPTY(_emblems);
}

void BattleshipCell::Init(ControllerBattleship& controller, int x, int y) {
    _controller = controller;
    _position = {x, y};
    _isEmpty = true;
    _hitMark->SetEnabled(false);
    object.SetLocalScale(Scale());
    _touchable->eventiTocco.onPress.Add({this, &BattleshipCell::OnTouch});
}

float BattleshipCell::Scale() const { return _controller->CellSize() / DRAWN_CELL_SIZE; }

void BattleshipCell::OnTouch(ToccoRef) {
    if (!_controller->canTap() || !_interactable || _hasBeenHit) return;
    // While ships are being placed the touch is still passed on, only without a crosshair.
    if (!_controller->PlaceMode()) ShowCrosshair();
    _controller->OnTouchCell(*this);
}

void BattleshipCell::SetGraphicsEnabled(bool enabled) {
    // The renderer goes off in the fade's callback; switched off here, it would leave nothing to
    // fade.
    if (!enabled) return _fadeTransition->Scompari(false, [this] { _spriteRenderer->SetEnabled(false); });
    _spriteRenderer->SetEnabled(true);
    _fadeTransition->Appari();
}

void BattleshipCell::ShowHitMark(Color color) {
    SpriteRenderer& mark = *(_isEmpty ? _hitMarkWater : _hitMark);
    // The mark keeps its own alpha, whatever alpha the given colour has.
    mark.color = color.WithAlpha(mark.color.a);
    mark.SetEnabled(true);
    (_isEmpty ? _hitMarkWaterTransition : _hitMarkTransition)->Appari();
    _crosshair->Scompari(true);
}

void BattleshipCell::SetEmblem(Player shooter) {
    const PictureRef picture = SeatLook::Of(shooter).Picture("mark");
    for (const Ref<SpriteRenderer>& emblem : _emblems) {
        emblem->picture = picture;
        emblem->object.SetEuler({0, 0, SeatAngle(shooter)});
    }
}

static void SetPlaying(Particles& effect, bool plays) {
    effect.object.SetActive(true);
    plays ? effect.Play() : effect.Stop();
}
void BattleshipCell::SetFireEnabled(bool enabled) { SetPlaying(*_hitMarkFire, enabled); }
void BattleshipCell::SetSmokeEnabled(bool enabled) { SetPlaying(*_hitMarkSmoke, enabled); }

void BattleshipCell::SetUncoverEffectEnabled(bool enabled) {
    _uncoverEffect->SetLocalScale(object.LocalScale());
    // The scale is set, not multiplied, so repeated calls do not add up.
    for (Object& child : _uncoverEffect->Children()) child.SetLocalScale(object.LocalScale());
    _uncoverEffect->SetActive(enabled);
}

} // namespace Ostrevan::NPlayers::Battleship
