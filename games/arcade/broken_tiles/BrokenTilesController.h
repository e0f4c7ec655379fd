// Thin ice: penguins walk over tiles that break under them, and the last one standing wins the round.
#pragma once

#include "games/arcade/broken_tiles/BrokenTilesBot.h"
#include "games/arcade/broken_tiles/BrokenTilesPlayer.h"
#include "games/arcade/broken_tiles/BrokenTilesTile.h"
#include "games/common/FloatingTexts.h"

namespace Ostrevan::Brisolas::BrokenTiles {

class BrokenTilesController : public LevelController {
public:
    // A view of the controller's own buffer, good until the next look-up.
    using Tiles = std::span<BrokenTilesTile* const>;

    static inline PerWorld<Ref<BrokenTilesController>> instance;
    static inline PerWorld<Event<Player>> OnRoundWon;

    // ---- What the content sets ----
    Vec2Int gridSize; // columns and rows
    Ref<Object> gridParent, tileTemplate;
    Vec3 difficultyRadiusRatio; // Easy, Medium, Hard
    float defaultRadiusRatio = 0;
    float endGameDelay = 0, endRoundDelay = 0;
    std::vector<Ref<BrokenTilesEntity>> players;
    std::vector<Ref<BrokenTilesPlayer>> playersPenguins;
    Ref<Object> redPlayer, bluePlayer, greenPlayer, yellowPlayer;
    std::vector<Ref<Particles>> onWinParticles;
    Ref<Object> onWinParticlesPosition;
    Ref<FloatingTexts> floatingTexts;
    SoundRef onTileStepSound, onTileBreakSound, onFallStartSound, onFallEndSound, startSpawnSound,
        endSpawnSound;

    // ---- The game as it runs ----
    TileGrid<Ref<BrokenTilesTile>> grid;
    std::vector<IBrokenTilesResettable*> resettables;
    std::vector<Ref<BrokenTilesEntity>> alivePlayers;
    Ref<BrokenTilesBot> bot;
    bool roundHasWinner = false;
    float radiusRatio = 0;       // the share of a penguin's radius that still finds a hold
    float radiusGroundValue = 0; // the same in world units

    // ---- Rounds ----
    void Initialize() override;
    void Reset();
    void RegisterPlayers(IBrokenTilesResettable& resettable) { resettables.push_back(&resettable); }
    void AddAlivePlayer(BrokenTilesEntity& penguin);
    void HandleFall(BrokenTilesEntity& penguin);

    // ---- The unbroken tiles that hold a position ----
    Tiles FindPlayerTile(Vec2 position);
    Tiles GetUnderlyingTiles(Cell cell, Vec2 position);
    bool CheckPlayerGround(Vec2 position) { return !FindPlayerTile(position).empty(); }
    bool CheckPlayerGround(Cell cell, Vec2 position) { return !GetUnderlyingTiles(cell, position).empty(); }
    // It may lie outside the grid.
    Cell FindPlayerTileIndex(Vec2 position) const;
    bool CheckGridPosition(Cell cell) const { return grid.Contains(cell); }

    // ---- Setting up ----
    void GenerateGrid();
    void DestroyGrid();
    void SetPlayers();
    void SetBot();
    void SetJoysticks();

    void OnCreated() override { *instance = this; }
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    void ResetPenguins();
    Routine HandleFallRoutine(Vec2 playerPosition);
    void AwardRound(BrokenTilesEntity& survivor);

    std::vector<BrokenTilesTile*> underlying_;
};

} // namespace Ostrevan::Brisolas::BrokenTiles
