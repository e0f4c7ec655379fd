// The muscle of one body part: a proportional drive towards the pose for the button's state. For a wrestler
// who looks to the right, targets count counter-clockwise:
//   BODY   from upright; above 0 it leans back
//   THIGH  180 hangs straight down; less lifts the knee
//   SHIN   180 is in line with the thigh; less bends the knee
//   ARM    never arrives, so it keeps swinging that way
#pragma once

#include "games/arcade/wrestle/WrestlerEntity.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleRotator : public Subscriber {
public:
    WrestleBodyType bodyType = WrestleBodyType::BODY;

    bool isPressed = false, isDead = false;
    bool isKicking = false;  // thigh and shin, for a moment after each press
    bool isFlipping = false; // the body, after a jump

    bool IsPressing() const { return (isPressed && !isFlipping) || isKicking; }
    bool IsFlipping() const { return isFlipping && myLeg->isJumping && !myLeg->isGrounded; }

    void OnDeath(Player player) { isDead = player == wrestler_->myPlayer; }
    void OnButtonPress(Player player);
    void OnButtonRelease(Player player);
    void UpdateBodyRotations();
    void StartJumpRotation(float jumpForce);
    void SetIsKickingFalse() { isKicking = false; }
    void SetIsFlippingFalse();
    void CheckFlipping() { checkFlipping = true; }

    void OnEnabled() override;
    void OnStarted() override { UpdateBodyRotations(); }
    void OnPhysicsStep() override;

private:
    void Flip();
    void Steer();
    float CurrentAngle() const;
    float TargetAngle() const;

    Ref<WrestlerEntity> wrestler_;
    Ref<WrestlerLeg> myLeg;
    Ref<Body> myRigidbody2D;
    float velocitySign = 1; // -1 mirrors targets and spin

    RotationInfo defaultRotation, pressedRotation;
    std::optional<RotationInfo> rotationInfo;     // of this step
    std::optional<RotationInfo> bodyRotationInfo; // the first that the body has used

    float rotationOnJump = 0, startRotation = 0;
    bool checkFlipping = false; // it is far enough from its start to look for the end
};

} // namespace Ostrevan::Brisolas::Wrestle
