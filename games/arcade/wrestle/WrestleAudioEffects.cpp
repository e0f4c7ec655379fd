/*
 * Plays one sound source in up to three ways, each behind its own flag. Hits start the sound, and
 * may set its volume by speed. The camera view rewrites the volume on every frame and starts the
 * sound when needed, while rotation sets only the volume, on every physics step. As they share the
 * source's volume, combined ways overwrite each other.
 */
#include "games/arcade/wrestle/WrestleAudioEffects.h"

#include "games/arcade/wrestle/WrestleCameraController.h"
#include "games/arcade/wrestle/WrestleController.h"
#include "games/arcade/wrestle/WrestlerEntity.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleAudioEffects, Subscriber) {
    FIELDS(volumeRange, playOnCollision, playOnlyOnCollisionWithPlayers, useTriggerCollision,
           listenCollisionSpeed, playWithSpecificCollidersInScene, colliders2D, playOnCollisionWithPlayers,
           playOnlyOnce, audioCooldownOnCollision);
    FIELDS(playWithinCameraView, audioSourcePivots, distanceRangeForVolume);
    FIELDS(playWithRotation, rotationRangeForVolume);
    MAY_BE_NONE(myRigidbody2D);
    type.Needs<SoundSource>();
}

// A body set by hand takes precedence over the object's own. Playing with rotation needs one of
// the two, since OnPhysicsStep uses it unchecked.
void WrestleAudioEffects::OnCreated() {
    myAudioSource = object.Get<SoundSource>();
    if (!myRigidbody2D) myRigidbody2D = object.Get<Body>();
}

void WrestleAudioEffects::OnEnabled() {
    Subscribe(*WrestleController::OnRoundEnd, {this, &WrestleAudioEffects::DestroyScript});
}

void WrestleAudioEffects::DestroyScript() {
    myAudioSource->Stop();
    Destroy();
}

// The volume is zeroed first, so each early return leaves silence while the sound itself runs on.
void WrestleAudioEffects::OnFrame() {
    if (!playWithinCameraView) return;
    myAudioSource->volume = 0;
    if (!WrestleController::instance->isPlayersReleased) return;

    const Camera& camera = *WrestleCameraController::instance->myCamera;
    const auto pivot = std::ranges::find_if(audioSourcePivots, [&](const Ref<Object>& point) {
        const Vec3 seen = camera.WorldToViewport(point->Position());
        // The view spans 0 to 1, so 0.55 from the middle allows a margin of 0.05 beyond each edge:
        // 1.04 still counts, 1.06 does not. The first pivot in the list that passes is taken, even
        // if another is nearer.
        return std::abs(seen.x - 0.5f) < 0.55f && std::abs(seen.y - 0.5f) < 0.55f;
    });
    if (pivot == audioSourcePivots.end()) return;
    if (!myAudioSource->IsPlaying()) myAudioSource->Play();
    const float distance = Distance((*pivot)->Position().xy(), camera.object.Position().xy());
    // The volume range is passed in reverse, so that near is loud. With the default ranges,
    // distance 0.5 gives 1 and distance 10 gives 0.1.
    myAudioSource->volume = RastelFramework::Remap(distance, distanceRangeForVolume.x,
                                                   distanceRangeForVolume.y, volumeRange.y, volumeRange.x);
}

// Below the slow limit there is silence; at the limit the volume jumps straight to the lower end
// of its range.
void WrestleAudioEffects::OnPhysicsStep() {
    if (!playWithRotation) return;
    const float spin = std::abs(myRigidbody2D->angularVelocity);
    const auto [slow, fast] = rotationRangeForVolume;
    myAudioSource->volume =
        spin < slow ? 0 : RastelFramework::Remap(spin, slow, fast, volumeRange.x, volumeRange.y);
}

// With a list in use, an unlisted collider passes only if playOnCollisionWithPlayers is set. That
// flag does not check for a wrestler; PlayHit does so, if playOnlyOnCollisionWithPlayers is set.
void WrestleAudioEffects::OnCollisionBegan(const Contact& contact) {
    if (!playOnCollision || useTriggerCollision) return;
    const bool isListed = std::ranges::count(colliders2D, Ref<Collider>(contact.other)) > 0;
    if (!playWithSpecificCollidersInScene || isListed || playOnCollisionWithPlayers) PlayHit(contact);
}

void WrestleAudioEffects::OnTriggerEntered(const Contact& contact) {
    if (playOnCollision && useTriggerCollision) PlayHit(contact);
}

void WrestleAudioEffects::PlayHit(const Contact& contact) {
    if (playOnlyOnCollisionWithPlayers && !WrestlerEntity::IsBodyPart(contact.other)) return;
    const double now = TheWorld().clock.now;
    // Hits that come too soon are dropped and do not extend the wait. With a cooldown of 0.5, a
    // hit at 10.0 plays, one at 10.3 is lost and one at 10.5 plays again.
    if (now - lastCollisionTime < audioCooldownOnCollision) return;
    if (listenCollisionSpeed && contact.otherBody)
        myAudioSource->volume = HitVolume(volumeRange, contact.otherBody->velocity.Length());
    myAudioSource->Play();
    lastCollisionTime = now;
    // Unlike DestroyScript, this does not stop the source, because the hit has only just begun to
    // sound.
    if (playOnlyOnce) Destroy();
}

} // namespace Ostrevan::Brisolas::Wrestle
