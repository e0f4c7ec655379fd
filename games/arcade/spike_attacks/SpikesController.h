// A wall's row of spears, and the obstacles that stop them.
#pragma once

#include "games/arcade/spike_attacks/PathFinding.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

class ControllerSpikeAttacks;

inline constexpr std::string_view SPIKE_TAG = "Palla";

// Sits on the parent of the spears. That stands still: moving it would teleport their bodies through
// obstacles. What moves is the handle, which they follow.
class SpikesController : public Component {
public:
    Ref<Object> warningObject, spikesHandle;
    Ref<Object> defalutSpikePos, targetSpikePos; // of the handle, at rest and all the way out
    Ref<ControllerSpikeAttacks> gameController;

    Nodes safeNodes;           // behind an obstacle, seen from this wall
    bool isRetreating = false; // until the next attack

    void StartWarning(float duration, bool stayOn);
    // Out, a stay of `resetAfter` seconds, and back.
    void Attack(float moveTime, float resetAfter, float resetTime, Callback<void()> callback);

private:
    void Retreat(float resetTime, Callback<void()> callback);
};

// A dynamic body that chases its place on the handle, along its up axis. Unlike one that a tween moves, it
// has a velocity, and stays behind at an obstacle while the rest of the row goes on.
class Spear : public Component {
public:
    float stiffness = 25; // its speed for each unit that it lags
    float topSpeed = 24;

    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    Ref<Body> body_;
    Ref<Object> handle_;
    Vec3 place_; // on the handle
};

class ObstacleSpikeAttack : public Component {
public:
    Ref<PoolSystem> hitObstacleEffect;
    Ref<ControllerSpikeAttacks> gameController;

    void OnCollisionBegan(const Contact& contact) override;
};

} // namespace Ostrevan::Brisolas::SpikeAttacks
