// A seat's figure: it walks where its joystick points, and a moving spear knocks it out. The computer's
// steering is in ComputerSteering.cpp.
#pragma once

#include "games/arcade/spike_attacks/PathFinding.h"
#include "runtime/animate/Animator.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

class ControllerSpikeAttacks;

class PlayerSpikeAttacks : public Component {
public:
    // ---- Set in the template ----
    Player player = Player::RED;
    float playerSpeed = 0;
    float circleSize = 0; // how far the computer looks for the node under it
    LayerMask pathFinderGridLayer;
    Ref<ControllerSpikeAttacks> gameController;
    Ref<PathFinding> pathFinding;
    Ref<Body> rb;
    Ref<Object> hitEffect; // a model
    Ref<Object> dullEffect, crown, sweat;
    Ref<Animator> playerAnimation;
    std::string animationIdle, animationWalking; // its states; the parameter "Pace" is the walk's speed
    Ref<SoundSource> walkingNoise;

    // ---- The game as it runs ----
    bool isKnockedOut = false;
    Vec2 playerInput; // for the next physics step only
    Ref<PathFinderNode> currentNode, targetNode;
    std::optional<Nodes> path; // towards the target, without it
    int currentPathIndex = 0;
    bool isLookingForSafeNode = false, foundRandomNode = false; // why the target was chosen

    void Init();
    void Input(Vec2 direction) { playerInput = direction; }
    void SetCrownActive(bool active) { crown->SetActive(active); }
    void SetSweatActive(bool active) { sweat->SetActive(active); }
    void PlayerGetHit(const Contact& contact);

    // ---- The computer ----
    void PlayCpu();
    PathFinderNode* ReturnWalkableRandomNode() const;
    PathFinderNode* FindClosestSafeNode() const;
    PathFinderNode* FindFurthestNode() const;

    void OnPhysicsStep() override;
    void OnCollisionBegan(const Contact& contact) override { PlayerGetHit(contact); }

private:
    void Walk();
    void Animate(bool walks);
    void KnockOut(Collider& collider);

    void ChooseGoal();
    void FollowPath();
    PathFinderNode* NodeUnderFoot() const;
    void TurnTowards(Vec2 point, float factor);
    float DistanceTo(const PathFinderNode& node) const { return Distance(rb->Position(), node.Place()); }
};

} // namespace Ostrevan::Brisolas::SpikeAttacks
