// A player's results for each game and difficulty, and the lines that a statistics screen lists.
#pragma once

#include "frames/Difficulty.h"
#include "util/checks/DebugOptions.h"
#include "util/text/Language.h"
#include "util/text/Numbers.h"

namespace Ostrevan::HalvexShared {

using Shared::NPlayers::Difficulty;

struct Statistic {
    std::string key, value;

    Statistic() = default;
    Statistic(std::string key, std::string value) : key(std::move(key)), value(std::move(value)) {}
    Statistic(std::string key, std::integral auto value) : Statistic(std::move(key), std::to_string(value)) {}
    Statistic(std::string key, float value)
        : Statistic(std::move(key), NumberFormatExtensions::FormatWithPrec(value, 2)) {}

    std::string ToString() const { return key + ':' + value; }
};
RECORD_FIELDS(Statistic, key, value)

// Records are handed out as copies. Only UpdateStatistics flushes the store.
struct Statistics {
    using Id = const std::string&;

    struct HeadToHeadStats {
        int wins = 0, draws = 0, losses = 0, restarts = 0, currentStreak = 0, longestStreak = 0;
        double totalScore = 0, bestScore = 0;
        int numGamesWithScore = 0;

        void AddScore(double score);
    };
    struct PlacementStats {
        int times1st = 0, times2nd = 0, times3rd = 0, times4th = 0, timesRestarted = 0;
        int currentWinStreak = 0, longestWinStreak = 0, currentTop2Streak = 0, longestTop2Streak = 0;
    };

    static bool HaveHeadToHeadStats(Id gameId, Difficulty difficulty);
    static HeadToHeadStats GetHeadToHeadStats(Id gameId, Difficulty difficulty);
    static void NoteHeadToHeadWin(Id gameId, Difficulty difficulty, bool includeScore, double score);
    static void NoteHeadToHeadLoss(Id gameId, Difficulty difficulty, bool includeScore, double score);
    static void NoteHeadToHeadDraw(Id gameId, Difficulty difficulty, bool includeScore, double score);
    static void NoteHeadToHeadRestart(Id gameId, Difficulty difficulty, bool includeScore, double score);

    static bool HavePlacementStats(Id gameId, Difficulty difficulty);
    static PlacementStats GetPlacementStats(Id gameId, Difficulty difficulty);
    // 1 to 4 is a place, 5 a restart.
    static void NotePlacementResult(Id gameId, Difficulty difficulty, int position);

    // Levels with and without a language are kept apart. -1 where there is none.
    static void NoteLevel(Id gameId, Difficulty difficulty, int level, std::optional<Language> language = {});
    static int GetLevel(Id gameId, Difficulty difficulty);
    // In the language that was noted last.
    static int GetLevelForGameWithLanguage(Id gameId, Difficulty difficulty);
    static void ClearLevel(Id gameId, Difficulty difficulty);

    // Of the placements, else of the head-to-head record, else the game's own list.
    static std::vector<Statistic> GetStatistics(Id gameId, Difficulty difficulty, bool isHeadToHead,
                                                bool isPlacement, bool includeScoreIn2pStats);
    // Merges into the game's own list by key, at its top or at its end.
    static void UpdateStatistics(Id gameId, Difficulty difficulty, const std::vector<Statistic>& statistics,
                                 bool goOnTop);
    static void UpdateStatistics(Id gameId, Difficulty difficulty, const Statistic& statistic, bool goOnTop) {
        UpdateStatistics(gameId, difficulty, std::vector{statistic}, goOnTop);
    }
};
RECORD_FIELDS(Statistics::HeadToHeadStats, wins, draws, losses, restarts, currentStreak, longestStreak,
              totalScore, bestScore, numGamesWithScore)
RECORD_FIELDS(Statistics::PlacementStats, times1st, times2nd, times3rd, times4th, timesRestarted,
              currentWinStreak, longestWinStreak, currentTop2Streak, longestTop2Streak)

// Counters in memory, for logs. A quotient of nothing is -1.
struct BaseStatistics {
    int totalSuccesses = 0, totalFails = 0;

    void AddResult(bool succeeded) { ++(succeeded ? totalSuccesses : totalFails); }
    float PercentSuccess() const;
    std::string PercentSuccessStr() const;
    std::string ToString() const;
    DebugOptions::Category AddDebugOptionsCategory(DebugOptions& debugOptions) const {
        return debugOptions.CreateCategory("Stats");
    }
};

struct WordGameStatistics : BaseStatistics {
    int totalGuesses = 0, bestGuesses = -1;

    // For each game, and for each success.
    float AverageGuesses() const;
    float AverageGuesses2() const;
    std::string ToString() const;
    DebugOptions::Category AddDebugOptionsCategory(DebugOptions& debugOptions,
                                                   bool /*useAverageGuesses2*/ = false) const {
        return BaseStatistics::AddDebugOptionsCategory(debugOptions);
    }
};

struct LevelStatsResultInf {
    std::int64_t count = 0, numSucceeded = 0;
    double numHintsUsed = 0, numUnlocks = 0, extraLifesUsed = 0, totalTime = 0;

    std::string GetSummary() const;
};

} // namespace Ostrevan::HalvexShared
