/*
 * Takes a penguin through a round: hidden at first, dropped onto its corner, then sunk or left
 * cheering. Start keeps the scale and direction it was placed with and registers with the
 * controller. BrokenTilesPlayer answers a reset with Respawn, which clears what the last round
 * left and runs SpawnRoutine. Its Fall asks MayFall before it runs FallRoutine, which reports to
 * the controller.
 */
#include "games/arcade/broken_tiles/BrokenTilesEntity.h"

#include "games/arcade/broken_tiles/BrokenTilesController.h"

namespace Ostrevan::Brisolas::BrokenTiles {

DESCRIBE(BrokenTilesEntity, Subscriber) {
    FIELDS(spriteGroup, myAnimator, waterEffectObject, shadowObject, myPlayer, spawnInY0, spawnInX0,
           startScaleMultiplier, spawnDuration, fallDuration, delayBeforeStartSplash,
           delayBeforeDestroySplash, spriteRenderersToPaint);
    FIELDS(winAnimationStateName, spawnCadiAnimationStateName, idleFallingAnimationStateName,
           idleAnimationStateName, isWalkingParameterName, isFallingParameterName);
}

void BrokenTilesEntity::OnEnabled() {
    Subscribe(*BrokenTilesController::OnRoundWon, {this, &BrokenTilesEntity::OnRoundWon});
}

void BrokenTilesEntity::Start() {
    myRigidbody = object.Get<Body>();
    brokenTilesController = *BrokenTilesController::instance;
    // Direction and scale are taken once, before a routine turns or shrinks the penguin. Read
    // after a fall, the scale would be close to zero.
    startRotation = object.Up();
    startScale = object.LocalScale().xy();
    Hide();
    Register();
}

void BrokenTilesEntity::Register() { brokenTilesController->RegisterPlayers(*this); }

void BrokenTilesEntity::Paint() {
    for (const Ref<SpriteRenderer>& sprite : spriteRenderersToPaint)
        sprite->color = PlayerMethods::GetColor(myPlayer);
}

void BrokenTilesEntity::Halt() {
    myAnimator->SetFlag(isWalkingParameterName, false);
    myRigidbody->Stop();
}

// ---- The start of a round ----

void BrokenTilesEntity::Respawn() {
    object.SetActive(true);
    spriteGroup->object.SetActive(true);
    shadowObject->SetActive(true);
    // A fall that went on would hide the penguin in the new round.
    StopRoutines();
    // The stopped FallRoutine can no longer clear away its own splash.
    if (splash_) splash_->Destroy();
    isFalling = isDead = false;
    myAnimator->SetFlag(isFallingParameterName, false);
    brokenTilesController->AddAlivePlayer(*this);
    Run(SpawnRoutine());
}

Routine BrokenTilesEntity::SpawnRoutine() {
    const BrokenTilesController& game = *brokenTilesController;
    // One tile in from the edges: of 8 columns, column 1 at the left or column 6 at the right.
    const Cell corner{spawnInX0 ? 1 : game.gridSize.x - 2, spawnInY0 ? 1 : game.gridSize.y - 2};
    AudioManager::Instance()->Play(game.startSpawnSound);
    myAnimator->CrossFade(spawnCadiAnimationStateName, 0);
    object.SetRotation(Quat::UpAlong(startRotation.xy()));
    object.SetPosition(game.grid[corner]->object.Position().xy());
    isSpawning = true;
    bool isLanding = false;
    co_await OverTime(spawnDuration, [&](float t) {
        // With t squared, the drop has done only a quarter of its change at half time.
        // startScaleMultiplier is itself the first scale, not a factor of startScale.
        object.SetLocalScale({Lerp(Vec2(startScaleMultiplier, startScaleMultiplier), startScale, t * t), 1});
        spriteGroup->SetAlfa(t * t);
        if (t >= 0.8f && !std::exchange(isLanding, true)) myAnimator->CrossFade(idleAnimationStateName, 0.1f);
    });
    isSpawning = false;
    AudioManager::Instance()->Play(game.endSpawnSound);
}

// ---- Its end ----

bool BrokenTilesEntity::MayFall() const { return !isFalling && !brokenTilesController->roundHasWinner; }

Routine BrokenTilesEntity::FallRoutine() {
    AudioManager::Instance()->Play(brokenTilesController->onFallStartSound);
    // From here on MayFall refuses a second fall. isDead outlasts this routine and is cleared by
    // Respawn.
    isFalling = isDead = true;
    myAnimator->SetFlag(isFallingParameterName, true);
    myRigidbody->Stop();
    brokenTilesController->HandleFall(*this);
    co_await OverTime(fallDuration, [&](float t) {
        object.SetLocalScale({startScale * (1 - t), 1});
        // splash_ also marks that the splash has been made, so later frames don't copy it again.
        if (t < delayBeforeStartSplash || splash_) return;
        splash_ = waterEffectObject->Copy(object.Parent(), Place());
        splash_->SetActive(true);
        myAnimator->CrossFade(idleFallingAnimationStateName, 0.2f);
    });
    co_await Seconds(delayBeforeDestroySplash);
    isFalling = false;
    if (splash_) splash_->Destroy();
    AudioManager::Instance()->Play(brokenTilesController->onFallEndSound);
    object.SetActive(false);
}

void BrokenTilesEntity::OnRoundWon(Player winnerPlayer) {
    if (winnerPlayer != myPlayer) return;
    // A spawn still under way would otherwise cross-fade to idle over the win animation.
    StopRoutines();
    myAnimator->CrossFade(winAnimationStateName, 0.1f);
}

} // namespace Ostrevan::Brisolas::BrokenTiles
