/*
 * Sets up the fishing match and keeps the water stocked. OnStarted gathers the rods of the seats
 * that play and, after a short delay, sets inited, which lets the rods run; Initialize makes the
 * first casts and sets started, which opens the spawning. From then on OnFrame runs two separate
 * timers, and both kinds of animal enter by way of DrawCrossing. Points come back from the rods
 * through Punto.
 */
#include "games/party_two/fishing/ControllerFishing.h"

#include "games/party_two/fishing/Pesce.h"

namespace Ostrevan::Brisolas::Fishing {

DESCRIBE(ControllerFishing, LevelController) {
    type.Order(-1); // the rods read its difficulty when they start
    FIELDS(playerParentObject, blueRod, redRod, blue2Rod, red2Rod, yellowRod, greenRod, rightFishSpawn,
           leftFishSpawn, fishPool, jellyfish, fishTimerThresholds, jellyfishTimerThresholds, fieldLimits);
}

void ControllerFishing::OnStarted() {
    LevelController::OnStarted();
    for (CannaDaPesca* rod : playerParentObject->AllInChildren<CannaDaPesca>()) {
        // The list must hold just the rods in play, since MoveHook compares its size with four.
        if (gameView()->IsPlayerPlaying(rod->player))
            fishingRodList.emplace_back(rod);
        else
            rod->object.Destroy();
    }
    CallLater(0.1f, [this] {
        // Done before inited is set, because the rods clamp their hooks to these limits in each
        // frame.
        fieldLimits.Aggiorna();
        inited = true;
    });
    fishTimer = RastelFramework::Random(fishTimerThresholds);
    jellyfishTimer = RastelFramework::Random(jellyfishTimerThresholds);
    blueRod->isCPU = isVsComputer;
}

void ControllerFishing::Initialize() {
    LevelController::Initialize();
    for (const Ref<CannaDaPesca>& rod : fishingRodList) rod->ThrowHook();
    started = true;
}

void ControllerFishing::OnFrame() {
    if (!started) return;
    const auto isDue = [](float& passed, float& interval, Vec2 range) {
        passed += TheWorld().clock.delta;
        if (passed < interval) return false;
        interval = RastelFramework::Random(range);
        // Time beyond the interval is dropped, and the wait starts afresh even if the spawn is
        // then refused.
        passed = 0;
        return true;
    };
    if (isDue(fishSpawnTimer, fishTimer, fishTimerThresholds)) SpawnaPesce();
    if (isDue(jellyfishSpawnTimer, jellyfishTimer, jellyfishTimerThresholds)) SpawnaMedusa();
}

ControllerFishing::Crossing ControllerFishing::DrawCrossing() const {
    constexpr float HALF_WIDTH = 3, BEYOND_THE_END = 2;
    Random& random = TheWorld().random;
    const bool goesRight = random.Chance(0.5f);
    const Vec3 from = (goesRight ? leftFishSpawn : rightFishSpawn)->Position();
    const Vec3 to = (goesRight ? rightFishSpawn : leftFishSpawn)->Position();
    const Vec3 direction(goesRight ? 1 : -1, 0, 0);
    // Only the entry's height is drawn. The exit lies 2 units past the far spawn: x = 8 becomes 10
    // going right, -8 becomes -10 going left.
    return {RastelFramework::ModificaY(from, random.Float(-HALF_WIDTH, HALF_WIDTH)), direction,
            to + direction * BEYOND_THE_END};
}

void ControllerFishing::SpawnaPesce() {
    // With no free fish this turn is skipped, not made up for later.
    if (!fishPool->GetItemDisponibile()) return;
    const auto [entry, direction, exit] = DrawCrossing();
    fishPool->Instantiate(entry, Quat::UpAlong(direction.xy()))->Get<Pesce>()->Resetta(direction, exit);
}

void ControllerFishing::SpawnaMedusa() {
    if (jellyfish->object.IsActive()) return;
    const auto [entry, direction, exit] = DrawCrossing();
    jellyfish->Spawna(entry, direction, exit);
}

void ControllerFishing::Punto(Player player) {
    // The win is tested first, so that a late catch adds no point and cannot show the ending
    // twice.
    if (!gameWon() && IncreasePlayerScore(player)) Character::ShowEnd(object);
}

} // namespace Ostrevan::Brisolas::Fishing
