/*
 * Turns the button events of one seat into jumps and leg movement. A press only sets isJumping,
 * and the next physics step takes off if the kicker still stands on the ground. The leg follows
 * isPressingButton frame by frame.
 */
#include "games/arcade/soccer_physics/SoccerPhysicsKicker.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

DESCRIBE(SoccerPhysicsKicker, SoccerPhysicsEntity) { FIELDS(kickVelocity); }

void SoccerPhysicsKicker::OnStarted() {
    // Must come first: it sets the controller and myPlayer, which the next two calls use.
    SoccerPhysicsEntity::OnStarted();
    SubscribeToButtonEvent();
    SetColor(PlayerMethods::GetColor(myPlayer));
}

void SoccerPhysicsKicker::SubscribeToButtonEvent() {
    soccerPhysicsController->OnButtonPress.at(myPlayer).Add({this, &SoccerPhysicsKicker::PressButton});
    soccerPhysicsController->OnButtonRelease.at(myPlayer).Add({this, &SoccerPhysicsKicker::ReleaseButton});
}

void SoccerPhysicsKicker::UnsubscribeToButtonEvent() {
    soccerPhysicsController->OnButtonPress.at(myPlayer).Remove({this, &SoccerPhysicsKicker::PressButton});
    soccerPhysicsController->OnButtonRelease.at(myPlayer).Remove({this, &SoccerPhysicsKicker::ReleaseButton});
}

void SoccerPhysicsKicker::ChangePosition(Player newPlayer) {
    // Has to precede SetPlayer, because the handlers are looked up under myPlayer and would stay
    // with the former seat.
    UnsubscribeToButtonEvent();
    ReleaseButton(); // it would never hear the former seat let go
    SetPlayer(newPlayer);
    SetColor(PlayerMethods::GetColor(myPlayer));
    SubscribeToButtonEvent();
}

void SoccerPhysicsKicker::PressButton() {
    // A press in the air or during the cooldown is not saved up for later; it only lifts the leg.
    if (jumpCooldownCount < 0 && isGrounded) isJumping = true;
    isPressingButton = true;
}

void SoccerPhysicsKicker::OnFrame() {
    const float delta = TheWorld().clock.delta;
    jumpCooldownCount -= delta;
    if (!soccerPhysicsController->canTap()) return;
    // The leg drops twice as fast as it rises: at 450 it takes 0.2 seconds up to -90 and 0.1 back.
    const float speed = isPressingButton ? -kickVelocity : 2 * kickVelocity;
    legAngle = std::clamp(legAngle + speed * delta, LIFTED_LEG, 0.0f);
    TurnLeg(legAngle);
    RotateArms();
}

void SoccerPhysicsKicker::OnPhysicsStep() {
    SoccerPhysicsEntity::OnPhysicsStep();
    if (isJumping) Jump();
}

void SoccerPhysicsKicker::Jump() {
    if (isGrounded) TakeOff();
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
