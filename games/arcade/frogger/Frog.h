// One seat's frog. It hops a lane a press, finds out on landing what it stands on, and rides that as its
// child. After a mishap it is back home within the same frame.
#pragma once

#include "games/common/Game.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::Frogger {

class FrogLook;
class MovingObjectFrogger;

// A lily pad to reach, or the one that a frog starts from.
class LeafFrogger : public Component {
public:
    Ref<Particles> winEffect, jumpEffect;
    Ref<Transizione> transizione;

    void PlayWinEffect(Player player);
    void PlayEffect();
};

class Frog : public Component {
public:
    enum class DeathCause { Car, Water, Crocodile, Border, Stomp, Empty };
    // It can't be hurt in the last two. Any mishap before ends in Sitting, at home.
    enum class State {
        Sitting, // on the ground or on what it rides
        Hopping,
        Scored, // on its leaf, after the win for good
        Returning,
    };

    // ---- Set in the template ----
    Player player = Player::RED;
    std::vector<Ref<SpriteRenderer>> frogSprites; // tinted with the seat's colour
    Ref<Object> respawnPosition;
    Ref<Object> restartPlayerPosition; // behind its own edge; after a goal it hops in from there
    Ref<Object> playerParentObject;
    float minDistanceBetweenFrogLeaf = 1.2f; // from so near it aims at a leaf
    float frogTurnSpeed = 20;
    Ref<Object> frogLookTarget;
    Ref<LeafFrogger> defaultRespawnLeaf;
    Ref<Particles> waterParticle;
    Curve jumpAnimationCurve;
    float jumpSpeed = 0.2f;    // the seconds of a hop
    float respawnSpeed = 0.5f; // the seconds that it sits on a goal leaf
    float maxJumpDistance = 1;
    LayerMask platformLateCheckLayers;
    Vec2 lateDetectionCubeSize;
    Ref<Object> frogMouth; // one hop ahead
    Ref<Animator> animator;
    Ref<Collider> frogCollider;
    SoundRef scorePointSound, carDeathSound, waterDeathSound, crocodileDeathSound, stompDeathSound,
        defaultDeathSound;
    std::vector<SoundRef> jumpSound;
    std::vector<Ref<Object>> leafGoal;
    Ref<FrogLook> look;

    // ---- As it runs ----
    Ref<Object> platformObject;
    Ref<MovingObjectFrogger> movingPlatformObject;
    TweenRef tweenJump;
    float raycastDistance = 0, jumpAnimatorSpeed = 1;
    Ref<Object> goalObjectToLook;
    Quat originalRotation;
    Vec3 originalLookAtPosition;
    State state = State::Sitting;
    bool jumpBuffered = false;  // a press in the air is kept in reserve
    bool isPerfectJump = false; // it aims at a leaf
    bool isBot = false;

    bool isJumping() const { return state == State::Hopping || state == State::Returning; }
    bool isBlocked() const { return state == State::Scored || state == State::Returning; }
    bool isOnPlatform() const { return bool(platformObject); }

    void OnPress();
    void FrogDeath(Vec3 position, DeathCause cause);
    void ResetFrog();
    void AttachFrog(Object& holder);
    void DetachFrog(bool isAiming);
    Object* startParentObject() const { return playerParentObject.Get(); }
    Vec3 GetNewJumpPosition(int direction) const;

    void ResetFrogAnimator();
    bool IsJumpAnimationPlaying() const;
    void IncreaseSpriteOrder(int order);
    void RestoreSpriteOrder();

    void OnStarted() override;
    void OnFrame() override;
    void OnCollisionBegan(const Contact& contact) override;
    void OnTriggerEntered(const Contact& contact) override { OnCollisionBegan(contact); }

private:
    void AimAtLeaf();
    void FrogJump();
    Routine JumpRoutine(int direction);
    Routine HopTo(Vec3 target);
    Routine FlyTo(Vec3 target, const Curve* curve);
    bool PlatformLateCheck();
    void HandleObstacleCollision(const Collider& obstacle);
    [[noreturn]] void FailOnUnknownFooting() const;
    void JumpOnGoalRoutine(const Collider& leaf);
    Routine NextFrogSequence();
    void PlayDeathEffect(Vec3 position, DeathCause cause);
    const SoundRef& DeathSound(DeathCause cause) const;
    void SetPresent(bool isPresent);

    RoutineHandle hop_;
    int defaultSpriteOrder_ = 0;
};

} // namespace Ostrevan::Brisolas::Frogger
