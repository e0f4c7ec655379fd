// Plays the sound source of a thing in the arena: when it is hit, while it is in view, or as it rolls. It
// falls silent with the end of the round.
#pragma once

#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleAudioEffects : public Subscriber {
public:
    Vec2 volumeRange{0.1f, 1};

    // ---- When it is hit ----
    bool playOnCollision = false;
    bool playOnlyOnCollisionWithPlayers = false;
    bool useTriggerCollision = false;
    bool listenCollisionSpeed = false; // louder the faster the other body is
    bool playWithSpecificCollidersInScene = false;
    std::vector<Ref<Collider>> colliders2D;
    bool playOnCollisionWithPlayers = false; // lets what is not in that list count too
    bool playOnlyOnce = false;
    float audioCooldownOnCollision = 0;

    // ---- While it is in view ----
    bool playWithinCameraView = false;
    std::vector<Ref<Object>> audioSourcePivots;
    Vec2 distanceRangeForVolume{0.5f, 10}; // from the middle of the view: loudest, softest

    // ---- As it rolls ----
    bool playWithRotation = false;
    Ref<Body> myRigidbody2D; // none: its own
    Vec2 rotationRangeForVolume;

    void DestroyScript();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionBegan(const Contact& contact) override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    void PlayHit(const Contact& contact);

    Ref<SoundSource> myAudioSource;
    double lastCollisionTime = 0;
};

} // namespace Ostrevan::Brisolas::Wrestle
