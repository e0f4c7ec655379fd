// The leg jumps, once for each time that its foot lands.
#pragma once

#include "games/common/Game.h"
#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestlerLeg : public Subscriber {
public:
    static inline PerWorld<double> lastJumpTime; // of any leg

    Ref<Body> kneeRigidbody2D; // takes the impulse
    Ref<Object> footTransform;
    Player myPlayer = Player::RED;

    Event<float> OnJump;     // with the upward impulse
    bool tryJumping = false; // a wish that waits for the next physics step
    bool isGrounded = false;
    // From a jump until the foot next lands, or until it is still down a moment later: that jump was too
    // weak.
    bool isJumping = false;

    void Jump();
    void OnGroudCheck(bool isTouching, Player player);
    void HandleJumpForce(bool isTeamMatch);

    void OnEnabled() override;
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    int groundedCount = 0;
    double jumpTime = 0; // of its own last jump
    float jumpForce = 0, doubleJumpMultiplier = 0;
    float direction = 1; // towards the other side
};

// A trigger on the foot.
class WrestlerGroundCheck : public Component {
public:
    static inline PerWorld<Event<bool, Player>> OnGroundCheck;

    LayerMask groundMask;
    Player myPlayer = Player::RED;

    void OnTriggerEntered(const Contact& contact) override { Report(contact, true); }
    void OnTriggerLeft(const Contact& contact) override { Report(contact, false); }

private:
    void Report(const Contact& contact, bool isTouching) const;
};

} // namespace Ostrevan::Brisolas::Wrestle
