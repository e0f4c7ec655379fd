/*
 * Turns one body part in each physics step, either by steering it towards a pose or, for the body
 * after a jump, by spinning it. Button events set isPressed, which picks the pose from the
 * controller's table; the leg's OnJump starts the flip. Two timers bound a flip, one for the
 * earliest end and one for the latest, and ending it cancels the other call. Once the wrestler's
 * head is hit, the part is no longer driven.
 */
#include "games/arcade/wrestle/WrestleRotator.h"

#include "games/arcade/wrestle/WrestleController.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleRotator, Subscriber) {
    FIELDS(bodyType);
    type.Needs<Body>();
}

static constexpr float KICK_SECONDS = 0.25f;
static constexpr float SHORTEST_FLIP = 0.4f, LONGEST_FLIP = 1.2f; // seconds
static constexpr float HELD_SPIN_FACTOR = 1.2f, FLIP_TOLERANCE = 15;

// Brings an angle to within half a turn either way: 270 becomes -90.
static float NormalizeAngle(float degrees) { return DeltaAngle(0, degrees); }

void WrestleRotator::OnEnabled() {
    wrestler_ = WrestlerEntity::Above(object);
    myLeg = wrestler_->myLeg;
    myRigidbody2D = object.Get<Body>();
    velocitySign = wrestler_->isLookingLeft ? -1 : 1;

    Subscribe(*WrestlerHead::OnHeadHit, {this, &WrestleRotator::OnDeath});
    Subscribe(*WrestleController::OnButtonPress, {this, &WrestleRotator::OnButtonPress});
    Subscribe(*WrestleController::OnButtonRelease, {this, &WrestleRotator::OnButtonRelease});
    Subscribe(*WrestleController::OnBodyRotationsUpdate, {this, &WrestleRotator::UpdateBodyRotations});
    Subscribe(myLeg->OnJump, {this, &WrestleRotator::StartJumpRotation});
}

void WrestleRotator::UpdateBodyRotations() {
    const auto& table = WrestleController::instance->bodyRotations;
    defaultRotation = table.at({bodyType, false});
    pressedRotation = table.at({bodyType, true});
}

void WrestleRotator::OnButtonPress(Player player) {
    if (player != wrestler_->myPlayer) return;
    isPressed = true;
    if (isKicking || (bodyType != WrestleBodyType::THIGH && bodyType != WrestleBodyType::SHIN)) return;
    // The kick holds the pressed pose for its full time even after a short tap. A press during it
    // doesn't prolong it.
    isKicking = true;
    CallLater(KICK_SECONDS, {this, &WrestleRotator::SetIsKickingFalse});
}

void WrestleRotator::OnButtonRelease(Player player) {
    if (player == wrestler_->myPlayer) isPressed = false;
}

void WrestleRotator::StartJumpRotation(float jumpForce) {
    if (bodyType != WrestleBodyType::BODY || !myLeg->isGrounded) return;
    const WrestleSettings& settings = Settings();
    const float weakest = settings.JumpForce(GameView::instance->playingTeamMatch());
    // With a weakest force of 10 and a bonus of 4, an impulse of 12 gives 0.5, the middle of the
    // two spin speeds.
    const float strength = InverseLerp(weakest, weakest + settings.positionalJumpForce.y, jumpForce);
    rotationOnJump = Lerp(settings.bodyRotationOnJump.x, settings.bodyRotationOnJump.y, strength);
    startRotation = NormalizeAngle(myRigidbody2D->Angle());
    isFlipping = true;
    CallLater(LONGEST_FLIP, {this, &WrestleRotator::SetIsFlippingFalse});
    // Just after takeoff the body is still near its start angle, which would pass for a full turn,
    // so the check waits.
    CallLater(SHORTEST_FLIP, {this, &WrestleRotator::CheckFlipping});
}

void WrestleRotator::SetIsFlippingFalse() {
    isFlipping = checkFlipping = false;
    myRigidbody2D->angularVelocity = 0;
    CancelCalls({this, &WrestleRotator::CheckFlipping});
}

void WrestleRotator::OnPhysicsStep() {
    if (isDead) return;
    // Until the body has made its first step this stays empty and is asked for again; then it is
    // kept.
    if (!bodyRotationInfo) bodyRotationInfo = wrestler_->body->Get<WrestleRotator>()->rotationInfo;
    rotationInfo = IsPressing() ? pressedRotation : defaultRotation;
    if (myLeg->isGrounded) checkFlipping = false;
    IsFlipping() ? Flip() : Steer();
}

void WrestleRotator::Flip() {
    // Looking right the sign is 1, so a positive rotationOnJump spins clockwise, which is forward.
    myRigidbody2D->angularVelocity = (isPressed ? HELD_SPIN_FACTOR : 1) * rotationOnJump * -velocitySign;
    if (!checkFlipping || std::abs(startRotation - NormalizeAngle(myRigidbody2D->Angle())) >= FLIP_TOLERANCE)
        return;
    isFlipping = checkFlipping = false;
    myRigidbody2D->angularVelocity = 0;
    CancelCalls({this, &WrestleRotator::SetIsFlippingFalse});
}

void WrestleRotator::Steer() {
    float force = rotationInfo->rotationForce * wrestler_->rotationMultiplicator;
    const bool isCarried = !myLeg->isGrounded && !myLeg->isJumping;
    if (bodyType == WrestleBodyType::BODY && !isPressed && isCarried) force /= 2;
    if (bodyType == WrestleBodyType::THIGH) force = -force; // its angle counts from it, not to it

    const float error = NormalizeAngle(TargetAngle() * velocitySign - CurrentAngle());
    // The speed falls with the error: a force of 200 at 90 degrees off gives 100 degrees a second,
    // or 2 in a step of 0.02.
    myRigidbody2D->TurnTo(myRigidbody2D->Angle() + force * error / 180 * TheWorld().clock.physicsStep);
}

float WrestleRotator::CurrentAngle() const {
    switch (bodyType) {
    case WrestleBodyType::BODY:
        return SignedAngle({0, 1}, wrestler_->body->Up().xy());
    case WrestleBodyType::THIGH:
        // A thigh that hangs straight has its up along the world's up, which gives 180; turned 30
        // degrees counter-clockwise it gives 150.
        return SignedAngle(wrestler_->thigh->Up().xy(), {0, -1});
    case WrestleBodyType::SHIN:
        return SignedAngle(wrestler_->thigh->Up().xy(), -wrestler_->shin->Up().xy());
    default:
        return 0;
    }
}

float WrestleRotator::TargetAngle() const {
    const float target = rotationInfo->targetRotation;
    // A held button straightens the leg against the ground, whatever the table says.
    if (bodyType == WrestleBodyType::SHIN && IsPressing() && myLeg->isGrounded) return 180;
    if (bodyType != WrestleBodyType::THIGH || !isPressed || myLeg->isGrounded || !bodyRotationInfo)
        return target;

    // In the air the thigh swings with the body's tilt. The body's target counts as radians here.
    const Vec2 rest = WrestleController::Rotate({0, 1}, bodyRotationInfo->targetRotation * velocitySign);
    const float tilt = std::abs(SignedAngle(wrestler_->body->Up().xy(), rest));
    // With an offset of 45, a tilt of 0 takes 45 off the target, 90 leaves it as it is and 180
    // adds 45.
    return target + Settings().thighAmplitudeOffset * (2 * tilt / 180 - 1);
}

} // namespace Ostrevan::Brisolas::Wrestle
