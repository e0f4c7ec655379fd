// A wrestler as a whole: a ragdoll on one leg, held still until the countdown ends.
#pragma once

#include "games/arcade/wrestle/WrestlerCloth.h"
#include "games/arcade/wrestle/WrestlerHead.h"
#include "games/arcade/wrestle/WrestlerLeg.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestlerEntity : public Subscriber {
public:
    static inline PerWorld<Event<Ref<Object>>> OnPlayerSpawn;

    Player myPlayer = Player::RED;
    bool isLookingLeft = false;
    float rotationMultiplicator = 1;
    Ref<WrestlerLeg> myLeg;
    Ref<WrestlerHead> myHead;
    std::vector<Ref<Body>> kinematicRigidbodies2D; // until the release
    std::vector<Ref<Body>> myRigidbodies2D;
    Ref<Body> myFootRigidbody2D;
    Ref<Object> body, thigh, shin;

    int pipesCollidingCount = 0;

    // The wrestler that an object is part of. Of a person's and the computer's, it is the one that plays.
    static WrestlerEntity* Above(const Object& part);
    static bool IsBodyPart(const Collider& collider);

    virtual void OnPlayersRelease();
    virtual void OnRoundEnd();
    void OnPipeAirEnter(float airForce, Vec2 airDirection);
    void OnPipeAirExit() { --pipesCollidingCount; }

    void SetClothes();
    void SetGroundChecks();
    void SetRigidbodiesGravityScale();
    void ReceivePipeAirEffect();

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    std::vector<WrestlerCloth*> myClothes;
    float lastPipeAirForce = 0;
    Vec2 lastPipeAirDirection;
};

// Jumps when its seat's button goes down.
class WrestlePlayer : public WrestlerEntity {
public:
    void OnButtonPress(Player player);

    void OnCreated() override;
    void OnEnabled() override;

private:
    CooldownHandler cooldownHandler; // of the leg's sound
};

// The colliders on and below its object pass through each other.
class WrestleIgnoreChildCollisions : public Component {
public:
    void OnCreated() override;
};

void IgnoreEachOther(const std::vector<Collider*>& colliders);

} // namespace Ostrevan::Brisolas::Wrestle
