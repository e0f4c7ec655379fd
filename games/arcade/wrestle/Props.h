// Things in an arena that slide by, hang until their time comes, or burst.
#pragma once

#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::Wrestle {

inline void SetFrozen(Body& body, bool frozen) { body.freezeX = body.freezeY = body.freezeRotation = frozen; }

// Crosses the arena again and again, each time at another height.
class MoveObjectHorizontally : public Subscriber {
public:
    float xLimit = 0;
    float movementVelocity = 0;
    Vec2 yRangeOnPositionReset;
    int movementDirection = 1;

    void OnRoundStart() { isRoundStarted = true; }
    void MoveObject();

    void OnEnabled() override;
    void OnStarted() override { EnterAt(object.Position().x); }
    void OnFrame() override;

private:
    void EnterAt(float x);

    bool isRoundStarted = false;
};

// Hangs until a wrestler touches it.
class ReleaseRigidbodyOnHit : public Component {
public:
    void OnCreated() override { SetFrozen(*object.Get<Body>(), true); }
    void OnCollisionBegan(const Contact& contact) override;
};

// Hangs until some time into the fight.
class ReleaseRigidbodyOnStart : public Subscriber {
public:
    float releaseDelay = 1;
    Vec2 releaseDelayRange{1, 4};
    bool useRandomRange = false;

    void OnPlayersRelease();
    void ReleaseRigidbody();

    void OnCreated() override { SetFrozen(*object.Get<Body>(), true); }
    void OnEnabled() override;
};

// Bursts on a wrestler, and then is gone, or hangs where it began to fall once more.
class PlayParticleOnCollision : public Component {
public:
    bool destroyOnCollision = false, resetPositionOnCollision = false;
    Vec2 releaseDelayRange;
    std::vector<Ref<Particles>> myParticles;
    SoundRef burstSound; // outlives it

    Routine ResetPositionRoutine();

    void OnStarted() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    Vec2 originPosition;
};

} // namespace Ostrevan::Brisolas::Wrestle
