/*
 * Drives a runner by rewriting its body's velocity on each physics step, from flags that the
 * round's events and the ground probe set. CheckGround must come first, since it decides between
 * standing, falling and flipping. Jump only turns the gravity and sets isJumping; the next step
 * supplies the speed. Leaving the view leads through Die to the controller, and ResetState undoes
 * that for the next round. A person's tap goes through a short timer instead of straight to Jump.
 */
#include "games/arcade/gravity_run/GravityRunEntity.h"

#include "games/arcade/gravity_run/GravityRunCamera.h"
#include "games/arcade/gravity_run/GravityRunController.h"
#include "games/arcade/gravity_run/GravityRunPlayerAnimator.h"
#include "games/arcade/gravity_run/GravityRunTrackSpawner.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(GravityRunEntity, Subscriber) {
    FIELDS(settings, footTransform, headTransform, spriteRenderersParent, watchedRenderer, myPlayer,
           startUpsideDown, playersToIgnoreColliders);
    type.Needs<Body>();
    type.Needs<SoundSource>();
}

void GravityRunEntity::OnCreated() { startPosition = object.Position(); }

void GravityRunEntity::OnEnabled() {
    Subscribe(*GravityRunController::OnRoundStart, {this, &GravityRunEntity::HandleRoundStart});
    Subscribe(*GravityRunController::OnRoundEnd, {this, &GravityRunEntity::HandleRoundEnd});
    Subscribe(*GravityRunController::OnRoundReset, {this, &GravityRunEntity::ResetState});
    // The handler is virtual, so a bot's own version is called through this pointer too.
    Subscribe(*GravityRunTrackSpawner::OnTrackChange, {this, &GravityRunEntity::HandleVelocityChange});
}

void GravityRunEntity::OnStarted() {
    yVelocity = settings->yVelocity;
    fallVelocity = settings->fallVelocity;
    footOverlapRadius = settings->footOverlapRadius;
    jumpSound = settings->jumpSound;
    deathSound = settings->deathSound;
    groundMask = GravityRunController::instance->groundMask;
    myBody = object.Get<Body>();
    audioSource_ = object.Get<SoundSource>();
    watchedRenderer->onInvisible.Add({this, &GravityRunEntity::OnBecameInvisible});
    GoToStart();
    IgnoreOtherPlayerColliders();
}

void GravityRunEntity::GoToStart() {
    const float offset = GravityRunController::instance->GetPlayerXOffset(myPlayer);
    object.SetPosition(startPosition + Vec3(offset, 0, 0));
    isGoingUp = startUpsideDown;
    Spin();
}

// Its own colliders share a body, and never meet anyway.
void GravityRunEntity::IgnoreOtherPlayerColliders() {
    // A runner may be in its own list, hence the test for the same collider.
    for (Collider* own : object.AllInChildren<Collider>())
        for (const Ref<Object>& runner : playersToIgnoreColliders)
            for (Collider* other : runner->AllInChildren<Collider>())
                if (other != own) physics->Ignore(*own, *other);
}

// ---- Running and flying ----

void GravityRunEntity::OnPhysicsStep() {
    CheckGround();
    if (!hasRoundStarted && !isBraking) return;
    if (isFrozen || isDead) return myBody->Stop();
    if (isBraking)
        currentXVelocity = std::max(currentXVelocity - decelerationFactor, 0.0f);
    else
        Accelerate();
    // A flip goes by its gravity, not by the body's velocity, which a grazed corner may have turned round.
    const float sinking = isJumping ? yVelocity : isGrounded ? 0 : fallVelocity;
    myBody->velocity = Vec2(currentXVelocity, 0) + Down() * sinking;
}

void GravityRunEntity::CheckGround() {
    // After a flip this probes at the other end of the runner, so the floor it is leaving is not
    // taken for its landing.
    const Vec2 sole = (isGoingUp ? headTransform : footTransform)->Position().xy();
    const bool found = !physics->InCircle(sole, footOverlapRadius, groundMask).empty();
    // Both animation checks need the previous isGrounded, so it is updated after them. This one is
    // for running off an edge without a flip.
    if (!found && isGrounded && !isJumping) myAnimator->TriggerJumpAnimation(isGoingUp);
    // With a tap still waiting, the run animation is skipped, because the runner is about to flip
    // again.
    if (found && !isGrounded && jumpBufferCounter <= 0) myAnimator->TryRunning();
    isGrounded = found;
    if (found) isJumping = false;
}

void GravityRunEntity::Jump() {
    // isGrounded stays true until the next CheckGround, so isJumping is what stops a second flip
    // within the same step.
    if (!hasRoundStarted || !isGrounded || isJumping) return;
    Sound(jumpSound);
    isGoingUp = !isGoingUp;
    // Down() already gives the new direction here. This is only a nudge of 1; the next step sets
    // the full yVelocity.
    myBody->velocity.y = Down().y;
    isJumping = true;
    Spin();
    myAnimator->TriggerJumpAnimation(isGoingUp);
}

// Over the way it runs, so that it still faces ahead.
void GravityRunEntity::Spin() { spriteRenderersParent->SetLocalEuler({isGoingUp ? 180.0f : 0, 0, 0}); }

void GravityRunEntity::HandleVelocityChange(const GravityRunTrackInfo& segment) {
    TakeSpeed(segment, hasRoundStarted);
}

void GravityRunEntity::Sound(const SoundRef& clip) {
    audioSource_->clip = clip;
    audioSource_->Play();
}

// ---- A round ----

void GravityRunEntity::HandleRoundStart() {
    GravityRunController::instance->AddLivingPlayer(myPlayer);
    hasRoundStarted = canDie = true;
    isDead = false;
}

void GravityRunEntity::HandleRoundEnd() {
    hasRoundStarted = false;
    if (isDead) return;
    isBraking = true;
    // The loss for each step: a speed of 10, a duration of 0.5 and a step of 0.02 give 0.4, which
    // reaches zero after 25 steps, or 0.5 seconds.
    decelerationFactor = currentXVelocity / settings->movementBrakeDuration * TheWorld().clock.physicsStep;
}

void GravityRunEntity::OnBecameInvisible() {
    const Ref<GravityRunController> controller = *GravityRunController::instance;
    // Once a round has ended, a winner that brakes out of view stays alive. The controller is
    // tested because it may be gone already.
    if (canDie && !isDead && hasRoundStarted && controller && !controller->gameOver) Die();
}

void GravityRunEntity::Die() {
    // Set first, since moving the runner away below makes it invisible again and must not kill it
    // twice.
    isDead = true;
    GravityRunController::instance->HandlePlayerDeath(myPlayer);
    // The burst needs the place of death, so it comes before the runner is moved out of the way.
    GravityRunCamera::instance->PlayDeathParticle(object.Position(), myPlayer);
    Sound(deathSound);
    object.SetPosition({0, -100, 0});
    // A kinematic body is not pulled by gravity, so it stays parked until ResetState makes it
    // dynamic again.
    myBody->kind = BodyKind::Kinematic;
}

void GravityRunEntity::ResetState() {
    myBody->kind = BodyKind::Dynamic;
    myBody->Stop();
    isFrozen = canDie = isDead = isJumping = isBraking = hasRoundStarted = false;
    GoToStart();
}

// ---- A person's runner ----

DESCRIBE(GravityRunPlayer, GravityRunEntity) {}

void GravityRunPlayer::OnCreated() {
    GravityRunEntity::OnCreated();
    jumpBufferDuration = settings->jumpBufferDuration;
    SetEnabled(!GameView::instance->IsPlayerBot(myPlayer));
    if (!GameView::instance->IsPlayerPlaying(myPlayer)) object.SetActive(false);
}

void GravityRunPlayer::OnJumpTry(Player seat) {
    // Only notes the tap. OnFrame runs the time down and OnPhysicsStep uses it: with 0.1 seconds,
    // a tap 0.08 before landing still flips, and one 0.12 before does not.
    if (seat == myPlayer) jumpBufferCounter = jumpBufferDuration;
}

void GravityRunPlayer::OnFrame() {
    if (!isDead) jumpBufferCounter -= TheWorld().clock.delta;
}

void GravityRunPlayer::OnPhysicsStep() {
    GravityRunEntity::OnPhysicsStep();
    // Comes after the base step, so that a landing found in this step can use the waiting tap at
    // once.
    if (isGrounded && jumpBufferCounter > 0) Jump();
}

void GravityRunPlayer::Jump() {
    GravityRunEntity::Jump();
    // Without this, one tap could flip the runner again on a quick next landing. It is cleared
    // even if the base class refuses the jump.
    jumpBufferCounter = 0;
}

} // namespace Ostrevan::Brisolas::GravityRun
