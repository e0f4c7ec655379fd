/*
 * Lists the fields that are read from the game's data and does the small sums on them: picking a
 * value by difficulty and moving a speed towards that of a segment. TakeSpeed sets the goal and
 * the step, and Accelerate then has to be called once in each physics step.
 */
#include "games/arcade/gravity_run/GravityRunSettings.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(GravityRunObstacle, Component) {
    FIELDS(sizeInGrid, typeID);
    MAY_BE_NONE(sequenceObstacle);
}

DESCRIBE(GravityRunSettings, Component) {
    FIELDS(startObstacleForTwo, startObstacleForFour, movementBrakeDuration, roundResetDelay,
           roundFadeOutDuration, roundFadeInDuration, roundStartDelay, winParticleSound, deathSound,
           jumpSound, chanceOfHittingObstacleEMH, recoveryDelayAfterHitEMH);
    FIELDS(jumpBufferDuration, yVelocity, fallVelocity, footOverlapRadius, useBackground, outlineThickness);
    NOT_EMPTY(tracks);
}

DESCRIBE(GravityRunDifficultyHandler, Component) { FIELDS(supportedDifficulties); }

float GravityRunSettings::GetBotRecoveryDelay(Difficulty difficulty) const {
    return ForDifficulty(recoveryDelayAfterHitEMH, difficulty);
}

float ForDifficulty(Vec3 values, Difficulty difficulty) {
    // Relies on Hard being the highest supported value of the enumeration.
    if (difficulty > Difficulty::Hard) throw std::invalid_argument("This difficulty is not supported.");
    return OfDifficulty(difficulty, values);
}

void Pace::TakeSpeed(const GravityRunTrackInfo& segment, bool isGradual) {
    maxXVelocity = segment.speed;
    if (!isGradual) currentXVelocity = segment.speed;
    const float change = maxXVelocity - currentXVelocity;
    // From 10 to 14 in 2 seconds with a physics step of 0.02 gives 0.04 a step, so 100 steps. When
    // slowing down it is negative, hence the std::abs in Accelerate. A gradual change needs a
    // duration other than 0; the spawner replaces a 0 before it announces a segment.
    accelerationFactor = isGradual ? change / segment.speedLerpDuration * TheWorld().clock.physicsStep : 0;
}

void Pace::Accelerate() {
    currentXVelocity = MoveTowards(currentXVelocity, maxXVelocity, std::abs(accelerationFactor));
}

// It asks the host: the controller learns the difficulty only when it starts, which is later.
void GravityRunDifficultyHandler::OnCreated() {
    // An empty list switches the object off on every difficulty.
    if (!std::ranges::count(supportedDifficulties, GameView::instance->difficulty())) object.SetActive(false);
}

} // namespace Ostrevan::Brisolas::GravityRun
