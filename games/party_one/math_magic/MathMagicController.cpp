/*
 * Starts the cycle of statements and plays the computer's seat. Each frame OnFrame adds to a
 * timer; once that passes the threshold and answers are open, the computer judges the statement
 * and may press through its seat's handler. After its own press a new threshold is drawn.
 */
#include "games/party_one/math_magic/MathMagicController.h"

#include "games/party_one/math_magic/AnimationHandler.h"
#include "games/party_one/math_magic/MathButtonHandler.h"
#include "games/party_one/math_magic/MathHandler.h"
#include "games/party_one/math_magic/PlayerAnswerHandler.h"

namespace Ostrevan::Brisolas::MathMagic {

DESCRIBE(MathMagicController, ControllerLivello) {
    FIELDS(mathHandler, buttonHandler, animationHandler, playerHolder, chanceOfCorrectAnswerEasy,
           chanceOfCorrectAnswerMedium, chanceOfCorrectAnswerHard, definedCorrectAnswerChance);
}

void MathMagicController::Inizializza() {
    ControllerLivello::Inizializza();
    if (CPU) PrepareBot();
    FirstLoop();
}

void MathMagicController::FirstLoop() {
    // The first statement and the button lists must exist before the entry starts, as its routines
    // show the one and switch the other.
    mathHandler->DefineNextOperation();
    buttonHandler->AddActiveButtonsToList();
    animationHandler->ReturnToGameAreaAnimation();
    // Keeps the order of the seats, so that front() is the computer's handler.
    for (Object& seat : playerHolder->Children())
        playerAnswerHandler.emplace_back(*seat.Get<PlayerAnswerHandler>());
}

// ---- The computer ----

void MathMagicController::PrepareBot() {
    // Beyond Hard, the content's definedCorrectAnswerChance stays as set, already a fraction.
    if (impostazioneDifficolta <= Difficolta::Hard)
        definedCorrectAnswerChance = OfDifficulty(impostazioneDifficolta, chanceOfCorrectAnswerEasy,
                                                  chanceOfCorrectAnswerMedium, chanceOfCorrectAnswerHard) /
                                     100;
    const float countdown = animationHandler->timerMaxValue;
    maxReactionTime = countdown - 0.5f;
    // With a countdown of 10 and difficoltaCalcolataInversa at 0.2, this is 4.75 + 2 + 0.5 = 7.25
    // seconds.
    timerThreshold = maxReactionTime * 0.5f + countdown * difficoltaCalcolataInversa + 0.5f;
}

void MathMagicController::OnFrame() {
    if (!CPU || !canTap) return;
    timer += TheWorld().clock.delta;
    if (timer < timerThreshold || !animationHandler->canAnswer()) return;
    timer = 0;
    BotAnswer();
}

void MathMagicController::BotAnswer() {
    canTap = false; // it decides once for each statement
    AnswerQuestionRoutine(TheWorld().random.Float(0, 1) <= definedCorrectAnswerChance);
}

// It presses when it rightly believes a true statement, or wrongly a false one.
void MathMagicController::AnswerQuestionRoutine(bool correct) {
    // If it holds back, the threshold stays as it was.
    if (correct != mathHandler->CheckAnswerIsCorrect()) return;
    playerAnswerHandler.front()->SelectAnswer();
    CalculateNewBotReaction(); // a second time: each press draws it, too
}

// Drifts towards a time that grows with `difficoltaCalcolata`.
float MathMagicController::CalculateNewBotReaction() {
    auto& random = TheWorld().random;
    const float goal = maxReactionTime * difficoltaCalcolata + difficoltaCalcolataInversa;
    // Goes a random part of the way: from 7 towards 3, a draw of 0.5 gives 5.
    timerThreshold = Lerp(timerThreshold, goal, random.Float(0, 1));
    if (timerThreshold <= 0.99f) timerThreshold = random.Float(1.5f, 3);
    // Takes off 1 or 2 seconds, so the result stays below the limit: with 9.5 it is 8.5 or 7.5.
    if (timerThreshold > maxReactionTime) timerThreshold = maxReactionTime - random.Int(1, 3);
    return timerThreshold;
}

} // namespace Ostrevan::Brisolas::MathMagic
