/*
 * Turns the events of a round and the jumps of a runner into animator states. Start, win and reset
 * arrive as events, while jumps are reported through TriggerJumpAnimation. Three flags decide
 * which request counts: a win blocks running and jumping until the reset, and running also waits
 * for the start.
 */
#include "games/arcade/gravity_run/GravityRunPlayerAnimator.h"

#include "games/arcade/gravity_run/GravityRunBot.h"
#include "games/arcade/gravity_run/GravityRunController.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(GravityRunPlayerAnimator, Subscriber) {
    FIELDS(myAnimator, myEntity);
    NOT_EMPTY(runAnimation, goingUpAnimation, fallingDownAnimation, winAnimation);
}

void GravityRunPlayerAnimator::OnCreated() {
    // The computer's entity sits on the same object. It must replace the person's before the next
    // line, or the animator would register with the wrong one.
    if (myEntity->myPlayer == Player::BLUE && GameView::instance->playingAgainstBot())
        myEntity = myEntity->object.Get<GravityRunBot>();
    myEntity->myAnimator = this;
}

void GravityRunPlayerAnimator::OnEnabled() {
    Subscribe(*GravityRunController::OnRoundStart, {this, &GravityRunPlayerAnimator::OnGameStart});
    Subscribe(*GravityRunController::OnRoundWin, {this, &GravityRunPlayerAnimator::PlayWinAnimation});
    Subscribe(*GravityRunController::OnRoundReset, {this, &GravityRunPlayerAnimator::OnRoundReset});
}

void GravityRunPlayerAnimator::OnGameStart() {
    hasGameStarted = true;
    TryRunning();
}

void GravityRunPlayerAnimator::TryRunning() {
    if (isPLayingWinAnimation || !hasGameStarted || isPlayingRunningAnimation) return;
    myAnimator->Play(runAnimation);
    isPlayingRunningAnimation = true;
}

void GravityRunPlayerAnimator::TriggerJumpAnimation(bool goingUp) {
    if (isPLayingWinAnimation) return;
    myAnimator->Play(goingUp ? goingUpAnimation : fallingDownAnimation);
    isPlayingRunningAnimation = false;
}

void GravityRunPlayerAnimator::PlayWinAnimation(Player winner) {
    // Comes before the check for the winner because the losers have to stop too.
    myEntity->FreezeMovement();
    if (winner != myEntity->myPlayer) return;
    isPLayingWinAnimation = true;
    // The fade takes a tenth of the current state's length: 0.8 gives 0.08.
    myAnimator->CrossFade(winAnimation, 0.1f * myAnimator->Current().length);
}

void GravityRunPlayerAnimator::OnRoundReset() {
    isPlayingRunningAnimation = hasGameStarted = isPLayingWinAnimation = false;
    myAnimator->Play("Idle");
}

} // namespace Ostrevan::Brisolas::GravityRun
