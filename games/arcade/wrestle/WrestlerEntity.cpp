/*
 * Sets a wrestler up in stages and then lets events and physics steps act on its bodies. Creation
 * gathers the clothes, enabling subscribes and dresses, and the start hands the seat down to head,
 * leg and ground checks and applies the arena's gravity. The person's variant adds the button,
 * which only leaves a wish on the leg; the leg carries it out in its own physics step.
 */
#include "games/arcade/wrestle/WrestlerEntity.h"

#include "games/arcade/wrestle/WrestleArenaManager.h"
#include "games/arcade/wrestle/WrestleController.h"
#include "games/common/InTree.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestlerEntity, Subscriber) {
    FIELDS(myLeg, myHead, myFootRigidbody2D, body, thigh, shin, myPlayer, isLookingLeft,
           rotationMultiplicator);
    NOT_EMPTY(kinematicRigidbodies2D, myRigidbodies2D);
}

// Begins at the part itself and climbs to the root. Disabled wrestlers are passed over, so the
// nearest enabled one wins; the result is null if there is none.
WrestlerEntity* WrestlerEntity::Above(const Object& part) {
    for (const Object* at = &part; at; at = at->Parent())
        for (const auto& component : at->Components())
            if (auto* wrestler = dynamic_cast<WrestlerEntity*>(component.get()))
                if (wrestler->IsEnabled()) return wrestler;
    return nullptr;
}

// Asks the direct parent alone: a collider two levels below the wrestler does not count.
bool WrestlerEntity::IsBodyPart(const Collider& collider) {
    const Object* const parent = collider.object.Parent();
    return parent && parent->Get<WrestlerEntity>();
}

void WrestlerEntity::OnCreated() {
    SetLayerInTree(object, LayerNamed(WrestleController::instance->playerLayer));
    // SetClothes walks this list on enabling, so it has to be gathered here.
    myClothes = object.AllInChildren<WrestlerCloth>();
}

void WrestlerEntity::OnEnabled() {
    Subscribe(*WrestleController::OnPlayersRelease, {this, &WrestlerEntity::OnPlayersRelease});
    Subscribe(*WrestleController::OnRoundEnd, {this, &WrestlerEntity::OnRoundEnd});
    SetClothes();
}

void WrestlerEntity::OnStarted() {
    SetGroundChecks();
    OnPlayerSpawn->Invoke(object);
    SetRigidbodiesGravityScale();
    myHead->myPlayer = myLeg->myPlayer = myPlayer;
}

void WrestlerEntity::SetClothes() {
    const int tag = WrestleArenaManager::instance->currentArenaInfo.clothTag.tagID;
    for (WrestlerCloth* cloth : myClothes) {
        // With ids 2 and 5 and an arena tag of 5 the count is 1 and the cloth appears. Without a
        // match nothing is done, and it stays as hidden as its creation left it.
        if (cloth->isUsingClothTag && std::ranges::count(cloth->clothIDs(), tag) > 0)
            cloth->EnableSpriteRenderer();
        // Colour does not depend on the tag: a cloth that does not match is painted as well, as
        // long as its own object is active.
        if (cloth->object.IsActiveSelf()) cloth->TryToPaintCloth(PlayerMethods::GetColor(myPlayer));
    }
}

void WrestlerEntity::SetGroundChecks() {
    for (WrestlerGroundCheck* check : object.AllInChildren<WrestlerGroundCheck>()) check->myPlayer = myPlayer;
}

void WrestlerEntity::SetRigidbodiesGravityScale() {
    const WrestleArenaInfo& arena = WrestleArenaManager::instance->currentArenaInfo;
    for (const Ref<Body>& part : myRigidbodies2D) part->gravityScale = arena.wrestlersBodyGravityValue;
    // Set after the loop, so the foot's own value stands even if the foot is in the list too.
    myFootRigidbody2D->gravityScale = arena.wrestlersFootGravityValue;
}

void WrestlerEntity::OnPlayersRelease() {
    for (const Ref<Body>& part : kinematicRigidbodies2D) part->kind = BodyKind::Dynamic;
}

void WrestlerEntity::OnRoundEnd() {
    // The foot keeps the arena's value here unless it is also in the list.
    for (const Ref<Body>& part : myRigidbodies2D) part->gravityScale = Settings().gravityValueOnRoundEnd;
}

// The pipe entered last decides force and direction. Entries are counted because pipes can
// overlap: two entries and one exit leave 1, and the push goes on. Each entry needs its matching
// exit.
void WrestlerEntity::OnPipeAirEnter(float airForce, Vec2 airDirection) {
    lastPipeAirForce = airForce;
    lastPipeAirDirection = airDirection;
    ++pipesCollidingCount;
}

void WrestlerEntity::OnPhysicsStep() {
    if (pipesCollidingCount > 0) ReceivePipeAirEffect();
}

void WrestlerEntity::ReceivePipeAirEffect() {
    // Every listed body gets the full force, not a share of it, so the total grows with the length
    // of the list.
    for (const Ref<Body>& part : myRigidbodies2D) part->Push(lastPipeAirDirection * lastPipeAirForce);
}

DESCRIBE(WrestlePlayer, WrestlerEntity) {}

void WrestlePlayer::OnCreated() {
    WrestlerEntity::OnCreated();
    cooldownHandler = {Settings().legSoundOnButtonPress.soundCooldown};
    // For a bot's seat this component is switched off, which also makes Above pass over it.
    SetEnabled(!GameView::instance->IsPlayerBot(myPlayer));
}

void WrestlePlayer::OnEnabled() {
    // The base call subscribes to the release and the round's end and puts the clothes on; without
    // it only the button would work.
    WrestlerEntity::OnEnabled();
    Subscribe(*WrestleController::OnButtonPress, {this, &WrestlePlayer::OnButtonPress});
}

void WrestlePlayer::OnButtonPress(Player player) {
    // A press in the air is dropped, not saved for the landing.
    if (player != myPlayer || !myLeg->isGrounded) return;
    myLeg->tryJumping = true;
    // The cooldown limits the sound alone; the wish to jump is already set.
    if (cooldownHandler.IsOffCooldown()) Settings().legSoundOnButtonPress.Play();
}

DESCRIBE(WrestleIgnoreChildCollisions, Component) {}

void WrestleIgnoreChildCollisions::OnCreated() { IgnoreEachOther(object.AllInChildren<Collider>()); }

void IgnoreEachOther(const std::vector<Collider*>& colliders) {
    // With j below i each pair comes up once and no collider meets itself: three give (1,0),
    // (2,0), (2,1).
    for (std::size_t i = 0; i < colliders.size(); ++i)
        for (std::size_t j = 0; j < i; ++j) physics->Ignore(*colliders[i], *colliders[j]);
}

} // namespace Ostrevan::Brisolas::Wrestle
