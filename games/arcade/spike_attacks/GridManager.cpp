/*
 * Builds the walking grid row by row from the top left corner, then has the shelter search run
 * half a second later. That search goes to the blocked nodes and follows each wall's line of
 * flight onward from them, adding the walkable nodes it meets to that wall's safeNodes. The order
 * matters: a node counts as blocked only after its trigger has met a pillar.
 */
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

DESCRIBE(GridManager, Component) {
    FIELDS(hexagonTemplate, squareTemplate, startTransform, endTransform, spikeAttacksController, nodeType,
           hexagonSize, xOffsetMultiplierHex, gridDistanceSquare);
    // A step of zero or less would keep the loops in SpawnHexagonGrid from ever passing the end
    // corner. Both spacings are checked, whichever nodeType is set.
    type.Refuses<[](const GridManager& grid) {
        return std::min({grid.gridDistanceSquare, grid.hexagonSize.x, grid.hexagonSize.y}) <= 0
                   ? "its nodes have no spacing"
                   : "";
    }>();
}

void GridManager::SpawnHexagonGrid() {
    const bool isHex = nodeType == NodeType::Hex;
    Object& model = isHex ? *hexagonTemplate : *squareTemplate;
    const Vec2 step = isHex ? Vec2(1.5f * hexagonSize.x, 1.75f * hexagonSize.y)
                            : Vec2(gridDistanceSquare, gridDistanceSquare);
    const Vec3 start = startTransform->Position(), end = endTransform->Position();
    for (float y = start.y; y >= end.y; y -= step.y) {
        // The size doesn't count the new row yet, so the second, fourth and so on are shifted, by
        // 0.333 * 0.75 = 0.24975 with the defaults.
        const float shift = isHex && nodeMatrix.size() % 2 == 1 ? hexagonSize.x * xOffsetMultiplierHex : 0;
        Nodes& row = nodeMatrix.emplace_back();
        for (float x = start.x + shift; x <= end.x; x += step.x) {
            Object& node = model.Copy(&object, {x, y, start.z});
            node.SetActive(true);
            row.push_back(node.Get<PathFinderNode>());
            nodeList.push_back(row.back());
        }
    }
    // By then the triggers have found the obstacles.
    RastelTween::DelayedCall(object, {this, &GridManager::FindAllSafeNodes}, 0.5f);
}

void GridManager::FindAllSafeNodes() {
    for (int row = 0; row < std::ssize(nodeMatrix); ++row)
        for (int column = 0; const PathFinderNode* node = NodeAt({row, column}); ++column)
            if (!node->walkable) FindSafeNodes(*node, {row, column});
}

void GridManager::FindSafeNodes(const PathFinderNode&, Index index) {
    constexpr Index flights[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}}; // of each wall's spears
    for (std::size_t wall = 0; wall < std::size(flights); ++wall) {
        const Index flight = flights[wall];
        // Starts on the pillar's own node, which is skipped as not walkable, and passes further
        // pillars on its way to the edge. A node behind two pillars in line is therefore listed
        // twice.
        for (Index at = index; PathFinderNode* node = NodeAt(at);
             at = {at.row + flight.row, at.column + flight.column})
            if (node->walkable) spikeAttacksController->spikes.at(wall)->safeNodes.push_back(node);
    }
}

// None outside the grid, whose staggered rows differ in length.
PathFinderNode* GridManager::NodeAt(Index index) const {
    if (index.row < 0 || index.row >= std::ssize(nodeMatrix)) return nullptr;
    const Nodes& row = nodeMatrix[std::size_t(index.row)];
    return index.column >= 0 && index.column < std::ssize(row) ? row[std::size_t(index.column)].Get()
                                                               : nullptr;
}

} // namespace Ostrevan::Brisolas::SpikeAttacks
