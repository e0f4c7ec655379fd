// The computer's brain, for BLUE, which falls up the screen and hops down it. After each bounce it chases the
// nearest candy; once past that, it lines up with a gap in the wall ahead.
#pragma once

#include "games/party_one/happy_birds/Bird.h"

namespace Ostrevan::Brisolas::HappyBirds {

enum class BirdBotState { CHASE, DEAD, SURVIVE };

class BirdBot : public Component {
public:
    Ref<Bird> bird;
    Ref<HappyBirdsController> controller;
    float jumpDelay = 0.2f;        // the least time between two hops
    float verticalDistance = 0.8f; // how far it falls past a candy before it hops
    float angle = 0;               // the slope of its approach to the wall
    float maxIgnoreItemTime = 5;   // for how long the weakest computer is full after a candy
    Ref<Object> limit;             // beyond this height it always hops
    // That it aims at a spike instead of a gap, in each sixtieth of a second.
    float dieChanceEasy = 0, dieChanceMedium = 0, dieChanceHard = 0;

    bool isActive = false;
    BirdBotState state = BirdBotState::SURVIVE;
    Ref<Collectible> currentItem;
    Vec2 itemPosition;
    Ref<Object> followSpace;
    double lastJumpTime = 0;
    float ignoreTime = 0;
    bool isGoingLeft = false;

    float dieChance() const;
    bool ignoringItem() const { return ignoreTime > 0; }
    bool CanJump() const { return TheWorld().clock.now >= lastJumpTime + jumpDelay; }

    void FindItem();
    void FindSpace();
    void Chase();
    void Survive();
    void Jump();
    // Its bird has bounced off a wall; has taken a candy.
    void ChangeDirection();
    void CollectItem();

    void OnPhysicsStep() override; // it hops as late at every frame rate

private:
    bool IsBehind(float x) const;
};

} // namespace Ostrevan::Brisolas::HappyBirds
