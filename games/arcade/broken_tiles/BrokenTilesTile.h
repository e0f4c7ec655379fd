// One tile of ice. It cracks step by step under a penguin, shakes, and breaks.
#pragma once

#include "games/arcade/broken_tiles/TileGrid.h"

namespace Ostrevan::Brisolas::BrokenTiles {

class BrokenTilesTile : public Subscriber {
public:
    static inline PerWorld<Event<GridIndex>> OnTileBroken;

    std::vector<Ref<Object>> tileStates; // from intact to broken
    float breakDuration = 0;             // the pause after a crack, and the length of the shake
    Ref<Shaker> shaker;
    Ref<Particles> onStepParticle;

    Vec2 startPos;
    GridIndex gridIndex;
    int state = 0;
    bool isBroken = false, isBreaking = false;

    bool IsShaking() const { return shaker->IsEnabled(); }
    void ReceivePlayerStep();
    // The same without a sound.
    void Release();
    // Freezes it as it is.
    void OnRoundWon(Player player);

    void OnEnabled() override;
    void OnStarted() override { startPos = object.Position().xy(); }

private:
    Routine BreakTileRoutine();
    Routine ShakeRoutine();
    void ShowState();
};

} // namespace Ostrevan::Brisolas::BrokenTiles
