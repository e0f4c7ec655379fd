/*
 * Moves a figure once per physics step, from its joystick or from the computer's steering, and
 * handles the spear that strikes it. A hit takes a life and sets isKnockedOut, which stops the
 * walking and wards off further hits until a delayed call clears it. Sound and animation follow
 * the speed that comes out in the end.
 */
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

DESCRIBE(PlayerSpikeAttacks, Component) {
    FIELDS(gameController, pathFinding, rb, hitEffect, dullEffect, crown, sweat, playerAnimation,
           walkingNoise, player, playerSpeed, circleSize, pathFinderGridLayer, animationIdle,
           animationWalking);
    OPERATIONS(Input, SetCrownActive, SetSweatActive);
    type.Order(1); // after the joysticks have reported for this step
}

void PlayerSpikeAttacks::Init() {
    if (!gameController->gameView()->IsPlayerPlaying(player)) object.SetActive(false);
    object.SetRotation({});
    walkingNoise->pitch = TheWorld().random.Float(0.9f, 1.1f);
    playerAnimation->Play(animationIdle);
}

void PlayerSpikeAttacks::OnPhysicsStep() {
    if (isKnockedOut || !gameController->inited || gameController->gameWon()) {
        walkingNoise->volume = 0;
        rb->velocity = {};
        Animate(false);
    } else {
        Walk();
    }
    // Whoever steers must report again for each step, or the figure stops.
    playerInput = {};
}

void PlayerSpikeAttacks::Walk() {
    rb->velocity = playerInput * playerSpeed;
    if (playerInput != Vec2()) object.SetRotation(Quat::UpAlong(playerInput));
    if (GameView::instance->IsPlayerBot(player)) PlayCpu();

    // Read from the body and not from the input, since PlayCpu may have set another velocity.
    const float speed = rb->velocity.Length();
    playerAnimation->SetNumber("Pace", RastelFramework::Remap(speed, 0, playerSpeed, 0.3f, 2));
    walkingNoise->volume = std::min(RastelFramework::Remap(speed, 0, playerSpeed, 0, 2), 1.0f);
    Animate(speed > 0.1f);
}

void PlayerSpikeAttacks::Animate(bool walks) {
    const std::string& state = walks ? animationWalking : animationIdle;
    if (playerAnimation->Current().name != state) playerAnimation->CrossFade(state, walks ? 0.1f : 0.2f);
}

void PlayerSpikeAttacks::PlayerGetHit(const Contact& contact) {
    const Object& other = contact.other.object;
    // The tag is tested before the parent is asked for its SpikesController, which only spears are
    // expected to have.
    if (isKnockedOut || contact.own.isTrigger || !contact.otherBody || other.tag != SPIKE_TAG) return;
    if (other.Parent()->Get<SpikesController>()->isRetreating) return;
    if (contact.otherBody->velocity.Length() > 0.5f) KnockOut(contact.own);
}

void PlayerSpikeAttacks::KnockOut(Collider& collider) {
    AudioManagerExtensionMethod::Play(gameController->playerGettingHitSoundEffect,
                                      {.randomPitch = 0.1f, .channel = 2});
    // As a trigger the figure no longer stops spears, so they fly on to whoever stands behind it.
    isKnockedOut = collider.isTrigger = true;

    Object& effect = hitEffect->Copy(&object, object.PointToWorld(gameController->object.Position()));
    effect.SetActive(true);
    effect.Destroy(1);
    dullEffect->SetActive(true);

    gameController->DecreasePlayerScore(player, 1, true);
    gameController->UpdateCrownsAndSweats();

    // The wait is fixed at the moment of the hit, so a later rise in tempo doesn't shorten a
    // knock-out under way. Until then the flag and the trigger belong together: both are set above
    // and both are cleared here.
    const auto recover = [this, &collider] {
        dullEffect->SetActive(false);
        rb->velocity = {};
        isKnockedOut = collider.isTrigger = false;
    };
    RastelTween::DelayedCall(object, recover, gameController->playerKnockOutDurationCurrent);
}

} // namespace Ostrevan::Brisolas::SpikeAttacks
