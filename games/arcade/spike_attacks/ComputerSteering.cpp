// The computer strolls from node to node. At a warning it decides once: for the nearest shelter or, which is
// how it errs, for the furthest node.
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

static constexpr float ARRIVED = 0.3f, NEARLY_THERE = 0.5f; // distances from a node

// Runs through three ranges: within ARRIVED it waits or gives up the goal, within NEARLY_THERE it
// glides in, and further off it follows the path. Without a goal it does nothing.
void PlayerSpikeAttacks::PlayCpu() {
    ChooseGoal();
    if (!targetNode) return;
    const float distance = DistanceTo(*targetNode);
    // In its shelter it keeps the goal until the attack is over; then ChooseGoal replaces it with
    // a stroll.
    if (distance < ARRIVED && isLookingForSafeNode) return;
    if (distance < ARRIVED && foundRandomNode) {
        targetNode = {};
        // Clearing the flag is what lets ChooseGoal draw the next node.
        foundRandomNode = false;
    } else if (distance < NEARLY_THERE) {
        TurnTowards(targetNode->Place(), 0.2f);
        // The speed shrinks with the distance, to 0.4 of playerSpeed at 0.4 away, so it doesn't
        // overshoot the node.
        rb->velocity = object.Up().xy() * playerSpeed * distance;
    } else {
        FollowPath();
    }
}

void PlayerSpikeAttacks::ChooseGoal() {
    const bool isAttacked = bool(gameController->attackingSpike);
    // Each state looks only at its own flag. The start or the end of an attack therefore forces
    // one new choice, and after it the goal stands.
    if (isAttacked ? isLookingForSafeNode : foundRandomNode) return;
    path.reset();
    isLookingForSafeNode = isAttacked;
    foundRandomNode = !isAttacked;
    if (isAttacked) {
        const Vec2 interval = gameController->GetDifficultyInterval();
        // With an interval from 0.4 to 0.9 and an inverse of 0.5 the chance is 0.65, so a draw of
        // 0.6 runs to the shelter and one of 0.7 errs.
        const float chance =
            Lerp(interval.x, interval.y, Clamp01(gameController->difficultyCalculatedInverse()));
        targetNode = TheWorld().random.Float(0, 1) <= chance ? FindClosestSafeNode() : FindFurthestNode();
    } else {
        targetNode = ReturnWalkableRandomNode();
    }
}

void PlayerSpikeAttacks::FollowPath() {
    currentNode = NodeUnderFoot();
    if (!currentNode) return;
    // The search runs once for each goal and is kept until ChooseGoal drops it. A search without
    // result is tried again in the next call.
    if (!path) {
        path = pathFinding->FindPath(*targetNode, *currentNode);
        currentPathIndex = 0;
        if (!path) return;
    }
    if (const auto index = std::size_t(currentPathIndex); index < path->size()) {
        const PathFinderNode& next = *(*path)[index];
        if (DistanceTo(next) <= ARRIVED) {
            ++currentPathIndex;
            return;
        }
        // Aiming a tenth of the way past the next node rounds the corners. After the last node the
        // goal itself stands in.
        const PathFinderNode& afterNext = index + 1 < path->size() ? *(*path)[index + 1] : *targetNode;
        TurnTowards(Lerp(next.Place(), afterNext.Place(), 0.1f), 0.2f);
    } else {
        // The path is used up but the goal is not near yet, so it heads straight there and turns
        // harder.
        TurnTowards(targetNode->Place(), 0.5f);
    }
    rb->velocity = Lerp(rb->velocity, object.Up().xy() * playerSpeed, 0.8f);
}

// The nearest walkable one in the circle, or else the first.
PathFinderNode* PlayerSpikeAttacks::NodeUnderFoot() const {
    PathFinderNode* best = nullptr;
    for (const Collider* collider : physics->InCircle(rb->Position(), circleSize, pathFinderGridLayer)) {
        auto node = collider->object.Get<PathFinderNode>();
        if (!node) continue;
        // A walkable node beats a blocked one at any distance; distance decides only between
        // walkable ones.
        if (!best || (node->walkable && (!best->walkable || DistanceTo(*node) < DistanceTo(*best))))
            best = node;
    }
    return best;
}

void PlayerSpikeAttacks::TurnTowards(Vec2 point, float factor) {
    object.SetRotation(Nlerp(object.Rotation(), Quat::UpAlong(point - rb->Position()), factor));
}

PathFinderNode* PlayerSpikeAttacks::ReturnWalkableRandomNode() const {
    Ref<PathFinderNode> node;
    // Gives up after 50 draws, so a grid with hardly a free node cannot hang the game. The last
    // draw is then returned even if it is not walkable.
    for (int draws = 0; draws < 50 && !(node && node->walkable); ++draws)
        node = RastelFramework::RandomElemento(gameController->gridManager->nodeList);
    return node.Get();
}

PathFinderNode* PlayerSpikeAttacks::FindClosestSafeNode() const {
    if (!gameController->attackingSpike) return nullptr;
    const Nodes& safe = gameController->attackingSpike->safeNodes;
    const auto closest =
        std::ranges::min_element(safe, {}, [this](const auto& node) { return DistanceTo(*node); });
    // min_element returns the end for an empty list, which must not be dereferenced. PlayCpu
    // stands still without a goal.
    return closest == safe.end() ? nullptr : closest->Get();
}

PathFinderNode* PlayerSpikeAttacks::FindFurthestNode() const {
    PathFinderNode* furthest = nullptr;
    for (const Ref<PathFinderNode>& node : gameController->gridManager->nodeList)
        if (node->walkable && (!furthest || DistanceTo(*node) > DistanceTo(*furthest))) furthest = node.Get();
    return furthest;
}

} // namespace Ostrevan::Brisolas::SpikeAttacks
