// The match: which rods play, when fish and the jellyfish enter the strait, and the points.
#pragma once

#include "games/party_two/fishing/CannaDaPesca.h"
#include "games/party_two/fishing/Medusa.h"

namespace Ostrevan::Brisolas::Fishing {

class ControllerFishing : public LevelController {
public:
    Ref<Object> playerParentObject; // each of its children is a rod
    Ref<CannaDaPesca> blueRod, redRod, blue2Rod, red2Rod, yellowRod, greenRod;
    Vec2 fishTimerThresholds, jellyfishTimerThresholds; // seconds between two
    Box fieldLimits;                                    // hooks stay inside
    Ref<Object> rightFishSpawn, leftFishSpawn;
    Ref<PoolSystem> fishPool;
    Ref<Medusa> jellyfish;

    float fishTimer = 0, jellyfishTimer = 0;           // the intervals drawn last
    float fishSpawnTimer = 0, jellyfishSpawnTimer = 0; // how much of them has passed
    bool started = false;
    std::vector<Ref<CannaDaPesca>> fishingRodList; // of the seats that play

    void Punto(Player player);
    void SpawnaPesce();
    void SpawnaMedusa();

    void Initialize() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    struct Crossing {
        Vec3 entry, direction, exit;
    };
    Crossing DrawCrossing() const;
};

} // namespace Ostrevan::Brisolas::Fishing
