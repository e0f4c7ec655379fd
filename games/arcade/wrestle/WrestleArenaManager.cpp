/*
 * Replaces the arena and the wrestlers whenever a new round starts, then sets the floor, draws the
 * wind and announces that all is in place. The draw comes first, because the spawn position, the
 * friction and the wind are read from the chosen arena. Unless a players' template is set on the
 * component, SetCurrentPlayersTemplate has to be called before the first round.
 */
#include "games/arcade/wrestle/WrestleArenaManager.h"

#include "games/arcade/wrestle/Wind.h"
#include "games/arcade/wrestle/WrestleController.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleArenaManager, Subscriber) {
    FIELDS(arenaParent);
    MAY_BE_NONE(playersParentTemplate);
}
DESCRIBE(WrestleSpawnPoint, Component) { MAY_BE_NONE(spawnPoint); }
DESCRIBE(WrestleFloor, Component) {}

void WrestleArenaManager::OnEnabled() {
    Subscribe(*WrestleController::OnNewRoundStarted, {this, &WrestleArenaManager::InstantiateArena});
}

void WrestleArenaManager::SetCurrentPlayersTemplate(bool isTeamMatch) {
    currentPlayersTemplate = isTeamMatch ? Settings().TeamWrestlersTemplate : Settings().TwoWrestlersTemplate;
}

void WrestleArenaManager::InstantiateArena() {
    if (currentArena) currentArena->Destroy();
    if (currentPlayersParent) currentPlayersParent->Destroy();
    // The first round settles the choice: once this is filled in, a later
    // SetCurrentPlayersTemplate no longer changes who is copied.
    if (!playersParentTemplate) playersParentTemplate = currentPlayersTemplate;

    currentArenaInfo = DrawArena();
    currentArena = currentArenaInfo.arenaTemplate->Copy(arenaParent.Get());
    currentArena->SetActive(true);
    // SpawnPosition looks at currentArena, so the new arena must already stand here.
    currentPlayersParent = playersParentTemplate->Copy(arenaParent.Get(), SpawnPosition());
    // Lots decide whose jump comes first where both press at once.
    currentPlayersParent->Child(0).SetSiblingIndex(TheWorld().random.Int(0, 2));
    currentPlayersParent->SetActive(true);
    SetFloorSlipValue();
    SetWind();
    journal->Note("arena", {{"name", currentArena->name}, {"wind", windForce * float(windDirection)}});
    // Comes last, so that listeners find the arena, the wrestlers and the wind of this round.
    OnArenaInstantiated->Invoke();
}

// Deals the arenas like cards: each comes up once before the list is refilled. With three arenas,
// rounds one to three differ, and round four may repeat the third. A forced arena is returned
// every time and uses up nothing. The settings must hold at least one arena.
WrestleArenaInfo WrestleArenaManager::DrawArena() {
    const std::vector<WrestleArenaInfo>& arenas = Settings().arenas;
    if (arenaList.empty()) arenaList = arenas;
    const auto forced = std::ranges::find_if(arenas, &WrestleArenaInfo::forceThisLevel);
    if (forced != arenas.end()) return *forced;

    const int index = TheWorld().random.Int(0, int(arenaList.size()));
    // A copy, since the erase below removes the element itself.
    const WrestleArenaInfo drawn = arenaList.at(std::size_t(index));
    arenaList.erase(arenaList.begin() + index);
    return drawn;
}

// An arena without a spawn point is logged as an error but still played, from the default
// position.
Vec3 WrestleArenaManager::SpawnPosition() const {
    if (const auto point = currentArena->Get<WrestleSpawnPoint>()) return point->position();
    Log::Error("No spawn point found for the arena " + currentArena->name);
    return WrestleSpawnPoint::DEFAULT_POSITION;
}

void WrestleArenaManager::SetFloorSlipValue() {
    for (const WrestleFloor* floor : currentArena->AllInChildren<WrestleFloor>())
        for (Collider* collider : floor->object.AllInChildren<Collider>()) {
            collider->friction = currentArenaInfo.floorFrictionValue;
            collider->bounce = 0;
        }
}

// The upper bound of Int is excluded, so it gives 0 or 1 and the direction becomes -1 or 1. A
// direction is drawn even where wind is disabled; the force of 0 is what makes the sign report no
// wind.
void WrestleArenaManager::SetWind() {
    windDirection = 2 * TheWorld().random.Int(0, 2) - 1;
    windForce = currentArenaInfo.disableWind ? 0 : RastelFramework::RandomElemento(Settings().windForces);
    WrestleWindUIController::instance->SetWindUI(windDirection, windForce);
}

} // namespace Ostrevan::Brisolas::Wrestle
