// The piece with which a player hides one ship: it is dragged from the tray onto the board and turned by a
// tap. Where it may stay it is "placed", and a ship of the board lies under it. Elsewhere on the board it
// lies "empty", and places itself once there is room.
//
// Its object is the pivot: the middle cell, or the one before the middle. The "origin" is its first cell.
#pragma once

#include "framework/motion/Rotazione.h"
#include "games/board/battleship/BattleshipShipEditElements.h"

namespace Ostrevan::NPlayers::Battleship::Placement {

class BattleshipPlacementShip : public Component {
public:
    Ref<BattleshipShip> _referenceShip; // the model that it stands for
    Ref<Touchable> _touchable;
    Ref<BoxCollider> _collider;
    Ref<Body> _rigidbody2D; // it needs none
    Ref<Transizione> _transition;
    float _standbySize = 0.9f;    // its scale in the tray
    float _distanceToDrag = 0.1f; // in parts of the view; a shorter way is a tap
    float _scaleAnimationTime = 0;
    Curve _scaleAnimationCurve;

    // Where it stands now is its place in the tray.
    void Init(ControllerBattleship& controller, Color color, int startRotation);
    void ResetStartPosition() { _startPosition = object.Position(); }

    BattleshipShip& ReferenceShip() const { return *_referenceShip; }
    BattleshipShipEditElements& EditElements() const { return *_editElements; }
    float StandbySize() const { return _standbySize; }
    bool IsPlaced() const { return bool(_placedShip); }
    bool IsDragging() const { return _isDragging; }
    bool IsInsideBoard() const { return _isInsideBoard; }
    // The first cell of the ship that it placed.
    Vec2Int Position() const { return _position; }

    // ---- Geometry, in the world ----
    int Rotation() const;
    void SetRotation(int rotation) { object.SetEuler({0, 0, float(rotation)}); }
    bool EvenSize() const { return _referenceShip->Size() % 2 == 0; }
    Vec3 Direction() const { return ToVec2(Heading(Rotation())); }
    Vec2Int RotatedSize() const;
    // From the pivot to the origin, and from there to the last cell.
    Vec3 GetOffsetWithRotation(int rotation) const;
    Vec3 PositionOffset() const { return GetOffsetWithRotation(Rotation()); }
    Vec3 LastCellPositionOffset() const;
    Vec3 PositionWithOffset() const { return _graphicsContainer->Position(); }
    Maybe<BattleshipCell> GetCellAtPosition(Vec3 point) const;
    Maybe<BattleshipCell> GetCellAtPosition() const { return GetCellAtPosition(PositionWithOffset()); }
    Maybe<BattleshipCell> GetCellAtLastPosition() const;
    // The nearest origin at which all of it lies on the board.
    Vec3 TryToPlaceInsideBoard(Vec3 origin) const;
    Vec3 TryToPlaceInsideBoard() const { return TryToPlaceInsideBoard(PositionWithOffset()); }
    // An origin close by at which it may stay, or else the same.
    Vec3 TryToPlaceInValidCell(Vec3 origin) const;
    bool Validate() const;

    // ---- Fingers ----
    void OnPress(ToccoRef touch);
    void OnKeep(ToccoRef touch);
    void OnRelease(ToccoRef touch); // the template wires it: a listener in code alone would never hear
    void CancelDrag();
    void OnFrame() override;

    // ---- Placing. With `check` the controller looks whether the fleet is complete ----
    void PlaceShip(bool check, bool playAudio);
    // Lays it down unplaced, with its last cell on this one.
    void PlaceShipEmpty(const BattleshipCell& cell);
    // Flies there with its pivot, or to a place close by.
    void PlaceInCell(const BattleshipCell& cell);
    void SetPlacedShip(BattleshipShip* ship, bool animated, bool playAudio);
    void RemoveShip(bool check);
    void Rotate(int rotation, bool check);
    void Rotate() { Rotate((Rotation() + 90) % 360, true); }
    // Back to the tray.
    void ResetPlacement(bool check);

    // ---- Looks ----
    void Show();
    void Hide();
    void SetSortingOrder(int order);
    // `index` is its place among the pieces that lie empty.
    void UpdateSortingOrder(int index);
    void ResetColor() { _renderer->color = _neutralColor; }
    void SetColorValidation();
    void SetColorPlaced() { _renderer->color = IsPlaced() ? _neutralColor : _overlappingColor; }
    void SetCellColorValidation();
    void SetRotationElementColor(Color color) { _editElements->SetRotationElementColor(color); }
    void SetRotateArrowUpElementColor(Color color) { _editElements->SetArrowColorUp(color); }
    void SetRotateArrowDownElementColor(Color color) { _editElements->SetArrowColorDown(color); }
    void AnimateScale(Vec3 scale);
    void AnimateRotation(int rotation);
    void AnimatePlacement(Vec3 from, Vec3 target, Callback<void()> callback);
    void AnimatePlacement(Vec3 target, Callback<void()> callback) {
        AnimatePlacement(object.Position(), target, std::move(callback));
    }
    void CancelPositionTween(bool invokeOnComplete);

private:
    static constexpr int _baseSortingOrder = 51, FLYING_ORDER = _baseSortingOrder + 10;

    void Drop();
    void Tap();
    // Keeps its depth, which is its place in the drawing order.
    void MoveOriginTo(Vec3 origin);
    void LieEmptyAt(Vec3 origin);
    void Settle(bool playAudio);
    void SetOnBoardLook(bool isOnBoard);

    Ref<ControllerBattleship> _controller;
    Ref<BattleshipShip> _placedShip;
    Vec2Int _position;
    int _cellOffset = 0; // cells between the origin and the pivot
    Vec3 _startPosition;
    int _startRotation = 0;

    ToccoRef _currentTouch;
    Vec3 _pressedAt;
    std::optional<Vec3> _dragPosition;
    bool _isDragging = false, _isInsideBoard = false;

    Ref<Object> _graphicsContainer; // a copy of the model's, at the origin
    Ref<SpriteRenderer> _renderer;
    Ref<Transizione> _graphicTransition;
    Ref<Rotazione> _rotationAnimation;
    Ref<BattleshipShipEditElements> _editElements;
    Ref<SortingGroup> _sortingGroup;
    Color _neutralColor, _overlappingColor;
    Vec3 _defaultScale;
    TweenRef _positionTween;
};

} // namespace Ostrevan::NPlayers::Battleship::Placement
