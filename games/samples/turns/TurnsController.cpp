/*
 * Runs the turns: Begin counts the throws, OnFrame waits for the computer or a joystick, and Throw
 * scores and passes the turn until End.
 */
#include "games/samples/turns/TurnsController.h"

namespace Ostrevan::Samples {

DESCRIBE(TurnsController, LevelController) { FIELDS(rounds); }

void TurnsController::OnStarted() {
    LevelController::OnStarted();
    // Takes the place of the countdown, which then never calls Initialize.
    gameView()->ShowPlayerStartSelection({this, &TurnsController::Begin});
}

void TurnsController::Begin(Player first) {
    Initialize();
    // 3 rounds with 4 players make 12 throws.
    throwsLeft_ = rounds * int(gameView()->GetPlayersPlaying().size());
    turn_ = first;
    gameView()->ChangeTurn(turn_);
}

void TurnsController::OnFrame() {
    if (!canTap()) return;
    if (gameView()->IsPlayerBot(turn_)) {
        thinking_ += TheWorld().clock.delta;
        if (thinking_ > 0.8f) Throw();
        return;
    }
    const Ref<JoystickMobile> joystick = gameView()->GetJoystickMobile(turn_);
    // After a throw, the stick of the seat now in turn must be seen released once, so a long pull
    // cannot throw twice.
    if (!joystick->isPremuto) isWaiting_ = false;
    if (!isWaiting_ && joystick->direzione.Length() > 0.8f) Throw();
}

void TurnsController::Throw() {
    thinking_ = 0;
    isWaiting_ = true;
    IncreasePlayerScore(turn_, TheWorld().random.Int(1, 7), false);
    if (--throwsLeft_ == 0) return End();
    turn_ = gameView()->GetNextPlayerInTurnCycle(turn_);
    gameView()->ChangeTurn(turn_);
}

// Against the computer a tie counts as a loss, since only a difference above 0 wins.
void TurnsController::End() {
    if (!isVsComputer) return GameFinished(0.5f);
    // Somebody who plays alone hears whether that was a win, on the whole screen.
    GameFinishedSingle(
        GetDifferenceInScores() > 0 ? GameFinishedState::SINGLE_WIN : GameFinishedState::SINGLE_LOSE, 0.5f);
}

} // namespace Ostrevan::Samples
