/*
 * Takes one bean bag through its life: waiting in the queue, held in a hand, flying, sliding and
 * shrinking away. Initialize leaves it closed to fingers; MakeReadyToThrow grows it and, once its
 * circle has appeared, either lets one finger in or starts the computer's routine. A release ends
 * in PutBack or, by way of the controller, in Launch. From then on OnPhysicsStep moves the height,
 * lands the bag, reports that it rests and tests the hole, with Thrown, _landed and isGone_
 * marking the stage reached. Points and turns are left to the controller, which is told of each
 * event.
 */
#include "games/board/cornhole/CornBag.h"

#include "games/board/cornhole/ControllerCornhole.h"
#include "games/common/SeatAngle.h"
#include "runtime/input/Input.h"

namespace Ostrevan::NPlayers::Cornhole {

DESCRIBE(CornBag, Component) {
    FIELDS(touchable, draggable, collider, body, sorting, picture, shadow, print, MeshScaler, Trail,
           positionLimiter, speedLimiter, circle, _landAnimationCurve, _dragSizeCurve);
    NOT_EMPTY(marks);
}

// ---- Waiting ----

void CornBag::Initialize(ControllerCornhole& controller, int playerId, int bagId, bool ai) {
    controller_ = controller;
    draggable->eventoOnBeginDrag.Add({this, &CornBag::OnBeginDrag});
    draggable->eventoOnEndDrag.Add({this, &CornBag::OnEndDrag});
    PlayerId = playerId;
    AI = ai;
    Thrown = _landed = false;

    // The seat indexes both colour lists and marks with at(), which throws if a list is too short,
    // so each needs an entry for every seat that plays.
    const auto seat = std::size_t(playerId);
    body->kind = BodyKind::Kinematic;
    picture->color = controller.playerColors.at(seat).WithAlpha(0);
    print->picture = marks.at(seat);
    Trail->Clear();
    Trail->emitting = false;
    Trail->color = controller.trailColors.at(seat);
    speedLimiter->velocitaMassima = controller.maxBagSpeed;
    AllowFingers(0);
    collider->SetEnabled(false);
    positionLimiter->SetEnabled(false);
    MeshScaler->intervalli.at(0).coordinataB = controller.maxBagHeight;
    sorting->order = bagId + controller.bagSortingOrder;

    SetShadowEnabled(false);
    object.SetLocalScale(0);
    RastelTween::Alpha(picture->object, 1, 0.3f);
    // The bags pop up one after another: number 0 at once, number 2 after 0.6 s.
    RastelTween::Scala(object, controller.standbyBagScale, 0.3f)
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
        ->SetDelay(0.3f * float(bagId))
        ->SetOnComplete({this, &CornBag::FinishSpawning});
}

void CornBag::FinishSpawning() {
    collider->SetEnabled(true);
    draggable->SetEnabled(!AI);
    touchable->SetEnabled(!AI);
}

void CornBag::AllowFingers(int count) { draggable->vincoliMassimiSuOggetto = count; }

void CornBag::MakeReadyToThrow() {
    // This also stops the spawning tween, whose completion would have called FinishSpawning.
    RastelTween::Cancella(object);
    FinishSpawning(); // its turn may have come before it had appeared
    RastelTween::Scala(object, controller_->bagScale, 0.3f)
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
        ->SetOnComplete({this, &CornBag::BecomeReady});
    sorting->order = controller_->bagSortingOrder;
}

void CornBag::BecomeReady() {
    body->kind = BodyKind::Dynamic;
    collider->isTrigger = false; // while it waited it swept over the board with the camera
    positionLimiter->SetEnabled(true);
    SetShadowEnabled(true);
    TurnToRest();
    // A bag already in a hand gets neither circle nor a second start. Otherwise CanBeGrabbed stays
    // false until the circle has appeared and the finger count rises from 0 to 1.
    if (_dragging) return;
    circle->Appari([this] { AI ? MoveAI() : AllowFingers(1); });
}

// Two seats hold their bags turned away; the print still faces its thrower.
void CornBag::TurnToRest() {
    object.SetRotation(Quat::AroundZ(IsBottomPlayer() ? 0 : 180));
    print->object.SetRotation(Quat::AroundZ(SeatAngle(player())));
}

// ---- In a hand ----

void CornBag::OnBeginDrag(ToccoRef) {
    _dragging = true;
    SetHeight(EvaluateDragCurve(position().y)); // a flick may be over before the next physics step
    controller_->GrabBag(*this);
    // Off while it is held and in the air; PutBack or Land turns it on again.
    collider->SetEnabled(false);
    if (circle->isAppearing)
        circle->object.SetActive(false);
    else
        circle->Scompari(true);
    body->freezeRotation = true;
    // The other seats' bags are turned by 180 degrees, so the local offset changes its sign to
    // point the same way on the board: -2 in a turned frame is +2 outside it.
    const Vec3 offset = controller_->bagHeldOffset * (IsBottomPlayer() ? 1 : -1);
    RastelTween::Muovi(picture->object, offset, 0.1f)->SetLocalCoordinate();
}

float CornBag::EvaluateDragCurve(float y) const {
    const float from = controller_->bagSpawnPoint->Position().y;
    const float way = RastelFramework::Remappa(y, from, controller_->aiThrowPosition.y, 0, 1);
    // The curve's value is held to 0..1, so at 0.5 and a greatest height of 10 the result is 0.1 +
    // 9.9 * 0.5 = 5.05. It stays above 0 because OnPhysicsStep lets a thrown bag fly only from a
    // height above 0.
    return Lerp(0.1f, controller_->bagMaxDragHeight, Clamp01(_dragSizeCurve.At(way)));
}

void CornBag::LetGo() {
    _dragging = false;
    body->freezeRotation = false;
}

void CornBag::OnEndDrag(ToccoRef tocco) {
    LetGo();
    RastelTween::Muovi(picture->object, Vec3(), 0.1f)->SetLocalCoordinate();
    // With a threshold of 10, a bag at 8 under a finger at 12 takes the 12 and flies; under a
    // finger at 9 it goes back, as does one at exactly 10. Without a touch it goes back at any
    // speed.
    const float leastSpeed = controller_->speedToTriggerThrow;
    // A flick may be over before the spring has brought the bag up to its pace.
    if (tocco && body->velocity.Length() <= leastSpeed) body->velocity = VelocityOf(tocco->fingerId);
    if (tocco && !tocco->isCancellato && body->velocity.Length() > leastSpeed)
        controller_->LaunchBag(*this);
    else
        PutBack();
}

Vec2 CornBag::VelocityOf(int finger) const {
    const Camera& camera = *controller_->camera;
    // Subtracting the world point of the screen's origin removes the camera's position and leaves
    // its scale and turn, which makes a velocity out of a point.
    return (camera.ScreenToWorld(input->VelocityOf(finger)) - camera.ScreenToWorld(Vec2())).xy();
}

void CornBag::PutBack() {
    controller_->DropBag();
    body->Stop();
    TurnToRest();
    collider->SetEnabled(true); // fingers find it by its collider
    circle->object.SetActive(true);
    circle->Appari();
}

Routine CornBag::AIRoutine() {
    ControllerCornhole& game = *controller_;
    co_await Seconds(0.4f);
    OnBeginDrag({});
    const Vec2 error = game.GetAIOffset().xy();
    Vec2 target = position() + game.aiThrowPosition.xy();
    // Below the hard range the error also changes how far the bag is drawn, and with it the height
    // at which it is let go.
    if (game.difficultyCalculated() < game.difficultyInvervalHard.x) target.y += error.y;
    // This ends 0.9 s after the grab, when the routine itself has run out, so the error is
    // captured by value and the controller is reached through the member. It launches directly,
    // without the speed test in OnEndDrag.
    RastelTween::Muovi(object, Vec3(target, EvaluateDragCurve(target.y)), 0.5f)
        ->SetDelay(0.4f)
        ->SetCurvaAnimazione(CurvaAnimazione::BackIn())
        ->SetOnComplete([this, error] {
            LetGo();
            body->velocity = Vec2(0, controller_->maxBagSpeed) + error;
            controller_->LaunchBag(*this);
        });
    co_await Seconds(0.4f);
    // OnEndDrag is not called here, so the picture's held offset is undone by hand: from 0.6 s to
    // 0.9 s after the grab, ending together with the drag.
    RastelTween::Muovi(picture->object, Vec3(), 0.3f)->SetLocalCoordinate()->SetDelay(0.2f);
}

// ---- Flying and sliding ----

void CornBag::Launch(float velocity) {
    const float fullSpeed = controller_->maxBagSpeed;
    Trail->emitting = true;
    Thrown = true;
    draggable->vincoliMassimiSuOggetto = 0;
    _launchPosition = position();
    // Faster throws rise no higher than one at full speed. At 7.5 of 15 and a velocity of 0.5, the
    // bag starts with 0.25 of height a step.
    _zSpeed = std::min(fullSpeed, body->velocity.Length()) / fullSpeed * velocity;
    body->drag = controller_->bagAirborneDrag;
    body->angularVelocity = float(TheWorld().random.Int(-360, 360));
    _rotationDirection = body->angularVelocity >= 0 ? 1 : -1;
    sorting->order = controller_->bagSortingOrder + 1;
}

void CornBag::SetHeight(float height) { object.SetPosition(Vec3(object.Position().xy(), height)); }

void CornBag::OnPhysicsStep() {
    // One that shrinks away is not judged again, wherever it stops.
    if (!controller_ || isGone_) return;
    ControllerCornhole& game = *controller_;
    const float step = TheWorld().clock.physicsStep;
    // A cancelled finger lets go without a word.
    if (_dragging && !AI && draggable->numeroVincoli() == 0) OnEndDrag({});
    if (body->velocity.Length() > game.bagStopSpeed) Moving = true;

    // The height tested is that from before this step, so a bag may dip below 0 and lands one step
    // later, when Land sets it to 0. A waiting bag at height 0 has a _zSpeed of 0 and so does not
    // land.
    if (const float height = object.Position().z; height > 0 && Thrown) {
        _zSpeed -= step * game.gravityMultiplier;
        SetHeight(height + _zSpeed);
    } else if (!_landed && _zSpeed != 0) {
        Land();
    }
    // Helps people's throws, sideways and in the air only. The pull grows with the distance: 2
    // units aside, strength 4 and a step of 0.02 s add 0.16 to the speed.
    if (Thrown && !_landed && !AI && game.BagIntersectsWithMagnet(*this)) {
        const float aside = game.magnetArea->object.Position().x - position().x;
        body->velocity.x += aside * OfDifficulty(game.difficultySetting, game.magnetStrength) * step;
    }
    if (Thrown && body->velocity.Length() < game.bagStopSpeed) EndMove();
    if (_dragging) SetHeight(EvaluateDragCurve(position().y));

    // Measured after EndMove, which may just have stopped the body: where the limit is 0, the bag
    // can then drop in within the same step. isGone_ is asked again below because Land may have
    // sent the bag away since the check at the top.
    const bool isSlowEnough =
        body->velocity.Length() <= OfDifficulty(game.difficultySetting, game.maxSpeedToEnterHole);
    if (_landed && !isGone_ && isSlowEnough && game.BagInstersectsWithHole(*this)) game.BagInHole(*this);
}

void CornBag::Land() {
    ControllerCornhole& game = *controller_;
    game.BagLanded(*this);
    _landed = true;
    SetHeight(0);
    body->drag = body->angularDrag = game.bagLandedDrag;
    // A miss is reported as stopped before it vanishes, since OnPhysicsStep does nothing more for
    // a bag that is gone.
    if (!game.BagIntersectsWithBoard(*this)) {
        EndMove();
        return Despawn();
    }
    collider->SetEnabled(true);
    sorting->order = game.bagSortingOrder;
    // The map must be bound before the tween begins to raise the fold.
    BindHeightMap();
    RastelTween::Valore(object, 0.0f, game.bagFoldIntensity, 1)
        ->SetCurvaAnimazione(_landAnimationCurve)
        ->SetOnUpdate([this](float intensity) { SetFold(intensity); });
}

void CornBag::EndMove() {
    // OnPhysicsStep comes here in each step in which a thrown bag is slower than bagStopSpeed, so
    // the controller hears of the same rest repeatedly.
    controller_->BagStoppedMoving(*this, false);
    // At rest at once: a hole that takes only resting bags must not wait until the match is over.
    if (std::exchange(Moving, false)) body->Stop();
    Trail->emitting = false;
}

void CornBag::Despawn(std::optional<Vec2> target) {
    // The first call wins, and its target with it. Nothing here clears the flag again, not even
    // Initialize, so a bag that has gone cannot be used for another throw.
    if (std::exchange(isGone_, true)) return;
    collider->SetEnabled(false);
    draggable->SetEnabled(false);
    touchable->SetEnabled(false);
    body->Stop();
    Trail->emitting = false;
    SetFold(0);
    SetShadowEnabled(false);
    // Ends the fold tween, which would otherwise raise the fold again, and has to come before the
    // new tweens on the same object.
    RastelTween::Cancella(object);
    RastelTween::Alpha(picture->object, 0, 0.3f)->SetOnComplete([this] { object.SetActive(false); });
    RastelTween::Scala(object, 0.5f, 0.3f)->SetCurvaAnimazione(CurvaAnimazione::BackIn());
    RastelTween::Muovi(object, target.value_or(position()), 0.3f)
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth());
    RastelTween::RuotaZ(picture->object, -180.0f * float(_rotationDirection), 0.3f);
}

// ---- Looks ----

void CornBag::BindHeightMap() {
    heightMap_ = controller_->heightMap();
    for (const Ref<SpriteRenderer>& sprite : {picture, shadow})
        sprite->OwnMaterial()->SetPicture("_HeightMap", heightMap_);
}

void CornBag::SetFold(float intensity) {
    for (const Ref<SpriteRenderer>& sprite : {picture, shadow})
        sprite->OwnMaterial()->SetNumber("_Intensity", intensity);
}

void CornBag::SetShadowEnabled(bool enabled) {
    // An earlier fade-out would otherwise finish later and switch off a shadow that has been
    // turned on since.
    RastelTween::Cancella(shadow->object);
    if (enabled) shadow->object.SetActive(true);
    RastelTween::Alpha(shadow->object, enabled ? controller_->bagShadowOpacity : 0, 0.3f)
        ->SetOnComplete([this, enabled] { shadow->object.SetActive(enabled); });
}

// The shadow follows the interpolated pose; from the physics step it would judder.
void CornBag::OnLateFrame() {
    if (!controller_) return;
    const ControllerCornhole& game = *controller_;
    const Vec3 place = object.Position();
    const float height = Clamp01(place.z / game.maxBagHeight);
    // Halfway up, at 12.5 of 25, an offset of (0.2, -0.2) and a greatest one of (15, -7) put the
    // shadow at (7.7, -3.7) from the bag.
    shadow->object.SetPosition(Vec3(place.xy()) + game.bagShadowOffset +
                               game.bagShadowMaxHeightOffset * height);
    // The fades run on the picture alone; the print copies its alpha.
    print->color.a = picture->color.a;
    if (heightMap_ && heightMap_ != game.heightMap()) BindHeightMap(); // the screen has another size
}

} // namespace Ostrevan::NPlayers::Cornhole
