/*
 * Builds a graph out of trigger contacts and searches it for a way between two nodes. FindPath
 * spreads out from the start and notes in each node it reaches where it came from; Retrace follows
 * these notes back from the target. The notes live in the nodes themselves, so each search
 * overwrites those of the one before.
 */
#include "games/arcade/spike_attacks/PathFinding.h"

#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

DESCRIBE(PathFinderNode, Component) {
    FIELDS(nodeType, walkable);
    type.Needs<SpriteRenderer>();
}

void PathFinderNode::OnTriggerEntered(const Contact& contact) {
    const Object& other = contact.other.object;
    if (const Ref<PathFinderNode> node = other.Get<PathFinderNode>()) {
        if (std::ranges::count(connectedNodes, node) == 0) connectedNodes.push_back(node);
    } else if (other.Layer() == LayerNamed("Obstacle") && other.tag != "Player" &&
               Distance(other.Position().xy(), Place()) < 0.1f) {
        // Only a pillar centred on this node blocks it, not one that merely reaches into its
        // trigger. Nothing here makes the node walkable again.
        walkable = false;
        SetColor({0, 0, 0, 1});
    }
}

DESCRIBE(PathFinding, Component) {
    FIELDS(pathColor, openColor);
    MAY_BE_NONE(startNodeDebug, targetNodeDebug);
}

std::optional<Nodes> PathFinding::FindPath(PathFinderNode& startNode, PathFinderNode& targetNode) {
    open_.assign(1, &startNode);
    processed_.clear();
    while (!open_.empty()) {
        // While all costs are equal, min_element returns the first entry, the one that has waited
        // longest. This relies on erase and push_back keeping the list in order of arrival.
        const auto best = std::ranges::min_element(
            open_, {}, [](const PathFinderNode* node) { return std::pair(node->F(), node->H); });
        PathFinderNode& current = **best;
        open_.erase(best);
        processed_.push_back(&current);
        if (&current == &targetNode) return Retrace(startNode, targetNode);

        for (const Ref<PathFinderNode>& next : current.connectedNodes) {
            if (!next->walkable || std::ranges::count(processed_, next.Get()) > 0) continue;
            const bool isOpen = std::ranges::count(open_, next.Get()) > 0;
            const float cost = current.G + current.GetDistance(*next);
            if (isOpen && cost >= next->G) continue;
            next->connection = current;
            next->G = cost;
            if (isOpen) continue;
            next->H = next->GetDistance(targetNode);
            next->SetColor(openColor);
            open_.push_back(next.Get());
        }
    }
    return {};
}

std::optional<Nodes> PathFinding::Retrace(PathFinderNode& startNode, PathFinderNode& targetNode) const {
    constexpr std::size_t longest = 100;
    Nodes path;
    // The target was reached in this search, so its chain of connections is fresh and ends at the
    // start. If both are the same node, the path is empty, which is not the same as none.
    for (PathFinderNode* node = &targetNode; node != &startNode; node = node->connection.Get()) {
        if (path.size() == longest) return {};
        path.push_back(node);
    }
    for (const Ref<PathFinderNode>& node : path) node->SetColor(pathColor);
    startNode.SetColor(pathColor);
    return path;
}

void PathFinding::OnFrame() {
    if (input->WentDown(Key::Space) && startNodeDebug && targetNodeDebug)
        FindPath(*startNodeDebug, *targetNodeDebug);
}

} // namespace Ostrevan::Brisolas::SpikeAttacks
