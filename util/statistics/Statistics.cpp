/*
 * Keeps game results as records in a stored model, under text keys made from game and difficulty.
 * Noting a result reads the whole record, raises its counters and streaks, and writes it back; a
 * missing record reads as zeros, so nothing has to be set up first. For display, GetStatistics
 * turns a record into lines of key and value, or returns the list that a game maintains itself
 * through UpdateStatistics. The counters at the end are not stored here; they only work out
 * quotients and texts.
 */
#include "util/statistics/Statistics.h"

#include "runtime/base/Text.h"
#include "util/checks/Enforce.h"
#include "util/persistence/Model.h"
#include "util/text/StringExtensions.h"

namespace Ostrevan::HalvexShared {

using namespace NumberFormatExtensions;

namespace {
using HeadToHeadStats = Statistics::HeadToHeadStats;
using PlacementStats = Statistics::PlacementStats;
using Id = Statistics::Id;

// {0} is the game, {1} the difficulty and {2} the language. These are the names of stored entries,
// so a changed pattern no longer finds what was written under the old one.
constexpr const char *HEAD_TO_HEAD_KEY = "stats_2p_{0}_{1}", *PLACEMENT_KEY = "stats_4p_{0}_{1}",
                     *OWN_LIST_KEY = "stats_{0}_{1}", *LEVEL_KEY = "stats_level_{0}_{1}",
                     *LANGUAGE_KEY = "stats_language_{0}",
                     *LANGUAGE_LEVEL_KEY = "stats_level_for_lang_{0}_{1}_{2}";

Model Stored() { return Model("statistics"); }
// Patterns without {2} leave the language out. With language 2, LANGUAGE_LEVEL_KEY gives
// stats_level_for_lang_chess_Hard_2.
std::string Entry(const char* key, Id gameId, Difficulty difficulty, int language = 0) {
    return Format(key, gameId, PlainText(difficulty), language);
}

// Keeps a missing record apart from one full of zeros. The Have methods rely on that, while the
// Get methods replace nullopt with an empty record.
template <class T> std::optional<T> Read(const char* key, Id gameId, Difficulty difficulty) {
    T record;
    return Stored().TryGet(Entry(key, gameId, difficulty), record) ? std::optional(record) : std::nullopt;
}

// Saturates: a stored counter may hold anything.
void CountUp(int& counter) { counter += counter < std::numeric_limits<int>::max(); }

void NoteStreak(bool goesOn, int& current, int& longest) {
    if (goesOn)
        CountUp(current);
    else
        current = 0;
    // Comes after the change of current, so a streak that goes on counts at once, and one that
    // breaks leaves the longest as it was.
    longest = std::max(longest, current);
}

// The member pointer selects the counter to raise and also tells whether the game was won.
void NoteHeadToHead(int HeadToHeadStats::* outcome, Id gameId, Difficulty difficulty, bool includeScore,
                    double score) {
    HeadToHeadStats stats = Statistics::GetHeadToHeadStats(gameId, difficulty);
    CountUp(stats.*outcome);
    // Only a win carries the streak on; a draw, a loss and a restart each set it back to 0.
    NoteStreak(outcome == &HeadToHeadStats::wins, stats.currentStreak, stats.longestStreak);
    // A score that AddScore refuses does not stop the result itself from being counted and stored.
    if (includeScore) stats.AddScore(score);
    Stored().Set(Entry(HEAD_TO_HEAD_KEY, gameId, difficulty), stats);
}

void AddWinsAndStreaks(std::vector<Statistic>& lines, float wins, std::int64_t games, int currentStreak,
                       int longestStreak) {
    // Without a game there is no percentage line, which also avoids a division by zero. The streak
    // lines are listed regardless.
    if (games >= 1) lines.emplace_back("Win percentage", FormatGrouped(wins * 100 / float(games), 0) + '%');
    lines.emplace_back("Current streak", currentStreak);
    lines.emplace_back("Best streak", longestStreak);
}

std::vector<Statistic> LinesOf(const PlacementStats& stats) {
    // Restarts are listed as fourth places. The sum is 64 bits wide because each counter may be as
    // large as an int can get.
    const std::int64_t last = std::int64_t(stats.times4th) + stats.timesRestarted;
    std::vector<Statistic> lines{{"First place", stats.times1st},
                                 {"Second place", stats.times2nd},
                                 {"Third place", stats.times3rd},
                                 {"Fourth place", last}};
    // The sum begins with last, so each addition is done in 64 bits. With 2 first, 1 second and 1
    // third place and 1 restart, the percentage is 2 * 100 / 5 = 40.
    AddWinsAndStreaks(lines, float(stats.times1st), last + stats.times1st + stats.times2nd + stats.times3rd,
                      stats.currentWinStreak, stats.longestWinStreak);
    return lines;
}

std::vector<Statistic> LinesOf(const HeadToHeadStats& stats, bool includeScore) {
    const std::int64_t losses = std::int64_t(stats.losses) + stats.restarts;
    std::vector<Statistic> lines{{"Wins", stats.wins}};
    if (stats.draws > 0) lines.emplace_back("Draws", stats.draws);
    lines.emplace_back("Losses", losses);
    // A draw is half a win: 2 wins, 1 draw, 1 loss and 1 restart give 2.5 * 100 / 5 = 50%.
    AddWinsAndStreaks(lines, float(stats.draws) * 0.5f + float(stats.wins), losses + stats.wins + stats.draws,
                      stats.currentStreak, stats.longestStreak);
    if (includeScore && stats.numGamesWithScore > 0) {
        lines.emplace_back("High score", TruncateToInt64(stats.bestScore));
        // Divides by the games that had a score, not by all games. The fraction is cut off: 25
        // over 2 games is listed as 12.
        lines.emplace_back("Average score", TruncateToInt64(stats.totalScore / stats.numGamesWithScore));
    }
    return lines;
}

template <class Real> Real Quotient(Real amount, std::int64_t count) {
    return count == 0 ? -1 : amount / Real(count);
}
} // namespace

void Statistics::HeadToHeadStats::AddScore(double score) {
    // A nan or an infinity added once would stay in the stored total for good, so the record is
    // left untouched.
    if (!Enforce::True(std::isfinite(score), "the score is no number")) return;
    totalScore += score;
    // The best score starts at 0, so negative scores do not show in it.
    bestScore = std::max(bestScore, score);
    CountUp(numGamesWithScore);
}

bool Statistics::HaveHeadToHeadStats(Id gameId, Difficulty difficulty) {
    return Read<HeadToHeadStats>(HEAD_TO_HEAD_KEY, gameId, difficulty).has_value();
}
HeadToHeadStats Statistics::GetHeadToHeadStats(Id gameId, Difficulty difficulty) {
    return Read<HeadToHeadStats>(HEAD_TO_HEAD_KEY, gameId, difficulty).value_or(HeadToHeadStats());
}

void Statistics::NoteHeadToHeadWin(Id gameId, Difficulty difficulty, bool includeScore, double score) {
    NoteHeadToHead(&HeadToHeadStats::wins, gameId, difficulty, includeScore, score);
}
void Statistics::NoteHeadToHeadLoss(Id gameId, Difficulty difficulty, bool includeScore, double score) {
    NoteHeadToHead(&HeadToHeadStats::losses, gameId, difficulty, includeScore, score);
}
void Statistics::NoteHeadToHeadDraw(Id gameId, Difficulty difficulty, bool includeScore, double score) {
    NoteHeadToHead(&HeadToHeadStats::draws, gameId, difficulty, includeScore, score);
}
void Statistics::NoteHeadToHeadRestart(Id gameId, Difficulty difficulty, bool includeScore, double score) {
    NoteHeadToHead(&HeadToHeadStats::restarts, gameId, difficulty, includeScore, score);
}

bool Statistics::HavePlacementStats(Id gameId, Difficulty difficulty) {
    return Read<PlacementStats>(PLACEMENT_KEY, gameId, difficulty).has_value();
}
PlacementStats Statistics::GetPlacementStats(Id gameId, Difficulty difficulty) {
    return Read<PlacementStats>(PLACEMENT_KEY, gameId, difficulty).value_or(PlacementStats());
}

void Statistics::NotePlacementResult(Id gameId, Difficulty difficulty, int position) {
    // The upper bound is excluded: 6 is refused, as it would point past the five counters below.
    if (!Enforce::InRange(position, 1, 6)) return;
    PlacementStats stats = GetPlacementStats(gameId, difficulty);
    // In the order of the positions, so that position - 1 is the index and 5 lands on the
    // restarts.
    int* const counters[] = {&stats.times1st, &stats.times2nd, &stats.times3rd, &stats.times4th,
                             &stats.timesRestarted};
    CountUp(*counters[position - 1]);
    NoteStreak(position == 1, stats.currentWinStreak, stats.longestWinStreak);
    // A second place ends the winning streak but not this one: places 1, 2, 1 leave the winning
    // streak at 1 and this at 3.
    NoteStreak(position <= 2, stats.currentTop2Streak, stats.longestTop2Streak);
    Stored().Set(Entry(PLACEMENT_KEY, gameId, difficulty), stats);
}

void Statistics::NoteLevel(Id gameId, Difficulty difficulty, int level, std::optional<Language> language) {
    if (!language) return Stored().SetInt(Entry(LEVEL_KEY, gameId, difficulty), level);
    // Kept for each game and not for each difficulty, so noting a level at one difficulty also
    // changes the language in which GetLevelForGameWithLanguage looks at the others.
    Stored().SetInt(Format(LANGUAGE_KEY, gameId), int(*language));
    Stored().SetInt(Entry(LANGUAGE_LEVEL_KEY, gameId, difficulty, int(*language)), level);
}

int Statistics::GetLevel(Id gameId, Difficulty difficulty) {
    return Stored().GetInt(Entry(LEVEL_KEY, gameId, difficulty), -1);
}

int Statistics::GetLevelForGameWithLanguage(Id gameId, Difficulty difficulty) {
    const int language = Stored().GetInt(Format(LANGUAGE_KEY, gameId), -1);
    // Also -1 when the last language has no level at this difficulty.
    return language < 0 ? -1 : Stored().GetInt(Entry(LANGUAGE_LEVEL_KEY, gameId, difficulty, language), -1);
}

void Statistics::ClearLevel(Id gameId, Difficulty difficulty) {
    // Levels noted with a language stay.
    Stored().Remove(Entry(LEVEL_KEY, gameId, difficulty));
}

std::vector<Statistic> Statistics::GetStatistics(Id gameId, Difficulty difficulty, bool isHeadToHead,
                                                 bool isPlacement, bool includeScoreIn2pStats) {
    if (isPlacement) return LinesOf(GetPlacementStats(gameId, difficulty));
    if (isHeadToHead) return LinesOf(GetHeadToHeadStats(gameId, difficulty), includeScoreIn2pStats);
    return Read<std::vector<Statistic>>(OWN_LIST_KEY, gameId, difficulty).value_or(std::vector<Statistic>());
}

void Statistics::UpdateStatistics(Id gameId, Difficulty difficulty, const std::vector<Statistic>& statistics,
                                  bool goOnTop) {
    // Both flags are false, so this is the game's own list and not a view of the counters.
    std::vector<Statistic> list = GetStatistics(gameId, difficulty, false, false, false);
    // The number of given lines already at the top, and so the index for the next one. Putting a,
    // b on top of x, b, y: a goes to 0, the old b is removed, the new b goes to 1, giving a, b, x,
    // y.
    int onTop = 0;
    for (const Statistic& statistic : statistics) {
        if (const auto old = std::ranges::find(list, statistic.key, &Statistic::key); old != list.end()) {
            // The first copy sits within the top lines, and erasing it moves them up by one.
            // Without this step, x given twice for an empty list would insert at index 1 of an
            // empty list. It has to precede erase, which invalidates old.
            if (old - list.begin() < onTop) --onTop; // a key that was given twice
            list.erase(old);
        }
        // A known key loses its old place even when it is not put on top: it moves to the end.
        list.insert(goOnTop ? list.begin() + onTop++ : list.end(), statistic);
    }
    Stored().Set(Entry(OWN_LIST_KEY, gameId, difficulty), list);
    Stored().Save();
}

float BaseStatistics::PercentSuccess() const {
    return Quotient(float(totalSuccesses) * 100, totalSuccesses + totalFails);
}
std::string BaseStatistics::PercentSuccessStr() const {
    // Halves go to the even number: 1 success and 7 fails are 12.5, written as 12%. Without
    // results the text is -1%.
    return Format("{0}%", RoundHalfToEven(PercentSuccess()));
}
std::string BaseStatistics::ToString() const {
    return Format("[succ:{0}, fail:{1}]", totalSuccesses, totalFails);
}

float WordGameStatistics::AverageGuesses() const {
    return Quotient(float(totalGuesses), totalSuccesses + totalFails);
}
// Guesses from failed games count here too: 12 guesses over 3 successes and 1 fail give 4, while
// AverageGuesses gives 3.
float WordGameStatistics::AverageGuesses2() const { return Quotient(float(totalGuesses), totalSuccesses); }
std::string WordGameStatistics::ToString() const {
    return Format("[succ:{0}, fail:{1}, totalGuesses:{2}, bestGuesses:{3}]", totalSuccesses, totalFails,
                  totalGuesses, bestGuesses);
}

std::string LevelStatsResultInf::GetSummary() const {
    using StringExtensions::PadLeft;
    // Averages over count, padded so that the lines of several levels align. A longer text is not
    // cut: 1000.000 keeps its 8 characters at width 7.
    const auto each = [&](double amount, int width) {
        return PadLeft(FormatWithPrec(Quotient(amount, count), 3), width);
    };
    return Format("count:{0}, totalTime:{1}, numSucc:{2}, avgTime:{3}, succ:{4}%, avgNumHints:{5}, "
                  "avgNumUnlocks:{6}, avgExtraLifes:{7}",
                  PadLeft(PlainText(count), 6), PadLeft(FormatGrouped(totalTime, 3), 14),
                  PadLeft(PlainText(numSucceeded), 6), each(totalTime, 7),
                  each(double(numSucceeded) * 100, 7), each(numHintsUsed, 6), each(numUnlocks, 6),
                  each(extraLifesUsed, 6));
}

} // namespace Ostrevan::HalvexShared
