/*
 * Runs the spike attacks and keeps the lives, which are the players' scores. On starting it picks
 * a layout, spawns the grid and copies the tuning for the difficulty. OnFrame then counts down to
 * each attack, and ChooseSpike lines up its warnings and its launch. While attackingSpike is set
 * the computer's figures look for shelter; when the attack reports back it is cleared and the
 * times are scaled for the next one.
 */
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

DESCRIBE(PlayerPoses, Component) { NOT_EMPTY(playerPoses); }

DESCRIBE(ControllerSpikeAttacks, LevelController) {
    FIELDS(gridManager, cameraShaker, spikeMoveDurationEasy, spikeMoveDurationMedium, spikeMoveDurationHard);
    FIELDS(spikeStayDurationEasy, spikeStayDurationMedium, spikeStayDurationHard);
    FIELDS(spikeRetreatDurationEasy, spikeRetreatDurationMedium, spikeRetreatDurationHard);
    FIELDS(delayBetweenEachAttackEasy, delayBetweenEachAttackMedium, delayBetweenEachAttackHard);
    FIELDS(delayBetweenWarningAndAttackEasy, delayBetweenWarningAndAttackMedium,
           delayBetweenWarningAndAttackHard);
    FIELDS(playerKnockOutDurationEasy, playerKnockOutDurationMedium, playerKnockOutDurationHard);
    FIELDS(gameTempoIncreaseRatioEasy, gameTempoIncreaseRatioMedium, gameTempoIncreaseRatioHard);
    FIELDS(maximumTempoIncreaseTimesEasy, maximumTempoIncreaseTimesMedium, maximumTempoIncreaseTimesHard);
    FIELDS(spikeHitObstacleSoundEffect, playerGettingHitSoundEffect, spikesAttackSoundEffect,
           spikesRetreatingSoundEffect);
    FIELDS(livesPerPlayer, obstacles);
    MAY_BE_NONE(twoSeatInputCanvas);
    NOT_EMPTY(obstaclesAndPlayersParents, playerList, spikes);
}

void ControllerSpikeAttacks::OnStarted() {
    LevelController::OnStarted();
    if (twoSeatInputCanvas) twoSeatInputCanvas->SetActive(false);
    // Comes before the grid, so that the obstacles are already turned into place when the nodes
    // are spawned.
    ChooseLayout();
    gridManager->SpawnHexagonGrid();
    TakeTuning();
}

void ControllerSpikeAttacks::ChooseLayout() {
    constexpr float angles[] = {0, 90, 270};
    // Int leaves out its upper bound, so the index runs from 0 to 2.
    const float angle = angles[TheWorld().random.Int(0, 3)];
    // Switches off all layouts first, so just the drawn one is active, whichever the template left
    // on.
    for (const Ref<Object>& layout : obstaclesAndPlayersParents) layout->SetActive(false);
    const Ref<Object> layout = RastelFramework::RandomElemento(obstaclesAndPlayersParents);
    layout->SetActive(true);
    layout->SetRotation(Quat::AroundZ(angle));
    // Undoes the turn of the layout for the obstacles themselves: they move with it but stand
    // upright. It has to follow the layout's rotation.
    for (const Ref<Object>& obstacle : obstacles) obstacle->SetRotation({});

    const std::vector<Ref<Object>>& poses = layout->Get<PlayerPoses>()->playerPoses;
    for (std::size_t i = 0; i < playerList.size(); ++i) {
        // Each figure is placed before its Init. A layout needs at least as many poses as there
        // are figures, or at() throws.
        playerList[i]->object.SetPosition(poses.at(i)->Position());
        playerList[i]->Init();
    }
}

// Copies one of three settings into each current value. UpdateTimes scales these copies, so the
// settings from the template stay as they were.
void ControllerSpikeAttacks::TakeTuning() {
    if (difficultySetting > Difficulty::Hard) throw std::invalid_argument("Difficulty not found");
    const auto of = [this](float easy, float medium, float hard) {
        return OfDifficulty(difficultySetting, easy, medium, hard);
    };
    spikeMoveDurationCurrent = of(spikeMoveDurationEasy, spikeMoveDurationMedium, spikeMoveDurationHard);
    spikeStayDurationCurrent = of(spikeStayDurationEasy, spikeStayDurationMedium, spikeStayDurationHard);
    spikeRetreatDurationCurrent =
        of(spikeRetreatDurationEasy, spikeRetreatDurationMedium, spikeRetreatDurationHard);
    delayBetweenEachAttackCurrent =
        of(delayBetweenEachAttackEasy, delayBetweenEachAttackMedium, delayBetweenEachAttackHard);
    delayBetweenWarningAndAttackCurrent =
        of(delayBetweenWarningAndAttackEasy, delayBetweenWarningAndAttackMedium,
           delayBetweenWarningAndAttackHard);
    playerKnockOutDurationCurrent =
        of(playerKnockOutDurationEasy, playerKnockOutDurationMedium, playerKnockOutDurationHard);
    gameTempoIncreaseRatioCurrent =
        of(gameTempoIncreaseRatioEasy, gameTempoIncreaseRatioMedium, gameTempoIncreaseRatioHard);
    maximumTempoIncreaseCurrent =
        of(maximumTempoIncreaseTimesEasy, maximumTempoIncreaseTimesMedium, maximumTempoIncreaseTimesHard);
}

void ControllerSpikeAttacks::Initialize() {
    LevelController::Initialize();
    // Figures whose seat is not taken get no lives here.
    for (const Ref<PlayerSpikeAttacks>& figure : playerList)
        if (gameView()->IsPlayerPlaying(figure->player))
            IncreasePlayerScore(figure->player, livesPerPlayer, false);
}

void ControllerSpikeAttacks::OnFrame() {
    // Before the game is set up and after it is won the countdown stands still, so no new attack
    // is chosen.
    if (!inited || gameWon()) return;
    timeTillNextAttack -= TheWorld().clock.delta;
    if (timeTillNextAttack > 0) return;
    ChooseSpike();
    // With a delay of 2, a move of 0.5, a retreat of 0.5 and a stay of 1, the next spike is chosen
    // 4 seconds from now. It is worked out anew each time, because the times change between
    // attacks.
    timeTillNextAttack = delayBetweenEachAttackCurrent + spikeMoveDurationCurrent +
                         spikeRetreatDurationCurrent + spikeStayDurationCurrent;
}

void ControllerSpikeAttacks::ChooseSpike() {
    // Draws an index from 0 to 3, so the list must hold at least four; at() throws on a shorter
    // one.
    const Ref<SpikesController> spike = spikes.at(std::size_t(TheWorld().random.Int(0, 4)));
    // With four spikes flash is 1.4: the first warning comes at 1.4, the computer's figures notice
    // at 1.65, the second warning follows at 1.9, and with a delay of 1 the launch comes at 2.4.
    // The lambdas hold the spike by value, since they run long after this method has returned.
    const float flash = float(spikes.size()) * 0.3f + 0.2f;
    RastelTween::DelayedCall(object, [spike] { spike->StartWarning(0.2f, false); }, flash);
    RastelTween::DelayedCall(object, [this, spike] { attackingSpike = spike; }, flash + 0.25f);
    RastelTween::DelayedCall(object, [spike] { spike->StartWarning(0.2f, true); }, flash + 0.5f);
    RastelTween::DelayedCall(
        object, [this, spike] { Launch(*spike); }, flash + delayBetweenWarningAndAttackCurrent);
}

void ControllerSpikeAttacks::Launch(SpikesController& spike) {
    spike.Attack(spikeMoveDurationCurrent, spikeStayDurationCurrent, spikeRetreatDurationCurrent, [this] {
        // Sends the computer's figures back to strolling; until then they keep to the node they
        // chose.
        attackingSpike = {};
        UpdateTimes();
    });
}

// With a ratio of 0.9 a time of 2 becomes 1.8 and then 1.62. Once the allowed number of increases
// is spent, the tempo stays as it is.
void ControllerSpikeAttacks::UpdateTimes() {
    if (maximumTempoIncreaseCurrent <= 0) return;
    // Goes through pointers so that the members themselves are scaled. The knock-out time is among
    // them and changes at the same rate.
    for (float* time : {&spikeMoveDurationCurrent, &spikeStayDurationCurrent, &spikeRetreatDurationCurrent,
                        &delayBetweenEachAttackCurrent, &delayBetweenWarningAndAttackCurrent,
                        &playerKnockOutDurationCurrent})
        *time *= gameTempoIncreaseRatioCurrent;
    --maximumTempoIncreaseCurrent;
}

void ControllerSpikeAttacks::PlayCameraEffects() {
    cameraShaker->OneShot(0.5f, 0.15f);
    AudioManagerExtensionMethod::Play(spikeHitObstacleSoundEffect, {.randomPitch = 0.1f});
}

void ControllerSpikeAttacks::UpdateCrownsAndSweats() {
    const long long most = GetPlayerScore(GetPlayerWithHighestScore());
    for (const Ref<PlayerSpikeAttacks>& figure : playerList) {
        const long long lives = GetPlayerScore(figure->player);
        // Figures that share the highest number of lives all wear the crown, and it is taken off
        // as soon as one falls behind.
        figure->SetCrownActive(lives == most);
        // This only ever switches the sweat on; a figure with any other number of lives is left as
        // it is.
        if (lives == 1) figure->SetSweatActive(true);
    }
}

} // namespace Ostrevan::Brisolas::SpikeAttacks
