/*
 * Turns ground checks and collisions into jumps, landings and knocks for one bird. OnFrame grants
 * canJump, which Jump requires, and OnCollisionBegan reports a landing or a hit to the lane in
 * gameInstace, which must be set by then. State changes end in Show, which switches one object of
 * states on and the rest off.
 */
#include "games/arcade/stack_jump/CharacterStackJump.h"

#include "games/arcade/stack_jump/LaneLook.h"
#include "games/arcade/stack_jump/StackJump.h"

namespace Ostrevan::Brisolas::CakeTower {

DESCRIBE(CharacterStackJump, Component) {
    FIELDS(bottom, landingEffect, gettingHitEffect, fallingTrail, whatIsGround, bottomHitboxSize,
           jumpSpamSafetyDelay);
    NOT_EMPTY(states);
    OPERATIONS(SetState, SetStateForced, PlayLandingEffect);
    type.Needs<Body>();
}

void CharacterStackJump::OnFrame() {
    PhysicsFilter ground(whatIsGround);
    ground.triggers = false;
    if (physics->InCircle(bottom->Position().xy(), bottomHitboxSize, ground).empty()) {
        canJump = false;
    } else if (!canJump) {
        // The delay runs only on the ground. With 0.1 left and frames of 0.016 seconds, the
        // seventh frame allows the jump.
        safetyDelay -= TheWorld().clock.delta;
        if (safetyDelay > 0) return;
        canJump = true;
        safetyDelay = jumpSpamSafetyDelay;
    }
}

void CharacterStackJump::Jump(float jumpPower, const SoundRef& jumpSound) {
    if (!canJump) return;
    AudioManagerExtensionMethod::Play(jumpSound);
    Body& body = *object.Get<Body>();
    // Clears the speed of a fall, so that the same jumpPower gives the same jump each time.
    body.velocity.y = 0;
    body.Kick({0, jumpPower});
    SetState(Jumping);
    gameInstace->look->ShowJump();
}

void CharacterStackJump::OnCollisionBegan(const Contact& contact) {
    const Object& other = contact.other.object;
    if (other.tag != "Blu" && other.tag != "Rosso") return;
    BrickStackJump& brick = *other.Get<BrickStackJump>();
    // Must come before SetState, which would overwrite Jumping and so lose the touchdown.
    if (currentState == Jumping) gameInstace->look->ShowTouchdown();
    SetState(Standing);

    // The brick's own trigger sets isBrickPassed; touching a brick without it means that the brick
    // has hit the bird.
    if (!brick.isBrickPassed) {
        gameInstace->FailedJump(brick);
        Object& flash = gettingHitEffect->object.Copy(&gameInstace->object, contact.point);
        flash.SetActive(true);
        flash.Destroy(0.1f);
    } else if (!brick.scoreCalculated) {
        gameInstace->SuccessfulJump(brick);
    }
}

void CharacterStackJump::SetState(int state) {
    // FailedJump relies on this: contacts during the tumble can't put the bird back to Standing.
    if (state != currentState && currentState != Hit) Show(state);
}

void CharacterStackJump::SetStateForced(int state) {
    fallingTrail->Clear();
    Show(state);
}

void CharacterStackJump::Show(int state) {
    for (const Ref<Object>& each : states) each->SetActive(false);
    states.at(std::size_t(state))->SetActive(true);
    currentState = state;
}

} // namespace Ostrevan::Brisolas::CakeTower
