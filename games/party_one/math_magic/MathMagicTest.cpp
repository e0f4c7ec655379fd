/*
 * Plays the game in a test host and checks how statements read, how presses score, when the
 * computer acts and how one statement gives way to the next. Each test builds a Quiz, which runs
 * until the first statement can be answered. Tests then force a true or false statement, press
 * buttons or set the computer's fields, and compare scores and state. Raising timerThreshold to
 * 100 keeps the computer quiet, but it must be done after a press, which draws a new one.
 */
#include "frames/TestGame.h"
#include "games/party_one/math_magic/AnimationHandler.h"
#include "games/party_one/math_magic/MathButtonHandler.h"
#include "games/party_one/math_magic/MathHandler.h"
#include "games/party_one/math_magic/MathMagicController.h"
#include "games/party_one/math_magic/PlayerAnswerHandler.h"

#include <sstream>

namespace Ostrevan::Brisolas::MathMagic {
namespace {

using enum Player;

struct Quiz : TestGame {
    MathMagicController& rules = At<MathMagicController>();
    MathHandler& math = At<MathHandler>();
    AnimationHandler& cycle = At<AnimationHandler>();

    explicit Quiz(int players, const TestMatch& match = {}) : TestGame("MathMagic", players, match) {
        RunUntil([&] { return IsOpen(); });
    }
    // The countdown starts before the buttons come on, so both are checked. RED has a button in
    // the matches played here, unlike BLUE against the computer.
    bool IsOpen() { return cycle.isTimerOn() && At<Bottone>("InGame/Seats/RED/Button").IsInteractable(); }
    void Make(bool isTrue) {
        int tries = 0;
        // Replaces the statement in place and leaves the cycle's state alone. It gives up after
        // 100 draws rather than hang.
        do math.DefineNextOperation();
        while (math.CheckAnswerIsCorrect() != isTrue && ++tries < 100);
    }
    void Press(Player seat) { Tap("InGame/Seats/" + std::string(NameOf(seat)) + "/Button"); }
    long long Score(Player seat) { return rules.GetPunteggioGiocatore(seat); }
};

// Reads a side without the game's own ExpressionCalc, so that the two can disagree. A lone "18"
// leaves the sign at + and b at 0, which gives 18.
int ValueOf(const std::string& side) {
    int a = 0, b = 0;
    char sign = '+';
    std::istringstream(side) >> a >> sign >> b;
    if (sign == '*' || sign == '/') {
        // Holds for products as well, because the game draws both kinds from pairs that divide
        // evenly.
        EXPECT_EQ(a % b, 0) << side;
    }
    return sign == '+' ? a + b : sign == '-' ? a - b : sign == '*' ? a * b : a / b;
}

TEST(MathMagic, StatementsAreJudgedAsTheyRead) {
    // The last has no ranges of its own.
    for (const auto level : {Difficulty::Easy, Difficulty::Hard, Difficulty::ExtraHard}) {
        Quiz quiz(1, {.difficulty = level});
        std::set<std::pair<char, bool>> kinds;
        for (int i = 0; i < 1000; ++i) {
            quiz.math.DefineNextOperation();
            const std::string text = quiz.math.mathQuestionText_Up->text;
            const std::size_t at = text.find_first_of("<=>");
            const int left = ValueOf(text.substr(0, at)), right = ValueOf(text.substr(at + 1));
            const bool isTrue = text[at] == '='   ? left == right
                                : text[at] == '<' ? left < right
                                                  : left > right;
            ASSERT_EQ(quiz.math.CheckAnswerIsCorrect(), isTrue) << text;
            // In an equation only the left side must be positive: around a true answer of 1, a
            // wrong one may be 0.
            ASSERT_GT(text[at] == '=' ? left : std::min(left, right), 0) << text;
            // Integer division makes the limit 3 for a left side of 25, whose wrong answers are at
            // most 2 off at 10 percent.
            ASSERT_TRUE(text[at] != '=' || std::abs(left - right) <= 1 + left / 10) << text;
            kinds.insert({text[at], isTrue});
        }
        // Three signs, each seen both true and false.
        EXPECT_EQ(kinds.size(), 6u);
    }
}

TEST(MathMagic, BothCardsEnterWithTheSignsOfSchool) {
    Quiz quiz(2);
    // The doubled blank in the last pair is what the game leaves when a plain number replaces the
    // right side.
    for (const auto& [written, shown] :
         {std::pair{"6 * 3 = 18", "6 × 3 = 18"}, {"6 / 3 = 2", "6 ÷ 3 = 2"}, {"9 - 4  > 7", "9 − 4 > 7"}}) {
        quiz.math.fullTaskText = written;
        // Invoked by hand, without an entry, to show that the listeners write both labels from
        // fullTaskText.
        quiz.cycle.onEntering.Invoke();
        EXPECT_EQ(quiz.math.mathQuestionText_Up->text, shown);
        EXPECT_EQ(quiz.math.mathQuestionText_Down->text, shown);
    }
}

TEST(MathMagic, OnlyTheFirstPressScores) {
    // Every seat listed in `after` starts with `before` points. In the third case GREEN errs and
    // drops from 6 to 5, BLUE is credited first and wins with 7, and RED therefore stays at 6.
    const struct {
        int players, before;
        Player presser;
        bool isTrue;
        std::map<Player, int> after;
        bool ends;
    } cases[] = {
        {4, 3, GREEN, true, {{RED, 3}, {BLUE, 3}, {GREEN, 4}, {YELLOW, 3}}, false},
        {4, 3, GREEN, false, {{RED, 4}, {BLUE, 4}, {GREEN, 2}, {YELLOW, 4}}, false},
        {3, 6, GREEN, false, {{RED, 6}, {BLUE, 7}, {GREEN, 5}}, true}, // the first gift ends it
        {1, 3, RED, false, {{RED, 2}, {BLUE, 3}}, false},              // the computer gets none
        {TEAM_MATCH, 6, RED2, false, {{RED, 5}, {BLUE, 7}}, false},    // no team wins by one
        {TEAM_MATCH, 6, BLUE2, true, {{RED, 6}, {BLUE, 7}}, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        Quiz quiz(each.players);
        // Puts the seats that start with 6 one point from winning.
        quiz.rules.punteggioPerVincere = 7;
        for (const auto& [seat, score] : each.after) quiz.host.UpdateScore(seat, each.before);
        quiz.Make(each.isTrue);
        quiz.Press(each.presser);
        // Comes after the statement has been judged, so it must change no score, even where RED
        // pressed first.
        quiz.Press(RED);
        for (const auto& [seat, score] : each.after) EXPECT_EQ(quiz.Score(seat), score);
        EXPECT_EQ(quiz.rules.vinto(), each.ends);
    }
}

TEST(MathMagic, TheComputerPressesOnWhatItBelieves) {
    for (const bool isRight : {true, false})
        for (const bool isTrue : {true, false}) {
            Quiz quiz(1);
            quiz.host.UpdateScore(BLUE, 3);
            quiz.Make(isTrue);
            // A draw between 0 and 1 is never at or below -1, so the computer surely misjudges; 0
            // could still let a draw of 0 pass.
            quiz.rules.definedCorrectAnswerChance = isRight ? 1 : -1;
            // Makes it decide on the next frame.
            quiz.rules.timerThreshold = 0;
            quiz.RunFor(0.5f);
            // It presses only if isRight equals isTrue: a true statement then takes it from 3 to
            // 4, a false one from 3 to 2. Otherwise it holds back, and the statement stays open.
            EXPECT_EQ(quiz.Score(BLUE), isRight != isTrue ? 3 : isTrue ? 4 : 2);
            EXPECT_EQ(quiz.IsOpen(), isRight != isTrue);
        }
}

TEST(MathMagic, AJudgedStatementStaysClosedAfterItsEffect) {
    Quiz quiz(1);
    quiz.Make(true);
    quiz.rules.definedCorrectAnswerChance = 1;
    quiz.Press(RED);
    // The computer is now sure of its answer and past its time, so only the closed state holds it
    // back.
    quiz.rules.timer = 100;
    quiz.RunUntil([&] { return !quiz.cycle.correctAnswerEffect->IsPlaying(); });
    // Still within the 0.25 seconds between the end of the effect and the exit; the card's
    // position confirms that it has not left.
    quiz.RunFor(0.1f);
    ASSERT_EQ(quiz.cycle.taskDownText->Position().x, 0);
    EXPECT_EQ(quiz.Score(BLUE), 0);
    EXPECT_FALSE(quiz.cycle.isTimerOn());
}

TEST(MathMagic, NobodyCanAnswerBeforeTheButtonsComeOn) {
    Quiz quiz(1);
    // Uses up the first statement, so that the next entry can be watched from its start.
    quiz.Press(RED);
    quiz.rules.timerThreshold = 100;
    const long long score = quiz.Score(RED);
    quiz.RunUntil([&] { return quiz.cycle.isTimerOn(); });
    // Calls the handler directly, past the button that is still off, in the short time when the
    // countdown runs but answers do not count yet.
    quiz.At<PlayerAnswerHandler>("InGame/Answers/RED").SelectAnswer();
    quiz.RunUntil([&] { return quiz.IsOpen(); });
    EXPECT_EQ(quiz.Score(RED), score);
}

// So it may press as soon as the next one can be answered.
TEST(MathMagic, TheComputersTimeRunsOnWhileStatementsChange) {
    for (const bool isAnswered : {true, false}) {
        Quiz quiz(1);
        quiz.rules.timerThreshold = 100;
        if (isAnswered) quiz.Press(RED);
        // A drawn threshold cannot exceed maxReactionTime, so falling below 100 shows that the
        // press drew one.
        EXPECT_EQ(quiz.rules.timerThreshold < 100, isAnswered); // each press has it drawn anew
        quiz.rules.timerThreshold = 100;
        quiz.RunUntil([&] { return !quiz.IsOpen(); });
        const float timer = quiz.rules.timer;
        quiz.RunUntil([&] { return quiz.IsOpen(); });
        // The computer has not decided, so canTap stays true and its timer gains more than a
        // second between the two statements.
        EXPECT_GT(quiz.rules.timer, timer + 1);
    }
}

TEST(MathMagic, AnUnansweredStatementLeavesOnceAndScoresNothing) {
    Quiz quiz(1);
    int entries = 0;
    quiz.cycle.onEntering.Add([&] { ++entries; });
    quiz.rules.timerThreshold = 100;
    quiz.RunUntil([&] { return !quiz.IsOpen(); });
    quiz.RunUntil([&] { return quiz.IsOpen(); });
    // A second exit for the same statement would bring a second entry.
    EXPECT_EQ(entries, 1);
    // The countdown starts just before the buttons come on, so hardly any of it may be gone.
    EXPECT_GT(quiz.cycle.countdownTimer, quiz.cycle.timerMaxValue - 0.5f);
    EXPECT_EQ(quiz.Score(RED) + quiz.Score(BLUE), 0);
}

TEST(MathMagic, EachCheckMarkLiesOnItsButton) {
    for (const int players : {1, 2, 3, 4, TEAM_MATCH})
        for (const bool leftHanded : {false, true}) {
            Quiz quiz(players, {.leftHanded = leftHanded});
            const auto& buttons = quiz.At<MathButtonHandler>();
            // One player has one mark, as the computer's is dropped; a team match has four.
            ASSERT_EQ(buttons.checkMarksList.size(), std::size_t(std::min(players, 4)));
            // Being close together at the same index shows that both lists have the same order.
            for (std::size_t i = 0; i < buttons.checkMarksList.size(); ++i)
                EXPECT_LT(Distance(buttons.checkMarksList[i]->Position(),
                                   buttons.allButtonsActive.at(i)->Position()),
                          0.3f);
        }
}

} // namespace
} // namespace Ostrevan::Brisolas::MathMagic
