// Spike temple: spears shoot across the court from one wall after the other, and only the space behind a
// pillar is safe. A hit costs a life; the match ends when somebody has none left.
#pragma once

#include "games/arcade/spike_attacks/GridManager.h"
#include "games/arcade/spike_attacks/PlayerSpikeAttacks.h"
#include "games/arcade/spike_attacks/SpikesController.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

// Where the figures start in a layout, in the order of the controller's playerList.
class PlayerPoses : public Component {
public:
    std::vector<Ref<Object>> playerPoses;
};

class ControllerSpikeAttacks : public LevelController {
public:
    // ---- Set in the template; times are seconds ----
    float spikeMoveDurationEasy = 0, spikeMoveDurationMedium = 0, spikeMoveDurationHard = 0;
    float spikeStayDurationEasy = 0, spikeStayDurationMedium = 0, spikeStayDurationHard = 0;
    float spikeRetreatDurationEasy = 0, spikeRetreatDurationMedium = 0, spikeRetreatDurationHard = 0;
    float delayBetweenEachAttackEasy = 0, delayBetweenEachAttackMedium = 0, delayBetweenEachAttackHard = 0;
    float delayBetweenWarningAndAttackEasy = 0, delayBetweenWarningAndAttackMedium = 0,
          delayBetweenWarningAndAttackHard = 0;
    float playerKnockOutDurationEasy = 0, playerKnockOutDurationMedium = 0, playerKnockOutDurationHard = 0;
    // After each attack all six times are multiplied by the ratio, at most so often.
    float gameTempoIncreaseRatioEasy = 1, gameTempoIncreaseRatioMedium = 1, gameTempoIncreaseRatioHard = 1;
    float maximumTempoIncreaseTimesEasy = 0, maximumTempoIncreaseTimesMedium = 0,
          maximumTempoIncreaseTimesHard = 0;
    int livesPerPlayer = 0;
    SoundRef spikeHitObstacleSoundEffect, playerGettingHitSoundEffect, spikesAttackSoundEffect,
        spikesRetreatingSoundEffect;
    Ref<GridManager> gridManager;
    std::vector<Ref<Object>> obstacles;                  // of all layouts
    std::vector<Ref<Object>> obstaclesAndPlayersParents; // the layouts
    std::vector<Ref<PlayerSpikeAttacks>> playerList;
    std::vector<Ref<SpikesController>> spikes; // from the right, the top, the left and the bottom
    Ref<Shaker> cameraShaker;
    Ref<Object> twoSeatInputCanvas; // hidden at the start, if there is one

    // ---- The game as it runs ----
    float spikeMoveDurationCurrent = 0, spikeStayDurationCurrent = 0, spikeRetreatDurationCurrent = 0;
    float delayBetweenEachAttackCurrent = 0, delayBetweenWarningAndAttackCurrent = 0;
    float playerKnockOutDurationCurrent = 0;
    float gameTempoIncreaseRatioCurrent = 1, maximumTempoIncreaseCurrent = 0;
    Ref<SpikesController> attackingSpike; // announced or under way
    float timeTillNextAttack = 0;

    void ChooseSpike();
    void UpdateTimes();
    void PlayCameraEffects();
    void UpdateCrownsAndSweats();

    void Initialize() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void ChooseLayout();
    void TakeTuning();
    void Launch(SpikesController& spike);
};

} // namespace Ostrevan::Brisolas::SpikeAttacks
