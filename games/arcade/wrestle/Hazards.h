// What makes one arena differ from the next. None of it scores by itself: it hits heads, or throws wrestlers.
#pragma once

#include "games/arcade/wrestle/WrestleSettings.h"
#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::Wrestle {

// Drops its coconuts one by one, from the moment the arena is built.
class CoconutTree : public Subscriber {
public:
    Vec2 fallDelayRange;
    float fallVelocity = 0;
    std::vector<Ref<Body>> myCoconutsRigidbody2D; // those that still hang

    Routine DropCoconutsRoutine();
    void DestroyScript();

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;

private:
    std::vector<Collider*> childColliders;
};

// Its particles are the meteors.
class WrestleMeteor : public Subscriber {
public:
    float delayToPlayerParticlesAfterPlayersRelease = 0;

    void PlayMeteors() { object.Get<Particles>()->Play(); }

    void OnEnabled() override;
};

// A trigger that blows along its up axis, from the first part of a wrestler that enters to the first that
// leaves.
class WrestlePipe : public Component {
public:
    float pipeAirForce = 0; // on each body part

    void OnTriggerEntered(const Contact& contact) override;
    void OnTriggerLeft(const Contact& contact) override;

private:
    std::vector<Player> playersOnTrigger;
};

// A flipper, worked by its player's button and the partner's; one of RED2 or BLUE2 by theirs alone.
class WrestlePin : public Subscriber {
public:
    bool isPointingLeft = false;
    float targetAngle = 0;
    Player playerControlling = Player::RED;
    Ref<SpriteRenderer> playerColorSprite;
    Ref<Body> myRigidbody;

    void OnButtonPress(Player player);
    void RotatePin();

    void OnEnabled() override;
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    bool isPinGoingToTargetAngle = false;
    bool isLookingBotButton = false;
    float limitAngle = 0; // at rest
    CooldownHandler cooldownHandler;
};

} // namespace Ostrevan::Brisolas::Wrestle
