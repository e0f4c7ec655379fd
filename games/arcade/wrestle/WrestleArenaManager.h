// Builds each round: an arena that has not been played yet, its wind, and fresh wrestlers.
#pragma once

#include "games/arcade/wrestle/WrestleSettings.h"
#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleArenaManager : public Subscriber {
public:
    static inline PerWorld<Ref<WrestleArenaManager>> instance;
    static inline PerWorld<Event<>> OnArenaInstantiated;

    Ref<Object> arenaParent;
    Ref<Object> playersParentTemplate; // if set, in place of the settings' wrestlers

    // ---- This round ----
    Ref<Object> currentArena, currentPlayersParent;
    WrestleArenaInfo currentArenaInfo;
    float windForce = 0;
    int windDirection = 1;

    void SetCurrentPlayersTemplate(bool isTeamMatch);
    void InstantiateArena();
    void SetFloorSlipValue();
    void SetWind();

    void OnCreated() override { instance = this; }
    void OnEnabled() override;

private:
    WrestleArenaInfo DrawArena();
    Vec3 SpawnPosition() const;

    std::vector<WrestleArenaInfo> arenaList; // still to be played
    Ref<Object> currentPlayersTemplate;
};

// On an arena's root.
class WrestleSpawnPoint : public Component {
public:
    static constexpr Vec3 DEFAULT_POSITION{0, 4, 0};

    Ref<Object> spawnPoint;

    Vec3 position() const { return spawnPoint ? spawnPoint->Position() : DEFAULT_POSITION; }
};

// Its colliders get the arena's friction.
class WrestleFloor : public Component {};

} // namespace Ostrevan::Brisolas::Wrestle
