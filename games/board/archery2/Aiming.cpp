// From the draw of the bow to its release.
#include "games/board/archery2/ControllerArchery2.h"

#include "runtime/input/Input.h"
#include "runtime/ui/Pointers.h"

namespace Ostrevan::NPlayers::Archery2 {

// x swings between -1 and 1 and y between -a and a, b * PI times as fast. At time 0 the curve is
// at the origin.
Vec3 ControllerArchery2::LissajousCurve(float time, float a, float b) {
    return {std::sin(time), a * std::sin(time * b * PI), 0};
}

// A random direction times a random length: with radii 1 and 3 the result lies between 1 and 3
// away from the point.
Vec2 ControllerArchery2::RandomPointInsideAnnulus(Vec2 point, float minRadius, float maxRadius) {
    const Vec2 direction = TheWorld().random.OnUnitCircle();
    return point + direction * TheWorld().random.Float(minRadius, maxRadius);
}

// Goes through the screen: the main camera gives the pixel, and the interface's camera turns it
// back into a point at the container's depth. A container at z 10 and a camera at z -5 make that
// depth 15.
Vec3 ControllerArchery2::OnInterface(Vec3 point) const {
    const float distance = _uiContainer->Position().z - _uiCamera->object.Position().z;
    return _uiCamera->ScreenToWorld({_camera->WorldToScreen(point).xy(), distance});
}

void ControllerArchery2::SetAimPosition(Vec3 position) { _aim->object.SetPosition(OnInterface(position)); }

// The offset counts from the bow's resting place, not from where it is now, so 0 brings it home. A
// slide still under way is cancelled first, or both would move the bow.
void ControllerArchery2::SlideBow(float offset, float time) {
    RastelTween::Cancella(_bow->object, Tween::TipoTween::Muovi);
    RastelTween::MuoviZ(_bow->object, _bowPosition.z + offset, time)
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth);
}

// ---- Drawing ----

// A hand that holds the device by its edge, lies at a seat or was there before the shot stirs a little, and
// draws nothing unless it pulls.
bool ControllerArchery2::IsAtRest(const Tocco& finger) const {
    constexpr float edge = 0.03f; // in parts of the screen
    const auto [x, y, depth] = finger.posizioneInizialeScreen;
    // Reasons to doubt the finger, judged by where and when it began. A start at x 0.98 is 0.02
    // from the edge and so within it.
    const bool mayRest = finger.tempoInizioTocco < _openedAt || std::min({x, 1 - x, y, 1 - y}) < edge ||
                         pointers->InterfaceAt(finger.posizioneInizialePixel.xy());
    // Compares the start with the present position, so a doubted finger can still draw later, once
    // it has moved far enough.
    return mayRest && Input::OnlyStirs(finger.posizioneInizialePixel.xy(), finger.posizionePixel.xy());
}

void ControllerArchery2::OnBeginDragTouchArea(ToccoRef touch) {
    if (!canTap() || _currentTouch || IsAtRest(*touch)) return;
    // The drag's starting point decides, not where the finger is by now.
    if (_touchAreaGraphic->Area().Contains(_touchAreaGraphic->PointAt(touch->posizioneInizialePixel.xy()))) {
        _currentTouch = touch;
        _touchArea->Tieni(touch->fingerId);
        PullArrow();
    } else if (!touch->IsOverUI()) {
        _touchAreaGraphic->object.SetActive(true);
    }
}

void ControllerArchery2::PullArrow() {
    // Chosen only when no aim is kept, so a draw after an undone one goes on from the old aim.
    if (!_aimPosition)
        _aimPosition = GetTargetPoint(
            RandomPointInsideAnnulus({}, _initialAimOffsetMinMax.x, _initialAimOffsetMinMax.y));
    SetAimPosition(*_aimPosition);
    // Has to come before the two delays, because it clears the flags that they raise.
    _aim->SetActive(true);
    _aim->SetDelay(_aimDelay);
    _aim->SetCircleDelay(_aimDelayToShowCircle);
    MoveCamera({_camera->object.Position().xy(), CameraHome().z - _cameraAimOffset}, 0.5f);
    _bow->_audioSource->clip = _sounds.ArrowPrepare;
    _bow->_audioSource->Play();
    // Without an arrow the sight and the camera still respond, but the bow stays where it is.
    if (!_currentArrow) return;
    _bow->PlayPullAnimation();
    SlideBow(_bowAimPositionOffset, 0.5f);
}

// ---- Holding ----

void ControllerArchery2::OnFrame() {
    // Measured from the start of the touch, not from the last frame: a finger held still away from
    // its start keeps the aim moving, like a stick.
    if (_currentTouch && canTap())
        _touchDirection =
            (_currentTouch->posizioneWorld - _currentTouch->posizioneInizialeWorld) * _aimDistanceMultiplier;
    if (_touchDirection && _aimPosition && (_currentTouch || IsBotShooting())) MoveAim();
    if (_currentArrow) RunAimTime();
    if (_windDisplay->object.IsActive())
        _windDisplay->SetPosition(
            OnInterface(_target->object.Position() + Vec3(_windDisplay->OffsetFromTarget())), *_uiCamera);
}

void ControllerArchery2::MoveAim() {
    // Fingers are seen by the interface's camera, which does not turn with the seat.
    if (_camera->object.Up().y < 0) *_touchDirection *= -1;

    const float delta = TheWorld().clock.delta;
    float share = AimSpeed();
    if (_moveDampingElapsedTime <= _initialMoveDampingTime) {
        _moveDampingElapsedTime += delta;
        share = (1 - _initialMoveDamping) / std::max(_moveDampingElapsedTime / _initialMoveDampingTime, 1.0f);
    }
    // The factor 60 makes the step independent of the frame rate: a delta of 1/60 gives 1, and
    // 1/30 gives 2.
    const Vec3 aim = *_aimPosition + *_touchDirection * (share * delta * 60);

    const Vec3 centre = _target->object.Position();
    // The aim stays within a radius around the target that grows with its depth: at z 15 it is
    // _aimMaxRadius, at z 30 twice that.
    _aimPosition = centre + ClampLength(aim - centre, _aimMaxRadius * std::abs(centre.z) / 15);
    SetAimPosition(*_aimPosition);
    _bow->LookAt(*_aimPosition);
}

// Runs each frame while an arrow is on the bow. Time counts only once the circle is visible, and
// when it is used up the draw ends without the finger being lifted.
void ControllerArchery2::RunAimTime() {
    if (_aim->IsCircleDelayCompleted() && (IsBotShooting() || _currentTouch) && !_aim->IsCircleActive())
        _aim->SetCircleActive(true);
    if (!_aim->IsCircleActive()) return;
    _aimTime += TheWorld().clock.delta;
    _aim->SetProgress(_aimTime / _maxAimTime);
    if (_aimTime < _maxAimTime) return;
    // Must come before ReleaseArrow, which forgets the touch.
    _touchArea->CancellaTocco(_currentTouch);
    ReleaseArrow();
}

// ---- Letting go ----

void ControllerArchery2::OnEndDragTouchArea(ToccoRef touch) {
    // A cancelled touch counts as not let go and so undoes the draw instead of shooting.
    if (canTap() && touch == _currentTouch) ReleaseArrow(!touch->isCancellato);
}

void ControllerArchery2::ReleaseArrow(bool isLetGo) {
    // The delay must be asked for here, since SetActive(false) below clears its flag. A finger
    // lifted too early only undoes the draw.
    isLetGo && _aim->IsDelayCompleted() ? ShootArrow() : UndoDraw();
    _currentTouch = nullptr;
    _touchDirection.reset();
    _moveDampingElapsedTime = _aimTime = 0;
    _aim->SetCircleActive(false);
    _aim->SetActive(false);
    _bow->_audioSource->Stop();
}

// The arrow stays on the bow, and the aim where it was.
void ControllerArchery2::UndoDraw() {
    _bow->ResetAnimation();
    SlideBow(0, 0.3f);
    MoveCamera(CameraHome(), 0.5f);
}

} // namespace Ostrevan::NPlayers::Archery2
