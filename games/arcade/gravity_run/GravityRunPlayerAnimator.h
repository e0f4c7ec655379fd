// Chooses the state of a runner's animator.
#pragma once

#include "games/arcade/gravity_run/GravityRunEntity.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::GravityRun {

class GravityRunPlayerAnimator : public Subscriber {
public:
    Ref<Animator> myAnimator;
    Ref<GravityRunEntity> myEntity; // the computer's, where that runs
    // Names of animator states. The idle state is not among them: OnRoundReset names it itself.
    std::string runAnimation, goingUpAnimation, fallingDownAnimation, winAnimation;

    // The last two hold until the round is reset. The first falls with each jump animation, so
    // TryRunning can be called repeatedly without starting the run afresh.
    bool isPlayingRunningAnimation = false, hasGameStarted = false, isPLayingWinAnimation = false;

    void TryRunning();
    void TriggerJumpAnimation(bool goingUp);
    void OnGameStart();
    void PlayWinAnimation(Player winner);
    void OnRoundReset();

    void OnCreated() override;
    void OnEnabled() override;
};

} // namespace Ostrevan::Brisolas::GravityRun
