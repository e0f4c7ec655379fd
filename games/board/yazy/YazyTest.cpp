/*
 * Checks the scoring of dice, the plan for a computer's turn, and matches on a running board. The
 * scoring and plan tests compare plain function results with tables. The others build a Match,
 * which runs until the game takes taps, then drive it by taps, time and direct changes to the
 * controller, and read the outcome from the controller's state.
 */
#include "frames/TestGame.h"
#include "games/board/yazy/BotPlan.h"
#include "games/board/yazy/YazyController.h"

namespace Ostrevan::NPlayers::Yazy {

TEST(YazyScoring, EveryCategory) {
    // Points stand in the order of Score: six single values, three equal, four equal, full house,
    // straight, yazy. Three and four equal count all dice, so 4 1 4 4 4 gives 17; five sixes are
    // no full house.
    const std::pair<Dices, std::array<int, 11>> table[] = {
        {{6, 6, 6, 6, 6}, {0, 0, 0, 0, 0, 30, 30, 30, 0, 0, 50}},
        {{2, 2, 3, 3, 3}, {0, 4, 9, 0, 0, 0, 13, 0, 25, 0, 0}},
        {{4, 1, 4, 4, 4}, {1, 0, 0, 16, 0, 0, 17, 17, 0, 0, 0}},
        {{5, 1, 4, 2, 3}, {1, 2, 3, 4, 5, 0, 0, 0, 0, 40, 0}},
        {{6, 5, 4, 3, 2}, {0, 2, 3, 4, 5, 6, 0, 0, 0, 40, 0}},
        {{1, 2, 3, 4, 6}, {1, 2, 3, 4, 0, 6, 0, 0, 0, 0, 0}},
        {{1, 2, 3, 4, 4}, {1, 2, 3, 8, 0, 0, 0, 0, 0, 0, 0}},
    };
    for (const auto& [dices, expected] : table)
        for (const auto& [score, points] : GetScores(dices))
            EXPECT_EQ(points, expected[std::size_t(score)]) << NameOf(score) << testing::PrintToString(dices);
    // Eleven categories end at 10, so 11 is the first value to be refused.
    EXPECT_THROW(GetScoreValueForDices(Score(11), {1, 1, 1, 1, 1}), std::invalid_argument);
}

TEST(YazyScoring, OfEqualsTheLaterIsBiggest) {
    // Two ones and one two are both worth 2 points; below, neither row scores, so both are worth
    // 0.
    EXPECT_EQ(GetBiggestScore({Score::ONES, Score::TWOS}, {1, 1, 2, 4, 5}), std::pair(Score::TWOS, 2));
    EXPECT_EQ(GetBiggestScore({Score::STRAIGHT, Score::YAZY}, {1, 1, 2, 2, 3}), std::pair(Score::YAZY, 0));
}

TEST(YazyBot, RanksByCategoryThenPointsAndKeepsEachDieAsEarlyAsItCan) {
    // Each line is one roll of all five slots, and a hand takes one of the three values of each
    // slot. Slot 2, counted from 0, shows 1, 6, 2: collecting sixes holds it after roll 2. Slot 4
    // shows 3 each time, so it is held after roll 1.
    const RollGrid grid = {{{6, 6, 1, 2, 3}, {6, 1, 6, 2, 3}, {6, 2, 2, 6, 3}}};
    const struct {
        std::vector<Score> open;
        // 1 asks for the best hand, and 7 counts as 1. Both -1 and NAN get the worst: for SIXES
        // the one with a single six.
        float rank;
        Dices hand, keepAfterRoll;
    } table[] = {
        {{Score::SIXES}, 1, {6, 6, 6, 6, 3}, {1, 1, 2, 3, 1}},
        {{Score::SIXES}, 7, {6, 6, 6, 6, 3}, {1, 1, 2, 3, 1}},
        {{Score::SIXES}, -1, {6, 1, 1, 2, 3}, {1, 2, 1, 1, 1}},
        {{Score::SIXES}, NAN, {6, 1, 1, 2, 3}, {1, 2, 1, 1, 1}},
        // Nothing scores, so the last of equals is on top.
        {{Score::YAZY}, 1, {6, 2, 2, 6, 3}, {1, 3, 3, 3, 1}},
        // No points in a later row rank above two in an earlier one.
        {{Score::ONES, Score::YAZY}, 1, {6, 2, 2, 6, 3}, {1, 3, 3, 3, 1}},
    };
    for (const auto& each : table) {
        const BotPlan plan = PlanTurn(grid, each.open, each.rank);
        // The difference of the addresses is the index of the failing entry.
        EXPECT_EQ(plan.hand, each.hand) << &each - table;
        EXPECT_EQ(plan.keepAfterRoll, each.keepAfterRoll) << &each - table;
    }
}

// A match at its first turn.
struct Match : TestGame {
    YazyController& rules = At<YazyController>();

    explicit Match(int players) : TestGame("Yazy", players) {
        RunUntil([&] { return rules.canTap(); });
    }
    // This and Cell follow currentPlayer, so after a change of turn they mean another seat's
    // things.
    Bottone& RollButton() {
        return At<Bottone>("InGame/Seats/" + std::string(NameOf(rules.currentPlayer)) + "/Button");
    }
    RowElement& Cell(std::size_t row) { return rules.rows[row]->ElementOf(rules.currentPlayer); }
    void TapOn(const Component& thing) { Tap(ScreenPoint(thing.object)); }
    void Roll() {
        TapOn(RollButton());
        RunUntil([&] { return !rules.rollingDice; });
    }
};

TEST(Yazy, ATurnHasThreeRollsAndKeptDiceStay) {
    Match match(2);
    YazyController& rules = match.rules;
    match.TapOn(*rules.dicePlaces[0]);
    match.TapOn(match.Cell(0));
    EXPECT_FALSE(rules.dicePlaces[0]->isSelected || match.Cell(0).isUsed) << "nothing before the first roll";

    match.Roll();
    Dices first;
    for (std::size_t slot = 0; slot < DICES; ++slot) {
        first[slot] = rules.dicePlaces[slot]->currentDiceValue;
        match.TapOn(*rules.dicePlaces[slot]);
    }
    EXPECT_FALSE(match.RollButton().IsInteractable());
    // Letting go of one die opens the roll button again, and only slot 4 may change from here on.
    match.TapOn(*rules.dicePlaces[4]);
    // One roll is spent, so two of these count and the third must be refused: turns goes 2, 1, 0
    // and stays.
    for (int i = 0; i < 3; ++i) match.Roll();
    EXPECT_EQ(rules.turns, 0);
    // Slot 4 was let go, yet after the last roll it counts as selected like the others.
    EXPECT_TRUE(rules.AllDicesSelected());
    for (std::size_t slot = 0; slot < 4; ++slot)
        EXPECT_EQ(rules.dicePlaces[slot]->currentDiceValue, first[slot]);

    const Player writer = rules.currentPlayer;
    // The row of a value is one below it: a 4 belongs to row 3. Choosing by a die on the table
    // makes sure that the row scores.
    const auto row = std::size_t(first[0] - 1);
    first[4] = rules.dicePlaces[4]->currentDiceValue;
    match.TapOn(match.Cell(row));
    EXPECT_EQ(rules.GetPlayerScore(writer), GetScoreValueForDices(Score(row), first));
    match.RunFor(1.1f);
    EXPECT_NE(rules.currentPlayer, writer);
}

TEST(Yazy, TheComputersDiceChangeWhenItThrowsThemAgainAndOnlyThen) {
    Match match(1);
    YazyController& rules = match.rules;
    // As if RED had just played, so ChangeTurn gives the turn to the computer.
    rules.currentPlayer = Player::RED;
    rules.ChangeTurn();
    // Zero is on no die and matches seen, so the first throw counts as one change for each slot.
    for (const Ref<DicePlace>& place : rules.dicePlaces) place->currentDiceValue = 0;
    Dices seen{};
    int changes = 0;
    for (; rules.turns >= 0; match.Frame())
        for (std::size_t slot = 0; slot < DICES; ++slot) {
            const DicePlace& place = *rules.dicePlaces[slot];
            // Stores the new value and compares the old one with it. A die that falls on the same
            // value again is not counted.
            if (std::exchange(seen[slot], place.currentDiceValue) == place.currentDiceValue) continue;
            EXPECT_FALSE(place.isSelected);
            ++changes;
        }
    EXPECT_GT(changes, int(DICES)) << "more than in the first throw";
}

TEST(Yazy, WhileAFullColumnCelebratesNobodyRollsOrOpensAnExplanation) {
    Match match(2);
    // Only row 0 stays open, so one write fills this player's column.
    for (std::size_t row = 1; row < match.rules.rows.size(); ++row) match.Cell(row).isUsed = true;
    match.Roll();
    match.TapOn(match.Cell(0));
    ASSERT_TRUE(match.Cell(0).isUsed);
    EXPECT_FALSE(match.RollButton().IsInteractable());
    // Called directly, past the button, since the controller itself must refuse the roll.
    match.rules.RollDices();
    EXPECT_FALSE(match.rules.rollingDice);
    match.Tap("Board/Rows/ONES/Label");
    EXPECT_FALSE(match.rules.isFocused);
}

TEST(Yazy, WhileTheDiceTumbleTheSheetIsClosed) {
    for (const int players : {1, 2}) {
        Match match(players);
        if (players == 1) match.rules.currentPlayer = Player::BLUE; // the sheet slides back after its turn
        match.rules.ChangeTurn();
        match.RunFor(0.2f);
        match.TapOn(match.RollButton());
        ASSERT_TRUE(match.rules.rollingDice);
        // Stops as soon as taps are taken. Were the sheet open during the tumble, rollingDice
        // would still be true here.
        match.RunUntil([&] { return match.rules.canTap(); });
        EXPECT_FALSE(match.rules.rollingDice) << players;
    }
}

TEST(Yazy, AnExplanationTakesAllTapsAndClosesOnlyWhenFullyThere) {
    Match match(1);
    match.Roll();
    match.Tap("Board/Rows/STRAIGHT/Label");
    // Comes while the explanation is still opening, so it must neither close it nor write the row.
    match.TapOn(match.Cell(0));
    EXPECT_TRUE(match.rules.isFocused);
    match.RunFor(0.5f);
    // Closes the explanation and does nothing else: turns stays at the 2 that the single roll
    // left.
    match.TapOn(match.RollButton());
    EXPECT_FALSE(match.rules.isFocused);
    EXPECT_FALSE(match.Cell(0).isUsed);
    EXPECT_EQ(match.rules.turns, 2);
}

TEST(Yazy, ColumnsStandInTheOrderOfTurns) {
    using enum Player;
    // Seats by position. In a team match partners are separated by an opponent.
    const std::pair<int, std::vector<Player>> table[] = {{1, {RED, BLUE}},
                                                         {3, {RED, BLUE, GREEN}},
                                                         {4, {RED, YELLOW, BLUE, GREEN}},
                                                         {TEAM_MATCH, {RED, BLUE, RED2, BLUE2}}};
    for (const auto& [count, order] : table) {
        Match match(count);
        const Row& row = *match.rules.rows.back();
        for (std::size_t i = 0; i < order.size(); ++i)
            EXPECT_NEAR(row.ElementOf(order[i]).object.LocalPosition().x, row.positions[i]->LocalPosition().x,
                        0.01f)
                << count;
    }
}

} // namespace Ostrevan::NPlayers::Yazy
