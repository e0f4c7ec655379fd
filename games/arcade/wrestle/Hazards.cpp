/*
 * Runs the hazards of an arena: falling coconuts, meteors, air pipes and flippers. A coconut tree
 * starts by itself and listens only for the end of the round, while meteors wait for the players'
 * release. Pipes live on trigger contacts alone. Flippers take a button press as a mere request,
 * which their physics steps then carry out.
 */
#include "games/arcade/wrestle/Hazards.h"

#include "games/arcade/wrestle/Props.h"
#include "games/arcade/wrestle/WrestleBot.h"
#include "games/arcade/wrestle/WrestleController.h"

namespace Ostrevan::Brisolas::Wrestle {

// ---- Coconuts ----

DESCRIBE(CoconutTree, Subscriber) {
    FIELDS(fallDelayRange, fallVelocity);
    NOT_EMPTY(myCoconutsRigidbody2D);
}

// The shells of the coconuts are expected among these colliders, so that hanging coconuts push
// neither the tree nor one another. The list is kept because those pairs are undone one coconut at
// a time.
void CoconutTree::OnCreated() {
    childColliders = object.AllInChildren<Collider>();
    IgnoreEachOther(childColliders);
}

void CoconutTree::OnEnabled() {
    Subscribe(*WrestleController::OnRoundEnd, {this, &CoconutTree::DestroyScript});
}

void CoconutTree::OnStarted() {
    for (const Ref<Body>& coconut : myCoconutsRigidbody2D) SetFrozen(*coconut, true);
    Run(DropCoconutsRoutine());
}

// Each turn waits a random delay, lets one random coconut go, and gives it a second before it can
// hit the tree. The next delay starts only after that second, so two drops are at least a second
// apart.
Routine CoconutTree::DropCoconutsRoutine() {
    while (!myCoconutsRigidbody2D.empty()) {
        co_await Seconds(RastelFramework::Random(fallDelayRange));
        co_await NextPhysicsStep();
        const Ref<Body> coconut = RastelFramework::RandomElemento(myCoconutsRigidbody2D);
        const auto shell = coconut->object.Get<Collider>();
        std::erase(myCoconutsRigidbody2D, coconut);
        // With the shell out of the list, the loop below does not pair it with itself. Coconuts
        // that fell earlier are out of it too: their pairs with this one were restored in their
        // own turn.
        std::erase(childColliders, shell);
        SetFrozen(*coconut, false);
        coconut->velocity = {0, -fallVelocity};
        Settings().soundOnCoconutFall.Play();

        co_await Seconds(1); // until it is clear of the tree
        co_await NextPhysicsStep();
        for (Collider* other : childColliders) physics->Ignore(*shell, *other, false);
    }
}

void CoconutTree::DestroyScript() {
    StopRoutines();
    Destroy();
}

// ---- Meteors ----

DESCRIBE(WrestleMeteor, Subscriber) {
    FIELDS(delayToPlayerParticlesAfterPlayersRelease);
    type.Needs<Particles>();
}

void WrestleMeteor::OnEnabled() {
    Subscribe(*WrestleController::OnPlayersRelease, [this] {
        CallLater(delayToPlayerParticlesAfterPlayersRelease, {this, &WrestleMeteor::PlayMeteors});
    });
}

// ---- Air pipes ----

DESCRIBE(WrestlePipe, Component) { FIELDS(pipeAirForce); }

// A wrestler has many parts, so the list remembers players, not colliders. Only the first part to
// enter starts the push; an arm that follows a leg changes nothing.
void WrestlePipe::OnTriggerEntered(const Contact& contact) {
    WrestlerEntity* const wrestler = WrestlerEntity::Above(contact.other.object);
    if (!wrestler || std::ranges::count(playersOnTrigger, wrestler->myPlayer) > 0) return;
    playersOnTrigger.push_back(wrestler->myPlayer);
    wrestler->OnPipeAirEnter(pipeAirForce, object.Up().xy());
}

// The erase succeeds for the first part that leaves and fails for the rest, so each exit answers
// one enter. A part that comes in after that counts as a new entry.
void WrestlePipe::OnTriggerLeft(const Contact& contact) {
    WrestlerEntity* const wrestler = WrestlerEntity::Above(contact.other.object);
    if (wrestler && std::erase(playersOnTrigger, wrestler->myPlayer) > 0) wrestler->OnPipeAirExit();
}

// ---- Flippers ----

DESCRIBE(WrestlePin, Subscriber) {
    FIELDS(playerColorSprite, myRigidbody, isPointingLeft, targetAngle, playerControlling);
}

void WrestlePin::OnEnabled() {
    Subscribe(*WrestleController::OnButtonPress, {this, &WrestlePin::OnButtonPress});
    playerColorSprite->color = PlayerMethods::GetColor(playerControlling);
}

void WrestlePin::OnStarted() {
    cooldownHandler = {Settings().soundOnPinballMovement.soundCooldown};
    isLookingBotButton = GameView::instance->IsPlayerBot(playerControlling);
    // The angle the flipper is built with becomes its rest position, so this must be read before
    // the first turn.
    limitAngle = myRigidbody->Angle();
}

void WrestlePin::OnButtonPress(Player player) {
    if (player != playerControlling && PlayerMethods::Normalize(player) != playerControlling) return;
    isPinGoingToTargetAngle = true;
    // The cooldown matters for bots: while their button is down, OnPhysicsStep calls this on every
    // step.
    if (cooldownHandler.IsOffCooldown()) Settings().soundOnPinballMovement.Play();
}

void WrestlePin::OnPhysicsStep() {
    // The flag belongs to the class and not to one bot. Reading it on each step keeps the flipper
    // up for as long as the button is held, where a press event alone gives a single swing.
    if (isLookingBotButton && *WrestleBot::buttonPressed) OnButtonPress(playerControlling);
    RotatePin();
}

// Swings out until the angle's size reaches targetAngle, then goes back to limitAngle, one fixed
// step at a time. Pointing left, at rest at 20 with a target of 30 and steps of 10, it turns
// through 10, 0, -10 and -20 to -30, pauses for one step and climbs back to 20. Either end can be
// overshot by less than a step. The rest angle must be smaller in size than the target, or a press
// moves nothing.
void WrestlePin::RotatePin() {
    const float rotation = myRigidbody->Angle();
    const float back =
        TheWorld().clock.physicsStep * Settings().pinAngularVelocity * (isPointingLeft ? 1 : -1);
    if (isPinGoingToTargetAngle) {
        isPinGoingToTargetAngle = std::abs(rotation) < targetAngle;
        if (isPinGoingToTargetAngle) myRigidbody->TurnTo(rotation - back);
    } else if (isPointingLeft ? rotation < limitAngle : rotation > limitAngle) {
        myRigidbody->TurnTo(rotation + back);
    }
}

} // namespace Ostrevan::Brisolas::Wrestle
