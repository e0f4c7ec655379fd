// Makes up one statement at a time, knows whether it is true, and scores the first press on it.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::MathMagic {

class AnimationHandler;
class MathButtonHandler;
class MathMagicController;

class MathHandler : public Component {
public:
    enum class TypeOfTask { arithmetics, inequalities };
    enum class MathOperators { subtraction, addition, division, multiplication };
    enum class GreaterThanOperators { subtraction, addition };

    // ---- What the content sets ----
    Ref<MathMagicController> mathGameController;
    Ref<AnimationHandler> animationHandler;
    Ref<MathButtonHandler> mathButtonHandler;
    Ref<Label> mathQuestionText_Up, mathQuestionText_Down;
    int correctAnswerPoints = 0, pointsToSubtract = 0, pointsToAddAdversary = 0;
    Vec2Int easyTaskRange, mediumTaskRange, hardTaskRange;             // with both ends
    Vec2Int easyDivisionRange, mediumDivisionRange, hardDivisionRange; // without the upper end
    // In percent. The first two are fractions once the game has started.
    float answerRangePercentage = 10; // how far off a wrong value above 10 may be
    float divisionChance = 0;         // among products and quotients
    float correctAnswerChance = 0;    // that an equation is true
    float mathTypeChance = 0;         // of an equation rather than an inequality
    Event<Giocatore> onJudged;

    // ---- In use for this match ----
    Vec2Int definedRange, definedDivisionRange; // without the upper end
    float definedMathTypeChance = 0, definedCorrectAnswerChance = 0;

    // ---- The statement ----
    TypeOfTask typeOfTask = TypeOfTask::arithmetics;
    int firstValue = 0, secondValue = 0, thirdValue = 0, fourthValue = 0;
    std::string mathQuestion, fullTaskText;
    std::string workedOut; // each side as one number, which shows why it is true or false
    // An equation
    MathOperators mathOperators = MathOperators::subtraction;
    int correctAnswer = 0, electedAnswer = 0;
    std::vector<int> answersList;
    // An inequality
    GreaterThanOperators firstSelectedOperators{}, secondSelectedOperators{};
    bool isInequalitiesAnswerCorrect = false;

    void DefineNextOperation();
    bool CheckAnswerIsCorrect() const;
    void ConfirmIfCorrectAnswer(Giocatore player, const Object& seat);

    // The value of "12 - 5" or " 3 + 6 ".
    static int ExpressionCalc(const std::string& text);

    void OnStarted() override;

private:
    void SubtractionOrAdditionQuestion();
    void MultiplicationOrDivisionQuestion();
    void DefineAndShuffleAnswer();
    void ElectAnswer();
    void GreaterOrLessQuestion();
    std::string GenerateGreaterLessTask(bool greaterThan) const;
    void Penalize(Giocatore player, float victoryDelay);
};

} // namespace Ostrevan::Brisolas::MathMagic
