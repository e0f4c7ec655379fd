/*
 * Works out the direction to run in and replans it at intervals: UpdateCharacter hands out
 * currentDirection and calls Plan once its timer has run over. Plan aims by state, has FindPath
 * turn the way aside when it is blocked, and adds an error last. A wandering figure gets no new
 * aim, so its next plan starts from the direction the last one left.
 */
#include "games/party_two/king_yard/PersonaggioCPU.h"

namespace Ostrevan::Brisolas::KingYard {

DESCRIBE(PersonaggioCPU, Component) {
    FIELDS(state, predictionRayLength, updateFrequency, resolutionOfRayDirections, parallelDirectionThreshold,
           circleCastRadius, accuracyPercentage, maxErrorAngle, layerMask);
    MAY_BE_NONE(chaseTarget, runawayTarget);
    OPERATIONS(ChangeState);
}

Vec2 PersonaggioCPU::UpdateCharacter() {
    if (updateTimer <= updateFrequency) {
        updateTimer += TheWorld().clock.delta;
    } else {
        updateTimer = 0;
        Plan();
    }
    return currentDirection;
}

void PersonaggioCPU::Plan() {
    // Without a target the last position noted stays in use.
    if (chaseTarget) chasePosition = chaseTarget->Position().xy();
    if (runawayTarget) runawayPosition = runawayTarget->Position().xy();
    const Vec2 here = object.Position().xy();
    if (IsChasing()) currentDirection = (chasePosition - here).Normalized();
    if (IsRunningAway()) currentDirection = (here - runawayPosition).Normalized();

    if (IsBlocked(currentDirection)) {
        const Vec2 path = FindPath(resolutionOfRayDirections, false);
        // With a threshold of 0.17 a way counts as leading back when its dot product is below
        // -0.83, about 34 degrees either side of straight back. Of sixteen directions, a turn of
        // 157.5 degrees does and one of 135 does not.
        const bool leadsBack = Dot(path, currentDirection) < -(1 - parallelDirectionThreshold);
        currentDirection = leadsBack ? FindPath(resolutionOfRayDirections, true) : path;
    }
    // An accuracy of 0.75 and a maxErrorAngle of 120 give up to 30 degrees to either side; at
    // accuracy 1 there is no error.
    const float error = (1 - accuracyPercentage) * TheWorld().random.Float(-1, 1) * maxErrorAngle;
    currentDirection = RotateBy(currentDirection.Normalized(), error);
}

Vec2 PersonaggioCPU::FindPath(int resolution, bool clockwise) const {
    const float step = (clockwise ? 360.0f : -360.0f) / float(resolutionOfRayDirections);
    Vec2 candidate = currentDirection;
    for (int k = 0; k < resolution; ++k) {
        candidate = RotateBy(currentDirection, float(k) * step);
        if (!IsBlocked(candidate)) break;
    }
    return candidate;
}

bool PersonaggioCPU::IsBlocked(Vec2 direction) const {
    return bool(physics->CastCircle(object.Position().xy(), circleCastRadius, direction, predictionRayLength,
                                    layerMask));
}

} // namespace Ostrevan::Brisolas::KingYard
