// A tile as the computer's A* search sees it.
#pragma once

#include "games/arcade/broken_tiles/BrokenTilesTile.h"

namespace Ostrevan::Brisolas::BrokenTiles {

struct BrokenTilesNode {
    Ref<BrokenTilesTile> tile;
    int G = 0, H = 0, F = 0; // the cost so far, the heuristic, their sum
    int x = 0, y = 0;        // column and row

    BrokenTilesNode() = default;
    explicit BrokenTilesNode(Ref<BrokenTilesTile> tile)
        : tile(tile),
          x(tile->gridIndex.column),
          y(tile->gridIndex.row) {}

    Cell ToCell() const { return {x, y}; }
    // A straight step costs 10 and a diagonal one 14, about 10 times the root of 2: two diagonals
    // from 0 cost 28.
    static int GetAGValue(int gToCheck, Vec2Int direction) {
        return gToCheck + (direction.x != 0 && direction.y != 0 ? 14 : 10);
    }
    void SetPathData(Vec2Int direction, int parentG, Cell targetPosition) {
        G = GetAGValue(parentG, direction);
        // Counts tiles, not tens: a target 3 columns and 2 rows away adds 5, while the way there
        // costs at least 38. So it never overestimates.
        H = std::abs(x - targetPosition.x) + std::abs(y - targetPosition.y);
        F = G + H;
    }
    bool CompareNode(const BrokenTilesNode& toCompareNode) const {
        return ToCell() == toCompareNode.ToCell();
    }
    bool operator==(const BrokenTilesNode& other) const { return tile->gridIndex == other.tile->gridIndex; }
    // Equal nodes hash alike as long as x and y stay those of the tile, which operator== compares.
    int Hash() const { return y ^ (x << 2); }
};

} // namespace Ostrevan::Brisolas::BrokenTiles
