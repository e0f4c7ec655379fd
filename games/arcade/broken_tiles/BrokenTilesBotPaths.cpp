// Where the computer's penguin goes: a flood fill chooses the target, and A* the way.
#include "games/arcade/broken_tiles/BrokenTilesController.h"

namespace Ostrevan::Brisolas::BrokenTiles {

void BrokenTilesBot::GenerateNodesGrid() {
    grid.Fill(brokenTilesController->gridSize);
    for (const Ref<BrokenTilesTile>& tile : brokenTilesController->grid)
        grid[tile->gridIndex.ToCell()] = BrokenTilesNode(tile);
}

// ---- The target ----

Cell BrokenTilesBot::GetPathTarget() {
    const Cell start = brokenTilesController->FindPlayerTileIndex(Place());
    usingBrokenTilesInPath = false;
    if (!grid.Contains(start)) return start;
    Flood(start);
    Random& random = TheWorld().random;
    if (!border_.empty()) {
        usingBrokenTilesInPath = random.Chance(currentBrokenTileChance);
        if (random.Chance(currentBrokenTileChance)) return DrawBorderCell();
    }
    // The first is the start, which is drawn only when there is no other.
    return reachable_.size() == 1 ? start : reachable_[std::size_t(random.Int(1, int(reachable_.size())))];
}

// Breadth first. Each cell is queued once and counts its shortest ways, whose number grows exponentially.
void BrokenTilesBot::Flood(Cell start) {
    visits_.Fill(brokenTilesController->gridSize);
    visits_[start].ways = 1;
    reachable_.assign(1, start);
    border_.clear();
    for (std::size_t i = 0; i < reachable_.size(); ++i) {
        const Cell cell = reachable_[i];
        visits_[cell].isProcessed = true;
        for (const Vec2Int direction : directions) {
            const Cell next = cell + direction;
            if (!grid.Contains(next) || visits_[next].isProcessed) continue;
            if (visits_[next].ways == 0) (grid[next].tile->isBroken ? border_ : reachable_).push_back(next);
            visits_[next].ways += visits_[cell].ways;
        }
    }
}

// The more ways lead to a hole, the likelier it is.
Cell BrokenTilesBot::DrawBorderCell() const {
    double ways = 0;
    for (const Cell cell : border_) ways += visits_[cell].ways;
    ways *= double(TheWorld().random.Value());
    for (const Cell cell : border_) {
        ways -= visits_[cell].ways;
        if (ways < 0) return cell;
    }
    return border_.back();
}

// ---- The way ----

const std::vector<GridIndex>& BrokenTilesBot::GetAStarPath() {
    found_.clear();
    const Cell start = brokenTilesController->FindPlayerTileIndex(Place());
    if (!grid.Contains(start)) return found_; // it has slid off the edge and is about to fall
    targetPosition = GetPathTarget();
    if (Search(start))
        for (Cell cell = targetPosition; cell != start; cell = visits_[cell].parent)
            found_.push_back(grid[cell].tile->gridIndex);
    else
        found_.push_back(grid[start].tile->gridIndex);
    std::ranges::reverse(found_);
    return found_;
}

bool BrokenTilesBot::Search(Cell start) {
    visits_.Fill(brokenTilesController->gridSize);
    open_.assign(1, grid[start]);
    while (!open_.empty()) {
        const BrokenTilesNode current = open_.front();
        if (current.CompareNode(grid[targetPosition])) return true;
        open_.erase(open_.begin());
        visits_[current.ToCell()].isProcessed = true;
        for (const Vec2Int direction : allDirections) Reach(current, direction);
        // An insertion sort: stable, and unlike std::stable_sort without a buffer.
        for (auto node = open_.begin(); node != open_.end(); ++node)
            std::rotate(std::ranges::upper_bound(open_.begin(), node, node->F, {}, &BrokenTilesNode::F), node,
                        node + 1);
    }
    return false;
}

void BrokenTilesBot::Reach(const BrokenTilesNode& from, Vec2Int direction) {
    const Cell cell = from.ToCell() + GridIndex{direction.x, direction.y}.ToCell();
    if (!grid.Contains(cell) || visits_[cell].isProcessed) return;
    if (grid[cell].tile->isBroken && !usingBrokenTilesInPath) return;
    auto node = std::ranges::find(open_, grid[cell]);
    if (node == open_.end())
        node = open_.insert(node, grid[cell]);
    else if (BrokenTilesNode::GetAGValue(from.G, direction) >= node->G)
        return;
    visits_[cell].parent = from.ToCell();
    node->SetPathData(direction, from.G, targetPosition);
}

} // namespace Ostrevan::Brisolas::BrokenTiles
