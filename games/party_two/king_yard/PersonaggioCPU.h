// The computer's steering: towards a target or away from one, around what circle casts find in the way, and
// the further off the less accurate it is.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::KingYard {

class PersonaggioCPU : public Component {
public:
    enum class State { Chase, Runaway, Wander };

    State state = State::Chase;
    float predictionRayLength = 3;
    float updateFrequency = 0.1f; // seconds between two plans
    int resolutionOfRayDirections = 16;
    float parallelDirectionThreshold = 0.17f; // a way this close to straight back is sought on the other side
    float circleCastRadius = 0.5f;
    float accuracyPercentage = 1;
    float maxErrorAngle = 120; // at accuracy 0
    LayerMask layerMask;       // of obstacles
    Vec2 currentDirection;
    Ref<Object> chaseTarget, runawayTarget;
    Vec2 chasePosition, runawayPosition; // where they were last seen
    float updateTimer = 0;

    // Once a physics step: the direction to run in.
    Vec2 UpdateCharacter();
    // The first free one of so many directions, turning from the current one; else the last one tried.
    // `clockwise` turns by positive angles.
    Vec2 FindPath(int resolution, bool clockwise) const;
    static Vec2 RotateBy(Vec2 v, float a, bool useRadians = false) {
        return Rotated(v, useRadians ? a * RADIANS_TO_DEGREES : a);
    }

    void ChangeState(State next) { state = next; }
    bool IsChasing() const { return state == State::Chase; }
    bool IsRunningAway() const { return state == State::Runaway; }
    bool IsWandering() const { return state == State::Wander; }

private:
    void Plan();
    bool IsBlocked(Vec2 direction) const;
};
ENUM_NAMES(PersonaggioCPU::State, Chase, Runaway, Wander)

} // namespace Ostrevan::Brisolas::KingYard
