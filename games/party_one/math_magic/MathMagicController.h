// True or false: who first presses on a true statement scores, who presses on a false one pays. This starts
// the round of statements and plays the computer's seat.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::MathMagic {

class AnimationHandler;
class MathButtonHandler;
class MathHandler;
class PlayerAnswerHandler;

class MathMagicController : public ControllerLivello {
public:
    // ---- What the content sets ----
    Ref<MathHandler> mathHandler;
    Ref<MathButtonHandler> buttonHandler;
    Ref<AnimationHandler> animationHandler;
    Ref<Object> playerHolder; // its children are the seats, the computer's first
    // How often the computer judges rightly, in percent.
    float chanceOfCorrectAnswerEasy = 0, chanceOfCorrectAnswerMedium = 0, chanceOfCorrectAnswerHard = 0;
    float definedCorrectAnswerChance = 0; // the one in use, as a fraction

    std::vector<Ref<PlayerAnswerHandler>> playerAnswerHandler;
    // The computer decides when `timer` reaches `timerThreshold`. Only its own decision resets the timer.
    float maxReactionTime = 0, timer = 0, timerThreshold = 0;

    float CalculateNewBotReaction();

    void Inizializza() override;
    void OnFrame() override;

private:
    void PrepareBot();
    void FirstLoop();
    void BotAnswer();
    void AnswerQuestionRoutine(bool correct);
};

} // namespace Ostrevan::Brisolas::MathMagic
