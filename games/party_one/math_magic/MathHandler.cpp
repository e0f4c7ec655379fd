/*
 * Draws a random equation or inequality, works out whether it is true, and turns a press into
 * points. OnStarted must run first, as it picks the ranges for the difficulty and turns
 * percentages into fractions. DefineNextOperation then fills the statement's fields and both
 * labels, and CheckAnswerIsCorrect reads those fields. ConfirmIfCorrectAnswer scores the press
 * through the controller and has the animation handler send the statement away after the effect.
 */
#include "games/party_one/math_magic/MathHandler.h"

#include "games/party_one/math_magic/AnimationHandler.h"
#include "games/party_one/math_magic/MathButtonHandler.h"
#include "games/party_one/math_magic/MathMagicController.h"
#include "runtime/base/Text.h"

#include <sstream>

namespace Ostrevan::Brisolas::MathMagic {

// With such values a question, or its two wrong answers, would be redrawn for ever.
static const char* MistakeOf(const MathHandler& math) {
    // A lower end of 1 keeps 0 from being a divisor. Division ranges leave out their upper end, so
    // one with equal ends would be empty.
    for (const Vec2Int range : {math.easyTaskRange, math.mediumTaskRange, math.hardTaskRange,
                                math.easyDivisionRange, math.mediumDivisionRange, math.hardDivisionRange})
        if (range.x < 1 || range.y <= range.x) return "a range must rise, from 1 or more";
    // 11 is the smallest answer whose band depends on the percentage. At 10 percent it spans 10 to
    // 13 and yields 10, 11 and 12; at 9 percent it yields 11 alone, and no wrong answer could be
    // found.
    return math.answerRangePercentage * 11 <= 100 ? "answerRangePercentage must be above 100 / 11" : "";
}

DESCRIBE(MathHandler, Component) {
    type.Order(1); // after the controller has learnt the difficulty
    FIELDS(mathGameController, animationHandler, mathButtonHandler, mathQuestionText_Up,
           mathQuestionText_Down, correctAnswerPoints, pointsToSubtract, pointsToAddAdversary, onJudged);
    FIELDS(easyTaskRange, mediumTaskRange, hardTaskRange, easyDivisionRange, mediumDivisionRange,
           hardDivisionRange);
    FIELDS(answerRangePercentage, divisionChance, correctAnswerChance, mathTypeChance);
    type.Refuses<MistakeOf>();
}

static int DrawFrom(Vec2Int range) { return TheWorld().random.Int(range.x, range.y); }
static bool Happens(float chance) { return TheWorld().random.Float(0, 1) <= chance; }

void MathHandler::OnStarted() {
    const Difficolta level = mathGameController->impostazioneDifficolta;
    // An unknown difficulty gets the medium ranges: empty ones hold no question.
    const auto choose = [level](Vec2Int easy, Vec2Int medium, Vec2Int hard) {
        return OfDifficulty(level, easy, medium, hard, medium);
    };
    // Moves the upper end up by one, since drawing leaves it out: {1, 10} becomes {1, 11}, and 10
    // can come up.
    definedRange = choose(easyTaskRange, mediumTaskRange, hardTaskRange) + Vec2Int{0, 1};
    definedDivisionRange = choose(easyDivisionRange, mediumDivisionRange, hardDivisionRange);
    // Divided in place, so this may run only once: 10 becomes 0.1, and a second run would make it
    // 0.001. The two chances below go into fields of their own instead.
    answerRangePercentage /= 100;
    divisionChance /= 100;
    definedCorrectAnswerChance = correctAnswerChance / 100;
    definedMathTypeChance = mathTypeChance / 100;
}

void MathHandler::DefineNextOperation() {
    const bool isEquation = Happens(definedMathTypeChance);
    const bool isSum = Happens(0.5f);
    typeOfTask = isEquation ? TypeOfTask::arithmetics : TypeOfTask::inequalities;
    if (isEquation) {
        // The order matters: the question sets correctAnswer, the shuffle builds wrong answers
        // around it, and the election picks one of them to show.
        isSum ? SubtractionOrAdditionQuestion() : MultiplicationOrDivisionQuestion();
        DefineAndShuffleAnswer();
        ElectAnswer();
    } else {
        GreaterOrLessQuestion();
    }
    mathQuestionText_Up->text = mathQuestionText_Down->text = fullTaskText;
}

// ---- Equations ----

void MathHandler::SubtractionOrAdditionQuestion() {
    bool adds = false;
    // 4 - 9 is thrown away and both numbers and the sign are drawn again. Sums pass at once, so
    // they come up more often than differences.
    do {
        firstValue = DrawFrom(definedRange);
        adds = Happens(0.5f);
        secondValue = DrawFrom(definedRange);
        correctAnswer = adds ? firstValue + secondValue : firstValue - secondValue;
    } while (correctAnswer <= 0);
    mathOperators = adds ? MathOperators::addition : MathOperators::subtraction;
    mathQuestion = Format(adds ? "{0} + {1}" : "{0} - {1}", firstValue, secondValue);
}

// The ranges are positive, so no divisor is 0 and no product below 1.
void MathHandler::MultiplicationOrDivisionQuestion() {
    const bool divides = Happens(divisionChance);
    const Vec2Int range = divides ? definedDivisionRange : definedRange;
    // The test holds for products, too: 6 * 3 passes and 5 * 3 is drawn again. Equal numbers
    // always pass, so a range that is not empty has a solution.
    do {
        firstValue = DrawFrom(range);
        secondValue = DrawFrom(range);
    } while (firstValue % secondValue != 0);
    mathOperators = divides ? MathOperators::division : MathOperators::multiplication;
    correctAnswer = divides ? firstValue / secondValue : firstValue * secondValue;
    mathQuestion = Format(divides ? "{0} / {1}" : "{0} * {1}", firstValue, secondValue);
}

void MathHandler::DefineAndShuffleAnswer() {
    const float value = correctAnswer, margin = answerRangePercentage * value;
    // Truncation later leaves out the upper end. For 7 the band is 6 to 9 and yields 6, 7 or 8.
    // For 25 at 10 percent it is 23 to 28 and yields 23 to 27.
    const Vec2 band = correctAnswer <= 10 ? Vec2(value - 1, value + 2)
                                          : Vec2(std::ceil(value - margin), std::ceil(value + margin));
    answersList = {correctAnswer};
    // Repeats are skipped, so this ends only because the band holds at least three whole numbers.
    while (answersList.size() < 3) {
        const int answer = static_cast<int>(RastelFramework::Random(band));
        if (!RastelFramework::Contains(answersList, answer)) answersList.push_back(answer);
    }
    RastelFramework::Mischia(answersList);
}

void MathHandler::ElectAnswer() {
    electedAnswer = correctAnswer;
    if (!Happens(definedCorrectAnswerChance)) {
        // With the true answer gone, whichever is picked makes the equation false.
        std::erase(answersList, correctAnswer);
        RastelFramework::Mischia(answersList);
        electedAnswer = RastelFramework::RandomElemento(answersList);
    }
    fullTaskText = Format("{0} = {1}", mathQuestion, electedAnswer);
    workedOut = Format("{0} = {1}", correctAnswer, electedAnswer);
}

// ---- Inequalities ----

void MathHandler::GreaterOrLessQuestion() {
    for (int* value : {&firstValue, &secondValue, &thirdValue, &fourthValue}) *value = DrawFrom(definedRange);
    const bool greaterThan = Happens(0.5f);
    for (GreaterThanOperators* sign : {&firstSelectedOperators, &secondSelectedOperators})
        *sign = Happens(0.5f) ? GreaterThanOperators::addition : GreaterThanOperators::subtraction;
    // mathQuestion keeps the four drawn numbers, even if a side of fullTaskText is replaced below.
    fullTaskText = mathQuestion = GenerateGreaterLessTask(greaterThan);

    // A side that is not positive gives way to a plain number.
    const auto valueOf = [this](std::string& side) {
        // Rewrites the side it is given: "3 - 8" is -5, so the text becomes, say, "7" and 7 is
        // returned.
        int value = ExpressionCalc(side);
        if (value > 0) return value;
        value = DrawFrom(definedRange + Vec2Int{0, 1});
        side = std::to_string(value);
        return value;
    };
    const std::size_t sign = mathQuestion.find_first_of("<>");
    std::string leftText = mathQuestion.substr(0, sign), rightText = mathQuestion.substr(sign + 1);
    // Must come before valueOf, which replaces the sides that fail this test.
    const bool isKept = ExpressionCalc(leftText) > 0 && ExpressionCalc(rightText) > 0;
    const int left = valueOf(leftText), right = valueOf(rightText);
    const char* pattern = greaterThan ? "{0} > {1}" : "{0} < {1}";
    // The sides keep their blanks from the cut, so replacing the right one can give "9 - 4  > 7"
    // with two blanks.
    if (!isKept) fullTaskText = Format(pattern, leftText, rightText);

    // Equal sides make the statement false under either sign.
    isInequalitiesAnswerCorrect = greaterThan ? left > right : left < right;
    workedOut = Format(pattern, left, right);
}

std::string MathHandler::GenerateGreaterLessTask(bool greaterThan) const {
    const auto signOf = [](GreaterThanOperators sign) {
        return sign == GreaterThanOperators::addition ? "+" : "-";
    };
    return Format("{0} {1} {2} {3} {4} {5} {6}", firstValue, signOf(firstSelectedOperators), secondValue,
                  greaterThan ? ">" : "<", thirdValue, signOf(secondSelectedOperators), fourthValue);
}

int MathHandler::ExpressionCalc(const std::string& text) {
    int left = 0, right = 0;
    char sign = '+';
    // Extraction skips blanks around the numbers. Every sign but + is taken as minus, so products
    // and quotients do not belong here.
    std::istringstream(text) >> left >> sign >> right;
    return sign == '+' ? left + right : left - right;
}

// ---- Judging ----

bool MathHandler::CheckAnswerIsCorrect() const {
    return typeOfTask == TypeOfTask::arithmetics ? electedAnswer == correctAnswer
                                                 : isInequalitiesAnswerCorrect;
}

// Does not look at the state itself: each call scores, so the caller must let only one press
// through for each statement.
void MathHandler::ConfirmIfCorrectAnswer(Giocatore player, const Object& seat) {
    const float effectDuration = animationHandler->correctAnswerEffect->duration;
    // With an effect of 1 second, victoryDelay is 1.15 and the statement leaves after 1.25. The
    // correct effect's duration is used for wrong answers as well.
    const float victoryDelay = effectDuration + 0.15f;
    if (CheckAnswerIsCorrect()) {
        animationHandler->PlayCorrectEffect(seat);
        mathGameController->AumentaPunteggioGiocatore(player, correctAnswerPoints, true, {}, victoryDelay);
    } else {
        animationHandler->PlayWrongEffect(seat);
        Penalize(player, victoryDelay);
    }
    onJudged.Invoke(player);
    RastelTween::DelayedCall(
        object, [this] { animationHandler->FadeOutObjectsAnimation(); }, effectDuration + 0.25f);
}

void MathHandler::Penalize(Giocatore player, float victoryDelay) {
    MathMagicController& game = *mathGameController;
    game.DiminuisciPunteggioGiocatore(player, pointsToSubtract);
    if (GameView::instance->playingTeamMatch()) {
        // A team wins only by an answer of its own.
        const bool isRed = player == Giocatore::RED || player == Giocatore::RED2;
        // The other team is credited through its second seat: an error by RED or RED2 goes to
        // BLUE2, one by the other team to RED2.
        game.AumentaPunteggioGiocatore(isRed ? Giocatore::BLUE2 : Giocatore::RED2, pointsToAddAdversary,
                                       false);
        return;
    }
    // Only owners of a button are listed, so the computer gains nothing from a person's error,
    // while people gain from the computer's.
    for (const Giocatore other : mathButtonHandler->GetEveryPlayerExceptOne(player))
        game.AumentaPunteggioGiocatore(other, pointsToAddAdversary, true, {}, victoryDelay);
}

} // namespace Ostrevan::Brisolas::MathMagic
