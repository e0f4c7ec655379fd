/*
 * Gets the arena ready, then keeps the match going step by step. At the start the walls and the
 * colliders of resting mouths are made bouncy and the end of each hippo's bite is worked out.
 * After that, physics steps drop balls, push them and let the computer choose its bites, which go
 * through MoveHippo like a player's. Inizializza and EndGame switch the computer on and off
 * through _isGameRunning.
 */
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {

DESCRIBE(ControllerHungryHippos, ControllerLivello) {
    FIELDS(_arenaColliders, _gameCamera, _waterEffect, _scoreEffect, _descoreEffect, _pointEffect,
           _hipposMovementAmount, _reachingAnimationLength, _handAttackForwardMoveCurve,
           scoreForEatingRightBall, punishmentForEatingWrongBall, maxScore);
    FIELDS(_spawnABallEverySeconds, _ballsBounciness, maxBallCount, maxBallDifference, _initializeSpeed,
           _randomSpeedAddToBalls, _randomSpeedAddTempo, _speedLimit,
           minimumBallCountNeededForRandomSpeedsToStart);
    FIELDS(cpuMinimumDelayBetweenEachAttemptEasy, cpuMinimumDelayBetweenEachAttemptMedium,
           cpuMinimumDelayBetweenEachAttemptHard, overlapPostion, overlapRadius, ballsLayermask);
    FIELDS(_splashSoundEffect, _scoringPointsSoundEffect, _losingPointsSoundEffect,
           textColorForGainingScoreForRed, textColorForGainingScoreForBlue, textColorForLosingScore,
           onlyShowSignsOnScoreEffect, hasFadeScoreAnimationEffect, hasYMoveScoreAnimationEffect,
           scoreAnimationLength, YMoveScoreAnimationEffectValue, scoreScaleCurve, scoreAnimationFadeCurve,
           scoreAnimationYMoveCurve);
    NOT_EMPTY(_hippos, _hipppoIdealPoses, _headCloseMouth, _headOpenMouth, _waterPoses, _defaultColliders,
              _ballTemplate, _ballsSpawnLocations);
    OPERATIONS(MoveHippo);
}

void ControllerHungryHippos::OnStarted() {
    ControllerLivello::OnStarted();
    for (Collider* wall : _arenaColliders->AllInChildren<Collider>()) MakeBouncy(*wall);
    for (const Ref<Collider>& blocker : _defaultColliders) MakeBouncy(*blocker);
    _balls.reserve(maxBallCount);
    lastTimeBallDropped = TheWorld().clock.now;
    // _hipppoIdealPoses is read unchecked by the same index, so it must be at least as long as
    // _hippos; at() throws on a seventh hippo.
    for (std::size_t i = 0; i < _hippos.size(); ++i)
        calculatedHippoTargetPoses.at(i) =
            _hippos[i]->PointToLocal(_hipppoIdealPoses[i]->LocalPosition() + _hipposMovementAmount);
}

void ControllerHungryHippos::Inizializza() {
    ControllerLivello::Inizializza();
    _isGameRunning = true;
}

void ControllerHungryHippos::EndGame() {
    GameFinished(0);
    _isGameRunning = false;
}

// In steps, as the balls move: balls come as often, and the computer sees as much, at any frame rate.
void ControllerHungryHippos::OnPhysicsStep() {
    if (TheWorld().clock.now > lastTimeBallDropped + _spawnABallEverySeconds) SpawnBall();
    PushABall();
    if (CPU && _isGameRunning) PlayComputer();
}

// It adds up its net ball by ball, and bites as soon as that pays; when it errs, as soon as it doesn't.
void ControllerHungryHippos::PlayComputer() {
    const float delay =
        OfDifficulty(impostazioneDifficolta, cpuMinimumDelayBetweenEachAttemptEasy,
                     cpuMinimumDelayBetweenEachAttemptMedium, cpuMinimumDelayBetweenEachAttemptHard, 1.0f);
    const double now = TheWorld().clock.now;
    if (now < lastTimeHippoAteCpu + delay) return;
    // At a difficoltaCalcolata of 1 this is 0 > draw and it never errs; at 0.75 it errs on draws
    // below 25; at -1 it errs each time.
    const bool errs = 100 - 100 * difficoltaCalcolata > float(TheWorld().random.Int(0, 101));
    int sum = 0;
    for (const Collider* ball : physics->InCircle(overlapPostion, overlapRadius, ballsLayermask)) {
        sum += ball->object.tag == "Blu" ? scoreForEatingRightBall : punishmentForEatingWrongBall;
        // The order of the balls counts. With 1 and -1 as points, cactus then melon sums to -1,
        // then 0: no bite. Melon first gives 1 and a bite at once.
        if ((sum > 0) != errs) MoveHippo(1);
        // Any ball in the circle starts the delay again, bitten at or not; after an empty circle
        // it looks again in the next step.
        lastTimeHippoAteCpu = now;
    }
}

} // namespace Ostrevan::Brisolas::HungryHippos
