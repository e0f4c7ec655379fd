/*
 * Moves the camera through its body while a round runs, with the round's events switching that on
 * and off. Each step compares the trailing edge with the far end of one remembered piece, hands
 * that piece back once it is well passed, and looks up the next. The death bursts form a small
 * pool, from which PlayDeathParticle takes one that has finished and tints it for the seat.
 */
#include "games/arcade/gravity_run/GravityRunCamera.h"

#include "frames/ParticlePlayerWinner.h"
#include "games/arcade/gravity_run/GravityRunController.h"
#include "games/arcade/gravity_run/GravityRunTrackSpawner.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(GravityRunCamera, Subscriber) {
    FIELDS(transformToOffsetFrom, offset, cameraTargetWidth, minCameraAspect, maxCameraAspect);
    NOT_EMPTY(deathParticles);
}

void GravityRunCamera::OnCreated() {
    instance = this;
    myCamera = object.Get<Camera>();
    body_ = object.Get<Body>();
}

void GravityRunCamera::OnEnabled() {
    Subscribe(*GravityRunController::OnRoundStart, {this, &GravityRunCamera::EnableCameraMovement});
    Subscribe(*GravityRunController::OnRoundEnd, {this, &GravityRunCamera::HandleRoundEnd});
    Subscribe(*GravityRunController::OnRoundWin, {this, &GravityRunCamera::FreezeCamera});
    Subscribe(*GravityRunController::OnRoundReset, {this, &GravityRunCamera::ResetState});
    Subscribe(*GravityRunTrackSpawner::OnTrackChange, {this, &GravityRunCamera::HandleVelocityChange});
}

void GravityRunCamera::OnStarted() {
    // The order matters. startPosition is taken after the adjustment, or a reset would lose it;
    // cameraEdgeOffset is taken before FitCamera, or the point at which pieces are handed back
    // would depend on the screen.
    AdjustPosition();
    startPosition = object.Position();
    cameraEdgeOffset = myCamera->halfHeight;
    FitCamera();
}

void GravityRunCamera::AdjustPosition() {
    const Vec3 own = object.Position();
    object.SetPosition(Vec3(transformToOffsetFrom->Position().x, own.y, own.z) + offset);
}

void GravityRunCamera::FitCamera() {
    // With a target width of 10, an aspect of 0.5 gives 10 / 0.5 / 2 = 10. Beyond the limits the
    // half height stops changing. The minimum must be above zero and no greater than the maximum,
    // as std::clamp demands.
    myCamera->halfHeight =
        cameraTargetWidth / std::clamp(myCamera->Aspect(), minCameraAspect, maxCameraAspect) / 2;
}

void GravityRunCamera::EnableCameraMovement() {
    hasRoundStarted = true;
    GetNearestObstacle();
}

void GravityRunCamera::ResetState() {
    isFrozen = hasRoundStarted = false;
    object.SetLocalPosition(startPosition);
}

// The spawner's pieces are in the order of their places.
void GravityRunCamera::GetNearestObstacle() {
    for (const Piece& piece : GravityRunTrackSpawner::instance->activeObstacles) {
        const float x = piece->object.Position().x;
        // Passes over pieces that start at least obstacleXSizeInGrid behind the trailing edge, so
        // the first one left is the nearest.
        if (x + GravityRunObstacle::obstacleXSizeInGrid <= TrailingEdge()) continue;
        nearestObstacle = piece;
        nearestObstacleXPosition = x + piece->Length();
        return;
    }
}

void GravityRunCamera::OnPhysicsStep() {
    if (!hasRoundStarted || isFrozen) return;
    // A piece at x 20 with a length of 30 ends at 50, and is handed back once the trailing edge is
    // beyond 55.
    if (nearestObstacleXPosition + nearestObstacleXOffset < TrailingEdge()) {
        GravityRunTrackSpawner::instance->DeactivateObstacleLeftBehind(nearestObstacle);
        GetNearestObstacle();
    }
    // Speed is updated before the move, in the same order as the runners do it, so that both use
    // the new speed in the same step.
    Accelerate();
    body_->MoveTo(body_->Position() + object.Up().xy() * (currentXVelocity * TheWorld().clock.physicsStep));
}

void GravityRunCamera::PlayDeathParticle(Vec3 position, Player seat) {
    const auto burst = std::ranges::find_if_not(deathParticles, &GravityRunParticle::IsPlaying);
    // With all bursts still playing, this one is dropped rather than cutting another short.
    if (burst == deathParticles.end()) return;
    const Vec3 seen = myCamera->WorldToViewport(position);
    // Clamping brings a lost runner back to the border of the view: viewport (0.4, -0.2) becomes
    // (0.4, 0).
    const Vec3 edge = myCamera->ViewportToWorld({Clamp01(seen.x), Clamp01(seen.y), myCamera->nearest});
    (*burst)->object.SetPosition(edge);
    (*burst)->object.SetRotation(Quat::UpAlong((object.Position() - edge).xy())); // into the view
    (*burst)->PlayAllParticles(seat);
}

// ---- Bursts ----

DESCRIBE(GravityRunParticle, Component) { MAY_BE_NONE(myEntity); }

void GravityRunParticle::OnCreated() {
    myParticleSystems = object.AllInChildren<Particles>();
    if (!myEntity) return;
    for (Particles* system : myParticleSystems)
        ParticleSystemExtension::SetPlayerColor(*system, myEntity->myPlayer);
}

void GravityRunParticle::PlayAllParticles(Player seat) {
    for (Particles* system : myParticleSystems) ParticleSystemExtension::PlayWithPlayerColor(*system, seat);
}

bool GravityRunParticle::IsPlaying() const {
    // A burst is free again only when the last of its systems has ended.
    return std::ranges::any_of(myParticleSystems, &Particles::IsPlayingAlone);
}

} // namespace Ostrevan::Brisolas::GravityRun
