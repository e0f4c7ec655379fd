// The computer's penguin. It walks from one random tile to the next, and now and then overlooks the holes.
#pragma once

#include "games/arcade/broken_tiles/BrokenTilesEntity.h"
#include "games/arcade/broken_tiles/BrokenTilesNode.h"

namespace Ostrevan::Brisolas::BrokenTiles {

class BrokenTilesBot : public BrokenTilesEntity {
public:
    // Steps of the flood, as (column, row), and of the search, as (row, column).
    static constexpr Vec2Int directions[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    static constexpr Vec2Int allDirections[] = {{0, 1},  {1, 0},   {0, -1}, {-1, 0},
                                                {1, -1}, {-1, -1}, {1, 1},  {-1, 1}};

    // ---- What the content sets. Triples are for Easy, Medium and Hard ----
    Vec3Int maxPathRecalculation; // how often in a match it notices that its path has broken
    Vec3 weight, brokenTileChance;
    float moveVelocity = 0;
    float rotationForce = 0; // velocity gained in a physics step
    float minDistanceFromTile = 0;

    // ---- The game as it runs ----
    int pathRecalculationCount = 0, currentMaxPathRecalculation = 0;
    float currentBrokenTileChance = 0;
    RoutineHandle movementRoutine;
    TileGrid<BrokenTilesNode> grid;
    std::vector<GridIndex> path; // what is still to walk
    Cell targetPosition;
    bool usingBrokenTilesInPath = false, isWalking = false;

    void StartMovement() { movementRoutine = Run(MovementRoutine()); }
    void StopMovement();
    void OnTileBroken(GridIndex brokenTile);
    float GetBrokenTileChance() const;
    static bool ValidateRatio(Vec3 ratio) { return ratio.x <= 1 && ratio.y <= 1 && ratio.z <= 1; }

    // ---- Planning (BrokenTilesBotPaths.cpp) ----
    void GenerateNodesGrid();
    Cell GetPathTarget();
    // To a new target, and good until the next call. Empty when it is there, or off the grid.
    const std::vector<GridIndex>& GetAStarPath();

    void Start() override;
    void Reset() override;
    void Fall() override;
    void OnEnabled() override;
    void OnPhysicsStep() override;

private:
    Routine MovementRoutine();
    void Flood(Cell start);
    Cell DrawBorderCell() const;
    bool Search(Cell start);
    void Reach(const BrokenTilesNode& from, Vec2Int direction);

    // Kept between plans, so that planning allocates nothing.
    struct Visit {
        double ways = 0; // shortest ones, by which the flood came here
        bool isProcessed = false;
        Cell parent;
    };
    TileGrid<Visit> visits_;
    std::vector<Cell> reachable_, border_;
    std::vector<BrokenTilesNode> open_;
    std::vector<GridIndex> found_;
};

} // namespace Ostrevan::Brisolas::BrokenTiles
