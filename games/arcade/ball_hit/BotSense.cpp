/*
 * Decides what the computer's cannon does as it sweeps the pool. BotAimRay casts three rays; when
 * the validator's ray meets the marker, EnemyState rolls a state weighted by difficulty. That
 * state stays until the next roll, and the rays then tell when to hand the shot to CpuConfig,
 * which times it.
 */
#include "games/arcade/ball_hit/BotSense.h"

#include "games/arcade/ball_hit/BallHitController.h"
#include "games/arcade/ball_hit/Cannon.h"

namespace Ostrevan::Brisolas::BallHit {

// Takes the first range that reaches the value, so the states must be in rising order: with ranges
// 0.3 and 1, a value of 0.2 gives the first and 0.5 the second. A value above them gets the last.
const StateProbability& DifficultySetting::GetState(float value) const {
    for (const StateProbability& entry : states)
        if (entry.probabilityRange >= value) return entry;
    return states.back();
}

const DifficultySetting& DifficultySettingsAsset::GetDifficulty(Difficulty difficulty) const {
    const auto found = std::ranges::find(difficultyList, difficulty, &DifficultySetting::difficultyCode);
    return found != difficultyList.end() ? *found : difficultyList.front();
}

// The fallbacks to front() and back() above are undefined on an empty list, so both kinds of empty
// list are reported here.
static const char* MissingSettings(const BotSense& bot) {
    const auto& list = bot.difficultySettingsAsset.difficultyList;
    const auto hasNoStates = [](const DifficultySetting& setting) { return setting.states.empty(); };
    return list.empty() || std::ranges::any_of(list, hasNoStates) ? "it needs difficulties with states" : "";
}

DESCRIBE(BotSense, Component) {
    FIELDS(gameController, beachBall, offsetObjectLeft, offsetObjectRight, validatorObject, nextActionObject,
           difficultySettingsAsset, canStraightShot, isAimingOffset, isMissing);
    type.Refuses<MissingSettings>();
}

void BotSense::OnStarted() {
    currentDifficulty = difficultySettingsAsset.GetDifficulty(gameController->difficultySetting);
}

void BotSense::EnemyState() {
    if (canStraightShot || isAimingOffset || isMissing) return;
    Random& random = TheWorld().random;
    float value = random.Float(0, 1);
    // Difficulty pushes the roll upwards: with a factor of 1, a 0.3 becomes 0.65 to 0.8.
    value += gameController->difficultyCalculated() * random.Float(0.35f, 0.5f);
    if (value <= 0.01f) value = random.Float(0.04f, 0.15f);
    // Without a new roll, everything pushed past 1 would pile up on the last state.
    if (value > 1) value = random.Float(0.05f, 0.99f);
    rolledState = currentDifficulty.GetState(value).state;
}

static RayHit RayFrom(const Object& origin) {
    return physics->Ray(origin.Position().xy(), origin.Up().xy().Normalized());
}

static bool Hits(const RayHit& hit, const Object& target) { return hit && &hit.collider->object == &target; }

void BotSense::BotAimRay() {
    BallHitController& rules = *gameController;
    if (rules.gameWon()) return;
    hitLeft = RayFrom(*offsetObjectLeft);
    hitRight = RayFrom(*offsetObjectRight);
    hitValidator = RayFrom(*validatorObject);
    // Comes before the return below, so a new state is rolled even where an outer ray hits
    // nothing.
    if (Hits(hitValidator, *nextActionObject)) EnemyState();
    if (!hitLeft || !hitRight || !rolledState) return;

    const bool mayShoot = rules.cpuPlayer->canShoot && rules.canTap();
    switch (*rolledState) {
    case StateName::ShootStraight:
        // Both outer rays on the ball mean that it lies across the cannon's line.
        if (mayShoot && Hits(hitLeft, *beachBall) && Hits(hitRight, *beachBall))
            rules.CpuConfig(false, false);
        break;
    case StateName::ShootOffAngle:
        // Just one of the right and middle rays on the ball means that the cannon points at its
        // edge.
        if (mayShoot && Hits(hitRight, *beachBall) != Hits(hitValidator, *beachBall))
            rules.CpuConfig(true, false);
        break;
    case StateName::Missing:
        // Needs no ball in sight; CpuConfig's own gate keeps repeated calls from piling up shots.
        rules.CpuConfig(true, true);
        break;
    }
}

} // namespace Ostrevan::Brisolas::BallHit
