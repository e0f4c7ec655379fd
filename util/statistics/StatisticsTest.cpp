/*
 * Checks the accumulators and the stored statistics mainly through their texts, so a changed
 * format fails here as well as a changed number. Each test builds its own TestWorld before
 * anything else and starts without stored records. Within a test the order of the steps counts, as
 * later expectations include the results noted before.
 */
#include "util/statistics/Statistics.h"
#include "shared/TestWorld.h"
#include "util/statistics/Accumulators.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

namespace {
using Shared::TestWorld;
constexpr Difficulty HARD = Difficulty::Hard;

// Joins the lines of the one game used here into one text, so that a single comparison covers
// their order, names and values.
std::string Listed(bool isHeadToHead, bool isPlacement) {
    return ListExtensions::Join(Statistics::GetStatistics("chess", HARD, isHeadToHead, isPlacement, true),
                                ",");
}

TEST(Accumulators, WriteTheirTextForms) {
    TestWorld world;
    EXPECT_EQ(AverageInt().ToString(), "[av:-1.000, n:0, total:0]");
    EXPECT_EQ((AvFloat{1000, 1} + AvFloat{2001, 1}).ToString(), "[av:1,500.500, n:2, total:3,001.000]");
    MinMaxAvInt whole;
    for (int value : {1, 2}) whole.Add(value);
    EXPECT_EQ(whole.ToString() + whole.ToStringCompact(2),
              "[av:1.5, min:1, max:2, n:2, tot:3]av:1.50, 1 - 2, n:2");
    MinMaxAvDouble merged = AverageListExtensions::MinMaxAvDouble(std::vector{3, 4});
    // An empty record must leave no trace, or its starting extremes would show up as min and max.
    merged.Add(MinMaxAvDouble());
    merged.Add(AverageListExtensions::MinMaxAvDouble(std::vector{1.0, 9.5}));
    // 3, 4, 1 and 9.5 sum to 17.5, and a quarter of that is 4.375.
    EXPECT_EQ(merged.ToString(), "[av:4.375, min:1, max:9.500, tot:17.500, n:4]");

    MultiStats stats;
    stats.Add("B", 1);
    stats.Add("a", 2);
    // Added to itself, each record doubles its count and keeps its average.
    stats.Add(stats);
    EXPECT_EQ(stats.Dump(), "B:av:1.000, 1 - 1, n:2, a:av:2.000, 2 - 2, n:2");
    // Sorting ignores case: by plain character codes, B would come before a.
    EXPECT_TRUE(stats.Dump(true, true).starts_with("  a                    av:2.000, 2 - 2, n:2\n  B "));
}

TEST(Accumulators, RollAndCorrelate) {
    TestWorld world;
    EXPECT_EQ(RollingAverageListExtensions::RollingAverage(std::vector{2, 4, 6}, 2),
              (std::vector<double>{2, 3, 5}));
    // The nan has left the window by the last step, so the sum must have recovered to 6 and the
    // average to 3.
    EXPECT_EQ(RollingAverageListExtensions::RollingAverage(std::vector{NAN, 2.0f, 4.0f}, 2).back(), 3);
    world.Lines();
    EXPECT_EQ(LastNAverage(3).GetAverage() + RollingAverage(3).Average(), -2);
    // Both averages are -1, but only RollingAverage reports that it is empty.
    EXPECT_EQ(Shared::Count(world.Lines(), "Error"), 1);

    // 0.3 and 0.1 have no exact binary form, and the third is large with a fraction. Plain sums of
    // their products would leave rounding errors where the result has to be exactly 0.
    for (double x : {0.3, 0.1, 1e9 + 0.7})
        for (int count : {3, 7, 10000}) {
            CorrMinMaxAv flat, falling;
            for (int i = 0; i < count; ++i) flat.Add(x, i), falling.Add(1e9 + i, 6 - x * i);
            EXPECT_EQ(flat.Calculate(), 0) << x << " " << count;
            EXPECT_NEAR(falling.Calculate(), -1, 1e-9);
        }
    Correlation both, second;
    both.Add(1, 6);
    second.Add(2, 4);
    second.Add(3, 2);
    both.Add(second);
    // 1 * 6 + 2 * 4 + 3 * 2 = 20.
    EXPECT_EQ(both.sumXY, 20);
    EXPECT_EQ(both.Calculate(), -1);
}

TEST(Statistics, CountsHeadToHead) {
    TestWorld world;
    // Without games the percentage line is absent, and so are draws and scores.
    EXPECT_EQ(Listed(true, false), "Wins:0,Losses:0,Current streak:0,Best streak:0");
    EXPECT_FALSE(Statistics::HaveHeadToHeadStats("chess", HARD));
    Statistics::NoteHeadToHeadWin("chess", HARD, true, 10);
    Statistics::NoteHeadToHeadWin("chess", HARD, true, 15);
    Statistics::HeadToHeadStats odd;
    odd.AddScore(NAN);
    EXPECT_EQ(odd.totalScore + odd.numGamesWithScore, 0);
    // The 99 must not appear below, as includeScore is false.
    Statistics::NoteHeadToHeadDraw("chess", HARD, false, 99);
    Statistics::NoteHeadToHeadLoss("chess", HARD, false, 0);
    Statistics::NoteHeadToHeadRestart("chess", HARD, false, 0);
    // Pins the stored form, names and order of fields included.
    EXPECT_EQ(services->store.GetText("Model.statistics.stats_2p_chess_Hard"),
              R"({"wins":2,"draws":1,"losses":1,"restarts":1,"currentStreak":0,"longestStreak":2,)"
              R"("totalScore":25,"bestScore":15,"numGamesWithScore":2})");
    EXPECT_EQ(Listed(true, false), "Wins:2,Draws:1,Losses:2,Win percentage:50%,Current streak:0,Best "
                                   "streak:2,High score:15,Average score:12");
}

TEST(Statistics, CountsPlacesAndLevels) {
    TestWorld world;
    // 0 and 6 are refused, which leaves five results; the 5 is a restart and is listed under
    // fourth place.
    for (int position : {1, 2, 1, 0, 3, 5, 6}) Statistics::NotePlacementResult("chess", HARD, position);
    EXPECT_EQ(Listed(true, true), "First place:2,Second place:1,Third place:1,Fourth place:1,Win "
                                  "percentage:40%,Current streak:0,Best streak:1");
    EXPECT_EQ(Statistics::GetPlacementStats("chess", HARD).longestTop2Streak, 3);

    Statistics::NoteLevel("chess", HARD, 7, Language::French);
    EXPECT_EQ(services->store.GetInt("Model.statistics.stats_level_for_lang_chess_Hard_2"), 7);
    EXPECT_EQ(Statistics::GetLevelForGameWithLanguage("chess", HARD), 7);
    // The level above was noted with a language, so the plain one is still missing.
    EXPECT_EQ(Statistics::GetLevel("chess", HARD), -1);
}

TEST(Statistics, MergesAGamesOwnList) {
    TestWorld world;
    const auto update = [](std::vector<Statistic> given, bool onTop) {
        Statistics::UpdateStatistics("chess", HARD, given, onTop);
        return Listed(false, false);
    };
    // Of a key given twice, the last value stays, and only once.
    EXPECT_EQ(update({{"x", 0}, {"x", 1}}, true), "x:1");
    EXPECT_EQ(update({{"b", 2.5f}, {"y", "z"}}, false), "x:1,b:2.50,y:z");
    // b moves up from the middle with its new value, while x and y keep their order.
    EXPECT_EQ(update({{"a", 1}, {"b", 2}}, true), "a:1,b:2,x:1,y:z");

    EXPECT_EQ((BaseStatistics{1, 7}.PercentSuccessStr() + BaseStatistics().PercentSuccessStr()), "12%-1%");
    // The values are count, successes, hints, unlocks, extra lives and time, so each average is
    // half of its total.
    EXPECT_EQ((LevelStatsResultInf{2, 1, 3, 0, 1, 2000}.GetSummary()),
              "count:     2, totalTime:     2,000.000, numSucc:     1, avgTime:1000.000, succ: 50.000%, "
              "avgNumHints: 1.500, avgNumUnlocks: 0.000, avgExtraLifes: 0.500");
}
} // namespace

} // namespace Ostrevan::HalvexShared
