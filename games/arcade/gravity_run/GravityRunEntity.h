// A runner. It runs towards +x by itself, falls towards its own gravity, and is out once nobody sees it.
#pragma once

#include "games/arcade/gravity_run/GravityRunSettings.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::GravityRun {

class GravityRunPlayerAnimator;

class GravityRunEntity : public Subscriber, public Pace {
public:
    // ---- Set in the template ----
    Player myPlayer = Player::RED;
    bool startUpsideDown = false;
    Ref<GravityRunSettings> settings;
    std::vector<Ref<Object>> playersToIgnoreColliders;
    Ref<Object> footTransform, headTransform; // where it feels for the floor, and for the ceiling
    Ref<Object> spriteRenderersParent;
    Ref<Renderer> watchedRenderer; // when this leaves the view, the runner dies

    // ---- The game as it runs ----
    Ref<GravityRunPlayerAnimator> myAnimator;
    Ref<Body> myBody;
    float yVelocity = 30, fallVelocity = 20, footOverlapRadius = 0;
    LayerMask groundMask;
    SoundRef jumpSound, deathSound;
    Vec3 startPosition; // before the seat's offset
    bool isGrounded = false, isJumping = false, isGoingUp = false;
    bool canDie = false, isDead = false;
    bool hasRoundStarted = false, isBraking = false, isFrozen = false;
    float decelerationFactor = 0; // in each physics step
    float jumpBufferCounter = 0;  // seconds for which a tap still waits for the ground

    // The way in which it falls.
    Vec2 Down() const { return {0, isGoingUp ? 1.0f : -1.0f}; }

    // Turns its gravity round, if it stands on something.
    virtual void Jump();
    void Spin();
    void CheckGround();
    void Die();
    void FreezeMovement() { isFrozen = true; }

    void HandleRoundStart();
    void HandleRoundEnd();
    void ResetState();
    virtual void HandleVelocityChange(const GravityRunTrackInfo& segment);

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    void GoToStart();
    void IgnoreOtherPlayerColliders();
    void OnBecameInvisible();
    void Sound(const SoundRef& clip);

    Ref<SoundSource> audioSource_;
};

// A person's runner. A tap in the air is kept for a moment, and counts on landing.
class GravityRunPlayer : public GravityRunEntity {
public:
    float jumpBufferDuration = 0;

    void OnJumpTry(Player seat);
    void Jump() override;

    void OnCreated() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
};

} // namespace Ostrevan::Brisolas::GravityRun
