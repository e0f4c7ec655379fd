/*
 * Each accepted step moves the tile one look further along tileStates. BreakTileRoutine counts
 * state up, pauses and takes steps again, until only the last look is left and ShakeRoutine breaks
 * the tile and tells OnTileBroken. isBreaking turns steps away while a routine runs, and isBroken
 * does so afterwards.
 */
#include "games/arcade/broken_tiles/BrokenTilesTile.h"

#include "games/arcade/broken_tiles/BrokenTilesController.h"
#include "games/common/PhysicsSeconds.h"

namespace Ostrevan::Brisolas::BrokenTiles {

DESCRIBE(BrokenTilesTile, Subscriber) {
    FIELDS(shaker, onStepParticle, breakDuration);
    NOT_EMPTY(tileStates);
    // With one look, size - 2 is -1, which state never equals, so the tile would count past its
    // list instead of breaking.
    type.Refuses<[](const BrokenTilesTile& tile) {
        return tile.tileStates.size() < 2 ? "it needs an intact and a broken state" : "";
    }>();
}

void BrokenTilesTile::OnEnabled() {
    Subscribe(*BrokenTilesController::OnRoundWon, {this, &BrokenTilesTile::OnRoundWon});
}

void BrokenTilesTile::ReceivePlayerStep() {
    if (isBreaking || isBroken) return;
    AudioManager::Instance()->Play(BrokenTilesController::instance->onTileStepSound);
    Release();
}

void BrokenTilesTile::Release() {
    if (isBreaking || isBroken) return;
    isBreaking = true;
    Run(BreakTileRoutine());
}

Routine BrokenTilesTile::BreakTileRoutine() {
    // With three looks, the first step finds 0, not 1, and cracks the tile; the second finds 1 and
    // shakes it.
    if (state == std::ssize(tileStates) - 2) {
        co_await ShakeRoutine();
        co_return;
    }
    ++state;
    onStepParticle->Play();
    ShowState();
    co_await PhysicsSeconds(breakDuration);
    isBreaking = false;
}

Routine BrokenTilesTile::ShakeRoutine() {
    shaker->SetEnabled(true);
    co_await PhysicsSeconds(breakDuration);
    ++state;
    isBreaking = false;
    isBroken = true;
    shaker->SetEnabled(false);
    onStepParticle->Play();
    AudioManager::Instance()->Play(BrokenTilesController::instance->onTileBreakSound);
    OnTileBroken->Invoke(gridIndex);
    ShowState();
}

void BrokenTilesTile::OnRoundWon(Player) {
    if (isBroken) return;
    // isBreaking stays true if a routine is cut off here, so that tile takes no further steps.
    StopRoutines();
    shaker->SetEnabled(false);
    ShowState();
    tileStates.at(std::size_t(state))->SetPosition(startPos);
}

void BrokenTilesTile::ShowState() {
    for (int i = 0; const Ref<Object>& look : tileStates) look->SetActive(i++ == state);
}

} // namespace Ostrevan::Brisolas::BrokenTiles
