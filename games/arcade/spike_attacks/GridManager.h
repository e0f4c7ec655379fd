// Lays the nodes over the court, and works out which of them each wall's spears can't reach.
#pragma once

#include "games/arcade/spike_attacks/PathFinding.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

class ControllerSpikeAttacks;

class GridManager : public Component {
public:
    struct Index {
        int row = 0, column = 0;
    };

    NodeType nodeType = NodeType::Square;
    Ref<Object> hexagonTemplate, squareTemplate;
    Ref<Object> startTransform, endTransform; // the top left node, and the bottom right corner
    Vec2 hexagonSize{0.333f, 0.245f};
    float xOffsetMultiplierHex = 0.75f; // shifts every second row
    float gridDistanceSquare = 1;
    Ref<ControllerSpikeAttacks> spikeAttacksController;

    std::vector<Nodes> nodeMatrix; // rows, from the top
    Nodes nodeList;

    // In either layout.
    void SpawnHexagonGrid();
    void FindSafeNodes(const PathFinderNode& obstacleNode, Index index);

private:
    void FindAllSafeNodes();
    PathFinderNode* NodeAt(Index index) const;
};

} // namespace Ostrevan::Brisolas::SpikeAttacks
