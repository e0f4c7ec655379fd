/*
 * Moves a piece between tray and board and keeps it in step with the ship that the controller
 * holds for it. Touches set a drag position, OnFrame applies it, and OnRelease ends in Drop or
 * Tap, which lead to PlaceShip, LieEmptyAt or ResetPlacement. A piece is placed exactly while
 * _placedShip is set; it is taken off the board before it is tested anew, so that it cannot block
 * itself. Flights finish through their callback, which does the actual placing, and IsPlacingAShip
 * on the controller is set while a piece is held or flying.
 */
#include "games/board/battleship/BattleshipPlacementShip.h"

#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship::Placement {

DESCRIBE(BattleshipPlacementShip, Component) {
    FIELDS(_referenceShip, _touchable, _collider, _transition, _standbySize, _distanceToDrag,
           _scaleAnimationTime, _scaleAnimationCurve);
    MAY_BE_NONE(_rigidbody2D);
    OPERATIONS(OnRelease);
    type.Needs<SortingGroup>();
}

void BattleshipPlacementShip::Init(ControllerBattleship& controller, Color color, int startRotation) {
    const int size = _referenceShip->Size();
    const float cell = controller.CellSize();
    _controller = controller;
    // Whole cells before the pivot, rounded down: 2 for a ship of five, 1 for four, 0 for two.
    _cellOffset = (size - 1) / 2;
    _startRotation = startRotation;
    _neutralColor = color;
    _overlappingColor = controller.OverlappingShipColor();
    // Has to come before SetSortingOrder below, which overwrites the depth.
    ResetStartPosition();
    SetRotation(startRotation);

    _graphicsContainer = _referenceShip->GraphicsContainer().Copy(&object);
    // Shifted back from the pivot, the graphics stand on the first cell. PositionWithOffset reads
    // the origin from them, so they must not be moved for looks alone.
    _graphicsContainer->SetLocalPosition({-cell * float(_cellOffset), 0});
    _defaultScale = Vec3(1, 1, 1) * (cell / DRAWN_CELL_SIZE);
    _renderer = _graphicsContainer->GetInChildren<SpriteRenderer>(Include::Inactive);
    _graphicTransition = _graphicsContainer->GetInChildren<Transizione>(Include::Inactive);
    _rotationAnimation = _graphicsContainer->GetInChildren<Rotazione>(Include::Inactive);
    _editElements = _graphicsContainer->GetInChildren<BattleshipShipEditElements>(Include::Inactive);
    _sortingGroup = object.Get<SortingGroup>();
    _transition->inizializzato = false;
    SetOnBoardLook(false);
    SetSortingOrder(_baseSortingOrder);
    ResetColor();

    _collider->size = {float(size) * cell, cell};
    // An even ship has its middle between two cells. With four cells of width 1 the centres run
    // from -1 to 2 about the pivot, so the collider moves by 0.5.
    _collider->offset = {EvenSize() ? cell / 2 : 0, 0};
    _touchable->eventiTocco.onPress.Add({this, &BattleshipPlacementShip::OnPress});
    _touchable->eventiTocco.onKeep.Add({this, &BattleshipPlacementShip::OnKeep});
}

// ---- Geometry ----

int BattleshipPlacementShip::Rotation() const { return (RoundHalfToEven(object.Euler().z) + 360) % 360; }

Vec2Int BattleshipPlacementShip::RotatedSize() const { return ExtentOf(_referenceShip->Size(), Rotation()); }

// The rotation is passed in so that a landing place can be worked out for an angle the piece has
// not reached yet.
Vec3 BattleshipPlacementShip::GetOffsetWithRotation(int rotation) const {
    return ToVec2(Heading(rotation)) * (-float(_cellOffset) * _controller->CellSize());
}

Vec3 BattleshipPlacementShip::LastCellPositionOffset() const {
    // From centre to centre, hence one cell less than the size.
    return Direction() * (float(_referenceShip->Size() - 1) * _controller->CellSize());
}

Maybe<BattleshipCell> BattleshipPlacementShip::GetCellAtPosition(Vec3 point) const {
    return _controller->GetCellAtWorldPosition(point);
}

Maybe<BattleshipCell> BattleshipPlacementShip::GetCellAtLastPosition() const {
    return GetCellAtPosition(PositionWithOffset() + LastCellPositionOffset());
}

Vec3 BattleshipPlacementShip::TryToPlaceInsideBoard(Vec3 origin) const {
    const Vec3 min = _controller->GetBoardCornerMin(), max = _controller->GetBoardCornerMax();
    const Vec3 length = LastCellPositionOffset();
    // The length is signed, so it limits the side towards which the ship points. With corners at 0
    // and 9 and a length of 3, an origin of 11 becomes 6; with a length of -3, an origin of 1
    // becomes 3.
    for (const auto axis : {&Vec3::x, &Vec3::y}) {
        origin.*axis = std::min(origin.*axis, max.*axis - std::max(length.*axis, 0.0f));
        origin.*axis = std::max(origin.*axis, min.*axis - std::min(length.*axis, 0.0f));
    }
    return origin;
}

Vec3 BattleshipPlacementShip::TryToPlaceInValidCell(Vec3 origin) const {
    const Vec2Int size = RotatedSize();
    // The ways are tried one after the other, so a place further to the right wins over a nearer
    // one to the left. Step 0 is the origin itself: if that is valid, it comes back unchanged.
    for (const Vec2Int way : {RIGHT, LEFT, UP, DOWN}) {
        // Half the signed extent, rounded up: a ship that points left or down is not moved along itself.
        const int steps = std::max(0, ((way.x ? size.x : size.y) + 1) / 2);
        for (int step = 0; step <= steps; ++step) {
            const Vec3 place = origin + ToVec2(way) * (float(step) * _controller->CellSize());
            if (_controller->ValidatePlacementPosition(size, place)) return place;
        }
    }
    return origin;
}

bool BattleshipPlacementShip::Validate() const {
    return _controller->ValidatePlacementPosition(RotatedSize(), PositionWithOffset());
}

void BattleshipPlacementShip::MoveOriginTo(Vec3 origin) {
    // The object stands at the pivot, so the offset to the origin is taken off again.
    object.SetPosition({(origin - PositionOffset()).xy(), object.Position().z});
}

// ---- Fingers ----

void BattleshipPlacementShip::OnPress(ToccoRef touch) {
    if (!_controller->canTap() || _currentTouch) return;
    // Lands a piece that is still flying. This comes first because the landing moves the object,
    // whose position is kept below, and clears IsPlacingAShip, which is set below.
    CancelPositionTween(true);
    _currentTouch = touch;
    _pressedAt = object.Position();
    _isInsideBoard = false;
    _controller->IsPlacingAShip = true;
    AnimateScale(_defaultScale);
}

// A touchable tells of every finger on the screen, also of those that hold something else.
void BattleshipPlacementShip::OnKeep(ToccoRef touch) {
    if (touch != _currentTouch) return;
    const Camera& camera = *_touchable->telecamera;
    const Vec3 finger = camera.ViewportToWorld(touch->posizioneScreen.xy()).xy();
    // The pivot follows the finger freely until the finger has been over a cell; from the next
    // call on, the whole ship is held inside the board.
    _dragPosition =
        _isInsideBoard ? TryToPlaceInsideBoard(finger + PositionOffset()) - PositionOffset() : finger;
    _isInsideBoard = _isInsideBoard || GetCellAtPosition(finger);
}

void BattleshipPlacementShip::OnFrame() {
    if (!_isDragging) {
        if (!_currentTouch || _currentTouch->distanzaPercorsaScreen <= _distanceToDrag) return;
        if (!_controller->canTap()) return; // the time ran out under a resting finger
        _isDragging = _controller->IsPlacingAShip = true;
        _controller->PlayAudioRandomPitch(_controller->Audio().DragShip);
        _controller->PlaceEmptyShips();
    }
    // Comes first, so that the checks and colours below no longer count the piece's own ship. On
    // later frames it does nothing.
    RemoveShip(false);
    _controller->SetShipsRotationElementColor();
    if (_dragPosition) MoveOriginTo(*_dragPosition + PositionOffset());
    SetColorValidation();
    _controller->ResetCellsColor();
    _controller->SetCellColorValidation();
    _controller->UpdateShipsSorting();
}

void BattleshipPlacementShip::OnRelease(ToccoRef touch) {
    if (touch != _currentTouch) return;
    if (!touch->isCancellato) {
        // To where a quick finger has got since the last frame, as if it had stayed there for one.
        OnKeep(touch);
        OnFrame();
    }
    _currentTouch = nullptr;
    _dragPosition.reset();
    _controller->IsPlacingAShip = false;
    // Cleared before Drop, because UpdateSortingOrder takes a dragged piece for a moving one.
    const bool wasDragged = std::exchange(_isDragging, false);
    // A tap is dropped when tapping is not allowed, but a drag is still brought to an end, or the
    // piece would stay where the finger left it.
    if (!wasDragged && !_controller->canTap()) return;
    if (touch->isCancellato) object.SetPosition(_pressedAt); // nobody has let go
    wasDragged || touch->isCancellato ? Drop() : Tap();
}

void BattleshipPlacementShip::Drop() {
    if (_rigidbody2D) _rigidbody2D->velocity = {};
    // The first cell decides. If only the last one is over the board, the piece is laid down from
    // that end; with neither it goes back to the tray.
    if (GetCellAtPosition()) {
        PlaceShip(true, true);
    } else if (const BattleshipCell* last = GetCellAtLastPosition()) {
        PlaceShipEmpty(*last);
        _controller->CheckIfAllShipsArePlaced();
    } else {
        ResetPlacement(true);
    }
    _controller->ResetCellsColor();
    _controller->PlaceEmptyShips();
    _controller->SetShipsRotationElementColor();
    _controller->SetCellColorValidation();
}

void BattleshipPlacementShip::Tap() {
    // Off the board a tap turns nothing; it only undoes the growth that OnPress began.
    if (!GetCellAtPosition() && !GetCellAtLastPosition()) return AnimateScale(_defaultScale * _standbySize);
    Rotate();
    _controller->PlayAudioRandomPitch(_controller->Audio().RotateShip);
}

void BattleshipPlacementShip::CancelDrag() {
    // _currentTouch is already empty when the touch is cancelled, so a release that follows from
    // it is ignored by OnRelease and does not drop the piece.
    _touchable->CancellaTocco(std::exchange(_currentTouch, nullptr));
    _dragPosition.reset();
    _isDragging = _controller->IsPlacingAShip = false;
}

// ---- Placing ----

void BattleshipPlacementShip::PlaceShip(bool check, bool playAudio) {
    // The old ship goes first, or it would stand in the way of the new one.
    RemoveShip(check);
    if (Validate()) {
        // A valid placement has its origin on a cell, so the cell is there to be read.
        const Vec2Int cell = GetCellAtPosition()->Position();
        SetPlacedShip(&_controller->PlaceShip(*_referenceShip, cell, Rotation()), false, playAudio);
        _controller->ResetCellsColor();
    } else if (const BattleshipCell* first = GetCellAtPosition()) {
        // There is no room here, so the piece snaps to the cell and waits among the empty ones.
        LieEmptyAt(first->object.Position());
    } else if (const BattleshipCell* last = GetCellAtLastPosition()) {
        PlaceShipEmpty(*last);
    }
    if (check) _controller->CheckIfAllShipsArePlaced();
}

void BattleshipPlacementShip::PlaceShipEmpty(const BattleshipCell& cell) {
    // Counts back from the last cell to the origin. Part of the piece may then stick out of the
    // board.
    LieEmptyAt(cell.object.Position() - LastCellPositionOffset());
    _controller->PlayAudioRandomPitch(_controller->Audio().PlaceShip);
}

void BattleshipPlacementShip::LieEmptyAt(Vec3 origin) {
    MoveOriginTo(origin);
    _isInsideBoard = true; // however it came here, it is tried again
    SetOnBoardLook(true);
    SetColorPlaced();
    _controller->AddEmptyShip(*this);
    _controller->SetShipsRotationElementColor();
}

void BattleshipPlacementShip::PlaceInCell(const BattleshipCell& cell) {
    CancelDrag(); // somebody else's finger may hold it
    _controller->ResetCellsColor();
    // The search works with origins and the flight with pivots, so the offset is added here and
    // taken off below. The clamp comes last because the search may return an origin that did not
    // fit.
    const Vec3 origin =
        TryToPlaceInsideBoard(TryToPlaceInValidCell(cell.object.Position() + PositionOffset()));
    // CancelDrag has cleared this flag, so it is set only now; the callback clears it on arrival.
    _controller->IsPlacingAShip = true;
    AnimateScale(_defaultScale);
    AnimatePlacement(origin - PositionOffset(), [this] {
        // Tested anew on landing, since the board may have changed during the flight.
        PlaceShip(true, true);
        _controller->IsPlacingAShip = false;
        if (!IsPlaced()) _controller->SetCellColorValidation();
    });
}

void BattleshipPlacementShip::SetPlacedShip(BattleshipShip* ship, bool animated, bool playAudio) {
    _placedShip = ship;
    // Null only forgets the ship; the piece stays where it is.
    if (!ship) return;
    _position = ship->Cells().front()->Position();
    _controller->RemoveEmptyShip(*this);
    if (!animated) return Settle(playAudio);
    _controller->IsPlacingAShip = true;
    AnimateRotation(ship->Rotation());
    AnimateScale(_defaultScale);
    // Aims with the offset of the final rotation, as the piece is still turning when it sets off.
    AnimatePlacement(ship->object.Position() - GetOffsetWithRotation(ship->Rotation()),
                     [this, playAudio] { Settle(playAudio); });
}

// Comes to rest exactly over its ship.
void BattleshipPlacementShip::Settle(bool playAudio) {
    // The ship may have been taken away during the flight, and then there is nothing to settle on.
    if (!IsPlaced()) return;
    _controller->IsPlacingAShip = false;
    // A turn still running would overwrite the angle set next. The angle in turn must be set
    // before the move, which takes its offset from it.
    RastelTween::Cancella(object, Tween::TipoTween::Ruota);
    SetRotation(_placedShip->Rotation());
    MoveOriginTo(_placedShip->object.Position());
    SetOnBoardLook(true);
    SetColorPlaced();
    UpdateSortingOrder(0);
    if (playAudio) _controller->PlayAudioRandomPitch(_controller->Audio().PlaceShip);
    _controller->SetShipsRotationElementColor();
}

void BattleshipPlacementShip::RemoveShip(bool check) {
    if (!IsPlaced()) return;
    _position = {};
    // _placedShip is emptied before the controller is called, so whatever that call leads to sees
    // the piece as unplaced.
    _controller->RemoveShip(*std::exchange(_placedShip, nullptr), check);
    _controller->AddEmptyShip(*this);
}

void BattleshipPlacementShip::Rotate(int rotation, bool check) {
    SetRotation(rotation);
    RemoveShip(check);
    _controller->ResetCellsColor();
    _controller->ValidatePlacedShips();
    // A turn about the pivot can push an end over the edge. With cells of 1 and the upper corner
    // at 9, a ship of five with its pivot at 8 turned upwards would reach 10; its origin goes from
    // 6 to 5 and its pivot to 7.
    MoveOriginTo(TryToPlaceInsideBoard());
    PlaceShip(check, false);
    // The turn may have freed cells, so pieces that lie empty get another try.
    _controller->PlaceEmptyShips();
    _controller->SetCellColorValidation();
}

void BattleshipPlacementShip::ResetPlacement(bool check) {
    CancelDrag();
    // The flight's callback must not run here, as it would place the piece again. CancelDrag has
    // already cleared the flag that the callback would have cleared.
    CancelPositionTween(false);
    RastelTween::Cancella(object, Tween::TipoTween::Ruota);
    RemoveShip(check);
    _isInsideBoard = false;
    SetRotation(_startRotation);
    object.SetPosition(_startPosition);
    SetOnBoardLook(false);
    ResetColor();
    _controller->ReturnToTray(*this);
    if (check) _controller->CheckIfAllShipsArePlaced();
}

// ---- Looks ----

void BattleshipPlacementShip::Show() {
    _editElements->object.SetActive(true);
    _transition->Appari();
    _graphicTransition->Appari();
}

void BattleshipPlacementShip::Hide() {
    _editElements->object.SetActive(false);
    _graphicTransition->Scompari(true);
}

// In the tray it is a little smaller, and sways.
void BattleshipPlacementShip::SetOnBoardLook(bool isOnBoard) {
    // A scale animation still running would overwrite the scale set here.
    RastelTween::Cancella(_graphicsContainer, Tween::TipoTween::Scala);
    _graphicsContainer->SetLocalScale(_defaultScale * (isOnBoard ? 1 : _standbySize));
    _rotationAnimation->SetEnabled(!isOnBoard);
    // The sway may stop at any angle, so the graphics are set straight.
    _rotationAnimation->object.SetLocalEuler({});
    _editElements->SetMoveElementActive(true);
    _editElements->SetRotateElementActive(isOnBoard);
}

// What is drawn on top is also nearer, so that fingers find it first.
void BattleshipPlacementShip::SetSortingOrder(int order) {
    _sortingGroup->order = order;
    // Each step of order brings it 0.1 nearer: order 51 lies at 0, 52 at -0.1 and 61 at -1.
    object.SetPosition({object.Position().xy(), float(order - _baseSortingOrder) * -0.1f});
}

void BattleshipPlacementShip::UpdateSortingOrder(int index) {
    const bool isMoving = _isDragging || _positionTween;
    // Placed pieces lie lowest at 51, empty ones follow from 52 on, and moving ones are at 61,
    // above the empty ones up to index 8. A piece flying to a ship it already has counts as
    // placed.
    SetSortingOrder(IsPlaced() ? _baseSortingOrder : isMoving ? FLYING_ORDER : _baseSortingOrder + 1 + index);
}

void BattleshipPlacementShip::SetColorValidation() {
    // Outside the board the colour is left alone, as there is no place to judge yet.
    if (_isInsideBoard) _renderer->color = IsPlaced() || Validate() ? _neutralColor : _overlappingColor;
}

void BattleshipPlacementShip::SetCellColorValidation() { _controller->SetCellColorValidation(*this); }

void BattleshipPlacementShip::AnimateScale(Vec3 scale) {
    RastelTween::Scala(_graphicsContainer, scale, _scaleAnimationTime)
        ->SetCurvaAnimazione(_scaleAnimationCurve)
        ->SetCancellaTweenSimili();
}

void BattleshipPlacementShip::AnimateRotation(int rotation) {
    const Quat target = Quat::FromEuler({0, 0, float(rotation)});
    // Takes nine tenths of the flight's time, so the turn is over before the piece lands. The
    // exact angle is then set once more.
    RastelTween::Ruota(object, target, _controller->AutoPlacementAnimationTime() * 0.9f)
        ->SetOnComplete([this, rotation] { SetRotation(rotation); });
}

void BattleshipPlacementShip::AnimatePlacement(Vec3 from, Vec3 target, Callback<void()> callback) {
    if (_positionTween) _positionTween->Cancella(false);
    SetSortingOrder(FLYING_ORDER);
    _positionTween = RastelTween::Muovi(object, target, _controller->AutoPlacementAnimationTime());
    _positionTween->SetFrom(from)->SetCurvaAnimazione(_controller->AutoPlacementAnimationCurve());
    _positionTween->SetOnComplete([this, target, callback] {
        // Cleared before the callback, since UpdateSortingOrder takes a set tween for a piece in
        // motion.
        _positionTween = nullptr;
        object.SetPosition(target); // a flight may be cut short
        callback();
    });
}

void BattleshipPlacementShip::CancelPositionTween(bool invokeOnComplete) {
    const TweenRef flight = std::exchange(_positionTween, nullptr);
    if (!flight) return;
    // Kept before the flight is cancelled, to be run afterwards. With true the piece jumps to its
    // target and is placed as if it had arrived; with false it stays where the flight was cut off.
    const Callback<void()> arrive = flight->eventoOnComplete;
    flight->Cancella();
    if (invokeOnComplete) arrive();
}

} // namespace Ostrevan::NPlayers::Battleship::Placement
