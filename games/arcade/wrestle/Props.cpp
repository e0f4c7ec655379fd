/*
 * Makes the props of an arena slide, hang and burst. Sliders and timed hangers wait for the
 * players' release, while the others answer to contact with a wrestler's body part. To hang is to
 * have a body frozen in both axes and in rotation; LetFall ends that, except for a prop that
 * returns to its origin, which its own routine freezes and frees again.
 */
#include "games/arcade/wrestle/Props.h"

#include "games/arcade/wrestle/WrestleArenaManager.h"
#include "games/arcade/wrestle/WrestleController.h"
#include "games/arcade/wrestle/WrestlerEntity.h"

namespace Ostrevan::Brisolas::Wrestle {

// ---- Sliding ----

DESCRIBE(MoveObjectHorizontally, Subscriber) {
    FIELDS(xLimit, movementVelocity, yRangeOnPositionReset, movementDirection);
}

void MoveObjectHorizontally::OnEnabled() {
    Subscribe(*WrestleController::OnPlayersRelease, {this, &MoveObjectHorizontally::OnRoundStart});
}

void MoveObjectHorizontally::OnFrame() {
    if (isRoundStarted) MoveObject();
}

// Past the limit it jumps to the far side and moves on from the next frame. With xLimit 10 and
// direction 1, 10.1 becomes -10. The comparison has to be strict: a thing placed exactly on the
// limit would otherwise be sent back there every frame.
void MoveObjectHorizontally::MoveObject() {
    const Vec3 here = object.Position();
    if (std::abs(here.x) > xLimit) return EnterAt(movementDirection > 0 ? -xLimit : xLimit);
    object.SetPosition(here + Vec3(movementVelocity * float(movementDirection) * TheWorld().clock.delta, 0));
}

// Only the height is drawn anew; the depth stays. OnStarted passes the object's own x, so the
// first crossing has a random height too.
void MoveObjectHorizontally::EnterAt(float x) {
    object.SetPosition({x, RastelFramework::Random(yRangeOnPositionReset), object.Position().z});
}

// ---- Hanging ----

static void LetFall(Body& body) {
    SetFrozen(body, false);
    body.Push({0.001f, 0.001f}); // wakes it
}

DESCRIBE(ReleaseRigidbodyOnHit, Component) { type.Needs<Body>(); }

void ReleaseRigidbodyOnHit::OnCollisionBegan(const Contact& contact) {
    if (WrestlerEntity::IsBodyPart(contact.other)) LetFall(*object.Get<Body>());
}

DESCRIBE(ReleaseRigidbodyOnStart, Subscriber) {
    FIELDS(releaseDelay, releaseDelayRange, useRandomRange);
    type.Needs<Body>();
}

void ReleaseRigidbodyOnStart::OnEnabled() {
    Subscribe(*WrestleController::OnPlayersRelease, {this, &ReleaseRigidbodyOnStart::OnPlayersRelease});
}

// The delay counts from the players' release, not from the building of the arena, and the body
// stays frozen until then.
void ReleaseRigidbodyOnStart::OnPlayersRelease() {
    CallLater(useRandomRange ? RastelFramework::Random(releaseDelayRange) : releaseDelay,
              {this, &ReleaseRigidbodyOnStart::ReleaseRigidbody});
}

void ReleaseRigidbodyOnStart::ReleaseRigidbody() { LetFall(*object.Get<Body>()); }

// ---- Bursting ----

DESCRIBE(PlayParticleOnCollision, Component) {
    FIELDS(destroyOnCollision, resetPositionOnCollision, releaseDelayRange, myParticles, burstSound);
    type.Needs<Body>();
}

// The place to return to is taken before anything falls. A prop that returns leaves the spot of
// its burst a moment later, hence the particles are set to live in the world and not to follow it.
void PlayParticleOnCollision::OnStarted() {
    originPosition = object.Position().xy();
    if (resetPositionOnCollision)
        for (const Ref<Particles>& particles : myParticles) particles->inWorld = true;
}

// Anything but a wrestler's body part is ignored, so the prop can land on the floor without
// bursting. If both flags are set, destruction wins.
void PlayParticleOnCollision::OnCollisionBegan(const Contact& contact) {
    if (!WrestlerEntity::IsBodyPart(contact.other)) return;
    if (destroyOnCollision) {
        // The particles must leave the prop before it is destroyed, or they would go with it.
        // Under the arena they last until the round's arena is removed.
        for (const Ref<Particles>& particles : myParticles)
            particles->object.SetParent(WrestleArenaManager::instance->currentArena.Get());
        object.Destroy();
    } else if (resetPositionOnCollision) {
        Run(ResetPositionRoutine());
    }
    for (const Ref<Particles>& particles : myParticles) particles->Play();
    AudioManagerExtensionMethod::Play(burstSound);
}

// The prop falls on for a tenth of a second after the burst, then hangs at its origin for a random
// time and drops again. The body is touched only after a physics step has been awaited.
Routine PlayParticleOnCollision::ResetPositionRoutine() {
    Body& body = *object.Get<Body>();
    co_await Seconds(0.1f);
    co_await NextPhysicsStep();
    object.SetPosition(originPosition);
    // Stops the fall, so that no old speed is left when the body is freed.
    body.velocity = {};
    SetFrozen(body, true);
    co_await Seconds(RastelFramework::Random(releaseDelayRange));
    co_await NextPhysicsStep();
    SetFrozen(body, false);
    // A tiny speed does here what the push does in LetFall.
    body.velocity = {0.01f, 0.01f};
}

} // namespace Ostrevan::Brisolas::Wrestle
