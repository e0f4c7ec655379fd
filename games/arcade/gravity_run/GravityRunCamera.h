// The camera, whose top points along the track. It scrolls at the runners' speed, hands the pieces behind it
// back to the spawner, and shows on its edge where a runner was lost.
#pragma once

#include "games/arcade/gravity_run/GravityRunEntity.h"

namespace Ostrevan::Brisolas::GravityRun {

// A burst in a seat's colour.
class GravityRunParticle : public Component {
public:
    Ref<GravityRunEntity> myEntity; // if any, whose colour it has from the start

    void PlayAllParticles(Player seat);
    bool IsPlaying() const;

    void OnCreated() override;

private:
    std::vector<Particles*> myParticleSystems;
};

class GravityRunCamera : public Subscriber, public Pace {
public:
    static inline PerWorld<Ref<GravityRunCamera>> instance;
    static constexpr float nearestObstacleXOffset = 5; // a piece is kept until it is so far out of sight

    // ---- Set in the template ----
    Ref<Object> transformToOffsetFrom;
    Vec3 offset;
    float cameraTargetWidth = 0, minCameraAspect = 0, maxCameraAspect = 1;
    std::vector<Ref<GravityRunParticle>> deathParticles;

    // ---- The game as it runs ----
    Ref<Camera> myCamera;
    float cameraEdgeOffset = 0; // to the trailing edge: the template's half height
    Vec3 startPosition;
    bool hasRoundStarted = false, isFrozen = false;
    Piece nearestObstacle;              // the next to be handed back
    float nearestObstacleXPosition = 0; // its far end

    void PlayDeathParticle(Vec3 position, Player seat);

    void EnableCameraMovement();
    void HandleRoundEnd() { hasRoundStarted = false; }
    void FreezeCamera(Player) { isFrozen = true; }
    void ResetState();
    void HandleVelocityChange(const GravityRunTrackInfo& segment) { TakeSpeed(segment, hasRoundStarted); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override { FitCamera(); } // a phone may be folded
    void OnPhysicsStep() override;

private:
    void AdjustPosition();
    void FitCamera();
    void GetNearestObstacle();
    float TrailingEdge() const { return body_->Position().x - cameraEdgeOffset; }

    Ref<Body> body_; // interpolates the camera between physics steps, exactly like the runners
};

} // namespace Ostrevan::Brisolas::GravityRun
