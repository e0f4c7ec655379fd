// Keeps balls bouncing round the water hole, lets the hippos bite, and counts what they swallow.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HungryHippos {

struct Mouthful {
    Giocatore hippoColor;
    bool scores;
};

// Lists of six are by hippo, which is the seat's number less one.
class ControllerHungryHippos : public ControllerLivello {
public:
    // ---- The hippos (Bites.cpp). Each has its pivot at the origin, and its picture set off from there ----
    std::vector<Ref<Object>> _hippos, _hipppoIdealPoses, _headCloseMouth, _headOpenMouth, _waterPoses;
    std::vector<Ref<Collider>> _defaultColliders; // keep balls out of a mouth at rest
    Vec3 _hipposMovementAmount;
    float _reachingAnimationLength = 0;
    Curve _handAttackForwardMoveCurve; // out and back
    int scoreForEatingRightBall = 0, punishmentForEatingWrongBall = 0, maxScore = 0;

    // ---- The balls (Balls.cpp) ----
    std::vector<Ref<PoolSystem>> _ballTemplate; // tagged "Rosso", tagged "Blu"; a "ScoreBall" scores
    std::vector<Ref<Object>> _ballsSpawnLocations;
    Ref<Object> _arenaColliders, _gameCamera;
    float _spawnABallEverySeconds = 0, _ballsBounciness = 0;
    int maxBallCount = 0, maxBallDifference = 0;
    Vec2 _initializeSpeed; // a force for one physics step, as the random pushes
    float _randomSpeedAddToBalls = 0, _randomSpeedAddTempo = 0, _speedLimit = 0;
    int minimumBallCountNeededForRandomSpeedsToStart = 0;

    // ---- The computer bites at what is in its net ----
    float cpuMinimumDelayBetweenEachAttemptEasy = 0, cpuMinimumDelayBetweenEachAttemptMedium = 0,
          cpuMinimumDelayBetweenEachAttemptHard = 0;
    Vec2 overlapPostion;
    float overlapRadius = 0;
    LayerMask ballsLayermask;

    // ---- Effects (Effects.cpp) ----
    Ref<PoolSystem> _waterEffect, _scoreEffect, _descoreEffect, _pointEffect;
    SoundRef _splashSoundEffect, _scoringPointsSoundEffect, _losingPointsSoundEffect;
    Color textColorForGainingScoreForRed, textColorForGainingScoreForBlue, textColorForLosingScore;
    bool onlyShowSignsOnScoreEffect = false, hasFadeScoreAnimationEffect = false,
         hasYMoveScoreAnimationEffect = false;
    float scoreAnimationLength = 0, YMoveScoreAnimationEffectValue = 0;
    Curve scoreScaleCurve, scoreAnimationFadeCurve, scoreAnimationYMoveCurve;

    // ---- The match ----
    bool _isGameRunning = false;
    std::vector<Ref<Object>> _balls;
    std::array<int, 2> eachBallColorCount = {};
    std::array<bool, 6> _canReach = {true, true, true, true, true, true};
    std::array<Vec3, 6> calculatedHippoTargetPoses;
    int punteggioRosso = 0, punteggioBlu = 0, punteggioGreen = 0, punteggioYellow = 0;
    double lastTimeBallDropped = 0, lastTimeForceAddedToBalls = 0, lastTimeHippoAteCpu = 0;
    Event<Mouthful> onMouthful; // for the looks

    void MoveHippo(int player);
    void OpenMouth(int player, bool e);
    void HippoAte(Collider& collision, Giocatore hippoColor);
    void EndGame();

    void SpawnBall();
    void DestroyBall(Collider& collision);
    void ShowScoreEffect(const Collider& collision, int score, Giocatore hippoColor);

    void Inizializza() override;
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    void PlayComputer();
    int& TallyOf(Giocatore hippoColor);
    void MakeBouncy(Collider& collider) const;
    void PushABall();
    // Until it goes back to its pool.
    static Object& ShowFor(float seconds, PoolSystem& effect, Vec3 place);
};

} // namespace Ostrevan::Brisolas::HungryHippos
