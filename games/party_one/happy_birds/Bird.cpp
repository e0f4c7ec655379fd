/*
 * Flies one bird, knocks it out and brings it back. OnFrame writes its x, while y belongs to the
 * physics body, which gravity pulls and OnPhysicsStep kicks. A harmful touch starts
 * ReturnToOrigin, which carries the bird home, waits for the moment to rejoin and then keeps it
 * protected until it has turned round. Three flags link this routine with BlinkRoutine: isDead
 * takes the bird out of flight, isReadyToFly starts the blinking, and isInvulnerable lasts beyond
 * isDead.
 */
#include "games/party_one/happy_birds/Bird.h"

#include "games/party_one/happy_birds/BirdBot.h"
#include "games/party_one/happy_birds/Collectible.h"
#include "games/party_one/happy_birds/SpikeController.h"
#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::HappyBirds {

DESCRIBE(Bird, Component) {
    FIELDS(happyBirdsController, body, jumpParticle, group, normalBird, jumpingBird, deadBird, button, color,
           bot, debug, angle, yOffset);
    MAY_BE_NONE(spikeController, grayButton);
    OPERATIONS(Jump);
}

constexpr float GRACE = 0.2f; // seconds for which protection outlasts the touch that ends it

void Bird::OnCreated() {
    // Kept because Flip mirrors the scale and flight moves the bird; ReturnToOrigin and
    // ResetSettings go back to these values.
    beginPosition = object.Position();
    if (GameView::instance->playersCount() <= 2) beginPosition.x = 0;
    beginEuler = object.LocalEuler();
    beginScale = object.LocalScale();
}

void Bird::Begin() { body->gravityScale = GravitySign(color) * GetController().gravity; }

void Bird::Init() {
    Begin();
    // Physics must not move x or turn the bird, since OnFrame sets x itself.
    body->freezeX = body->freezeRotation = true;
    body->freezeY = false;
    isDead = false;
    // A first kick at the next physics step, so that the bird does not begin by falling.
    jumping = true;
}

// ---- Flight ----

void Bird::OnFrame() {
    const HappyBirdsController& game = GetController();
    isGoingLeft = selfVelocity < 0;
    if (isDead) return;
    if (game.canTap && input->WentDown(Key::Space)) {
        if (isBot) return;
        Jump();
    }
    // Aligned birds share currX, mirrored by side: 2 becomes -2 where the sign is -1. Otherwise
    // each goes by its own selfX. The height is handed back as physics left it.
    if (!game.roundOver)
        object.SetPosition({game.keepAlignment ? SideSign(color) * game.currX : selfX, GetPosition().y});
}

void Bird::OnPhysicsStep() {
    // A request that waits for the next physics step, so a tap between steps is not lost, and
    // several of them make one kick.
    if (!std::exchange(jumping, false)) return;
    // Without this a jump would be weaker in a fall and stronger in a climb.
    body->velocity = {};
    body->Kick({0, GravitySign(color) * GetController().jumpForce});
}

void Bird::Jump() {
    if (!GetController().canTap) return;
    jumping = true;
    JumpParticle();
}

void Bird::JumpParticle() {
    if (isDead) return; // the computer goes on pressing, and nothing would take the look back
    ShowOnly(jumpingBird);
    AudioManagerExtensionMethod::Play(GetController().jumpSound);
    jumpParticle->Play();
    Run(DelayedReturnFromJump());
}

Routine Bird::DelayedReturnFromJump() {
    co_await Seconds(0.1f);
    // The bird may have been knocked out in the meantime, and then the dead look has to stay.
    if (!isDead) ShowOnly(normalBird);
}

void Bird::Flip() {
    if (!isDead) {
        const Vec3 scale = object.LocalScale();
        object.SetLocalScale({-scale.x, scale.y, scale.z});
        if (isBot) object.Get<BirdBot>()->ChangeDirection();
    }
    // Aligned birds bounce together, so only one of them sounds.
    const auto& birds = GetController().birds;
    // The first living bird, so that the sound does not vanish when the first in the list is
    // knocked out.
    const auto first = std::ranges::find_if(birds, [](const auto& bird) { return !bird->isDead; });
    if (first != birds.end() && (*first)->color == color)
        AudioManagerExtensionMethod::Play(GetController().hitWallSound);
}

// ---- Knocked out, and back ----

void Bird::OnTriggerEntered(const Contact& contact) {
    const Object& other = contact.other.object;
    if (isDead || other.Get<Bird>() || other.GetInChildren<Collectible>()) return;
    if (isInvulnerable) {
        // A touch under protection throws the bird off again and leaves it only the grace time.
        Run(DisableVulnerability(GRACE));
        jumping = true;
        return;
    }
    const Vec2 way = (other.Position() - GetPosition()).xy();
    ShowEffect(*GetController().spikeHitParticle, GetPosition(), Quat::UpAlong(way));
    StopRoutines(); // what is left of the last return would end this one's protection and blinking
    Run(ReturnToOrigin());
}

Routine Bird::ReturnToOrigin() {
    const HappyBirdsController& game = GetController();
    // Set before the first wait, so that further touches cannot start a second return.
    isDead = isInvulnerable = true;
    isReadyToFly = false;
    AudioManagerExtensionMethod::Play(game.dieSound);
    group->SetAlfa(1);
    button->Disattiva();
    RoutineHandle blinking = Run(BlinkRoutine());
    // Keeps gravity from pulling at the bird while it is carried home; it is dynamic again only
    // when it rejoins.
    body->kind = BodyKind::Kinematic;
    body->Stop();
    co_await Seconds(game.deathDelayDuration);

    object.SetLocalScale(beginScale);
    const Vec2 from = GetPosition().xy();
    co_await OverTime(game.returnToOriginDuration, [&](float part) {
        object.SetPosition(Lerp(from, beginPosition.xy(), Clamp01(game.returnToOriginCurve.At(part))));
    });
    // The curve need not end at exactly 1, so the last bit is set outright.
    object.SetPosition(beginPosition);
    object.SetLocalEuler(beginEuler);
    selfX = beginPosition.x;
    selfVelocity = game.GetBeginVelocity(color);
    co_await NextFrame();
    co_await WaitToRejoin();
    co_await NextPhysicsStep();

    button->Attiva();
    isDead = false;
    body->kind = BodyKind::Dynamic;
    jumping = true;
    const float facing = object.LocalScale().x > 0.1f ? 1 : -1;
    // Waits for the first Flip after the return: a bird whose x scale is 1 has turned once it is
    // below -0.1. Protection then lasts for the grace time on top.
    co_await Until([&] { return object.LocalScale().x * facing < -0.1f; });
    co_await DisableVulnerability(GRACE);

    // Stopped from here, as it may be waiting at half alpha; the next two lines restore the full
    // look.
    blinking.Stop();
    group->SetAlfa(1);
    ShowOnly(normalBird);
}

Routine Bird::WaitToRejoin() {
    const HappyBirdsController& game = GetController();
    if (!game.keepAlignment) {
        co_await Seconds(game.timeBlack);
        isReadyToFly = true;
        co_await Seconds(game.timeBlackColor);
        co_return;
    }
    // Mirrored into the terms of currX, so both sides compare alike: -2 on the side with sign -1
    // becomes 2.
    const float ownX = SideSign(color) * GetPosition().x;
    // First the flock must be short of this place and moving towards it, then it must arrive.
    // Rejoining at that moment, the bird takes over currX without a leap.
    co_await Until([&] { return game.currSpeed > 0 && game.currX < ownX; });
    isReadyToFly = true;
    // Also from beyond: a frame's step is longer than the tolerance.
    co_await Until([&] { return game.currSpeed > 0 && game.currX > ownX - 0.01f; });
}

Routine Bird::BlinkRoutine() {
    const HappyBirdsController& game = GetController();
    ShowOnly(deadBird);
    co_await Until([&] { return isReadyToFly; });
    // Switches between two looks until ReturnToOrigin clears isDead. The loop after it fades the
    // normal look in and out for as long as the protection lasts.
    for (bool isAwake = true; isDead; isAwake = !isAwake) {
        ShowOnly(isAwake ? normalBird : deadBird);
        co_await Seconds(game.delay);
    }
    ShowOnly(normalBird);
    while (isInvulnerable) {
        co_await Seconds(game.delay);
        group->SetAlfa(game.alpha);
        co_await Seconds(game.delay);
        group->SetAlfa(1);
    }
}

Routine Bird::DisableVulnerability(float time) {
    co_await Seconds(time);
    isInvulnerable = false;
}

void Bird::Die() {
    isDead = true;
    body->freezeX = true;
    // The reverse of Init: x is held while height and rotation are free, so the bird tumbles down
    // on the spot.
    body->freezeY = body->freezeRotation = false;
    const float torque = RastelFramework::Random(GetController().rotationOnDeath);
    body->Twist(TheWorld().random.Chance(0.5f) ? torque : -torque);
    ShowOnly(deadBird);
}

void Bird::ResetSettings() {
    isDead = false;
    body->angularVelocity = 0;
    object.SetPosition(beginPosition);
    object.SetLocalEuler(beginEuler);
    object.SetLocalScale(beginScale);
    ShowOnly(normalBird);
    button->AttivaInterazione();
    if (grayButton) grayButton->SetActive(false);
}

void Bird::ShowOnly(const Ref<Object>& look) {
    // Sets all three at once, so whichever look was on before goes off.
    for (const Ref<Object>& each : {normalBird, jumpingBird, deadBird}) each->SetActive(each == look);
}

} // namespace Ostrevan::Brisolas::HappyBirds
