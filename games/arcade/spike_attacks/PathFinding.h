// The graph that the computer walks on, and the search in it.
#pragma once

#include "games/common/Game.h"

#include <optional>

namespace Ostrevan::Brisolas::SpikeAttacks {

enum class NodeType { Hex, Square };
ENUM_NAMES(NodeType, Hex, Square)

class PathFinderNode;
using Nodes = std::vector<Ref<PathFinderNode>>;

// Its trigger links it to the nodes that it overlaps, and tells whether an obstacle stands on it.
class PathFinderNode : public Component {
public:
    NodeType nodeType = NodeType::Square;
    bool walkable = true;
    Nodes connectedNodes;

    // ---- Of the last search ----
    float G = 0, H = 0;             // the cost so far, and the estimate to the goal
    Ref<PathFinderNode> connection; // where it was reached from
    float F() const { return G + H; }

    // Links cost nothing, which makes the search breadth first.
    float GetDistance(const PathFinderNode&) const { return 0; }
    // To be seen once the template switches the node's sprite on.
    void SetColor(Color color) { object.Get<SpriteRenderer>()->color = color; }
    Vec2 Place() const { return object.Position().xy(); }

    void OnTriggerEntered(const Contact& contact) override;
};

class PathFinding : public Component {
public:
    Color pathColor{0, 1, 0, 1}, openColor{1, 1, 1, 1};
    Ref<PathFinderNode> startNodeDebug, targetNodeDebug; // the space key searches between them

    // From the target back towards the start, which is left out. None if there is no way, or it is too long.
    std::optional<Nodes> FindPath(PathFinderNode& startNode, PathFinderNode& targetNode);

    void OnFrame() override;

private:
    std::optional<Nodes> Retrace(PathFinderNode& startNode, PathFinderNode& targetNode) const;

    std::vector<PathFinderNode*> open_, processed_;
};

} // namespace Ostrevan::Brisolas::SpikeAttacks
