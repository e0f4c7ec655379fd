// One square of a board: what lies there, whether it has been shot at, and how that shows.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Battleship {

class ControllerBattleship;

class BattleshipCell : public Component {
public:
    Ref<SpriteRenderer> _spriteRenderer, _hitMark, _hitMarkWater;
    std::vector<Ref<SpriteRenderer>> _emblems; // on the marks: who shot, told without colour
    Ref<BoxCollider> _collider;
    Ref<Touchable> _touchable;
    Ref<Transizione> _fadeTransition, _hitMarkTransition, _hitMarkWaterTransition, _crosshair;
    Ref<Particles> _hitMarkFire, _hitMarkSmoke;
    Ref<Object> _shipSinkEffect, _uncoverEffect;
    PictureRef _neutralSprite, _hitSprite; // nothing depends on them

    void Init(ControllerBattleship& controller, int x, int y);

    Vec2Int Position() const { return _position; }
    float Scale() const;
    bool OverlapPoint(Vec3 point) const { return _collider->Contains(point.xy()); }
    bool IsEmpty() const { return _isEmpty; }
    void SetIsEmpty(bool isEmpty) { _isEmpty = isEmpty; }
    bool HasBeenHit() const { return _hasBeenHit; }
    void SetHasBeenHit(bool hasBeenHit) { _hasBeenHit = hasBeenHit; }
    void SetInteractable(bool interactable) { _interactable = interactable; }

    // A finger lands on it.
    void OnTouch(ToccoRef touch);

    // ---- Looks ----
    void SetColor(Color color) { _spriteRenderer->color = color; }
    void SetGraphicsEnabled(bool enabled);
    void ShowCrosshair() { _crosshair->Appari(); }
    void ShowHitMark(Color color);
    void SetEmblem(Player shooter);
    void SetFireEnabled(bool enabled);
    void SetSmokeEnabled(bool enabled);
    void SetSinkEffectEnabled(bool enabled) { _shipSinkEffect->SetActive(enabled); }
    void SetUncoverEffectEnabled(bool enabled);

private:
    Ref<ControllerBattleship> _controller;
    Vec2Int _position;
    bool _isEmpty = true, _hasBeenHit = false, _interactable = true;
};

} // namespace Ostrevan::NPlayers::Battleship
