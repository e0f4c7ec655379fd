// The best scores of a game's level: of all time, and of each of the last 30 days.
#pragma once

#include "shared/models/ModelBase.h"

#include <vector>

namespace Ostrevan::Shared::Models {

class TemporalHighscores : public ModelBase {
public:
    // One record a game and level; games without levels take 0.
    static TemporalHighscores& FindOrInitialize(const std::string& gameId, int level = 0);

    static std::string GetStorageId(const std::string& gameId, int level); // "Chess.0"

    TemporalHighscores(const std::string& gameId, int level);

    const std::string gameId;
    const int level;

    void TrackScore(double score);

    // 0 where no day had a better one.
    double GetAllTimeAsDouble() const { return allTimeHighscore_; }
    double GetTodayAsDouble() { return GetLastDays(1); }
    double GetWeekAsDouble() { return GetLastDays(7); }
    double GetMonthAsDouble() { return GetLastDays(30); }
    double GetLastDays(int days);
    // The same without fractions.
    std::int64_t GetAllTime() const { return std::int64_t(GetAllTimeAsDouble()); }
    std::int64_t GetToday() { return std::int64_t(GetTodayAsDouble()); }
    std::int64_t GetWeek() { return std::int64_t(GetWeekAsDouble()); }
    std::int64_t GetMonth() { return std::int64_t(GetMonthAsDouble()); }

    // Brings the list of days up to today, in memory only.
    void Normalize();
    void ShiftDailyScores(int days);
    const std::vector<double>& dailyScores() const { return dailyScores_; } // today's first

    std::string storageName() const override { return "TemporalHighscores"; }
    void Save() override;
    void Load() override;

private:
    double allTimeHighscore_ = 0;
    std::vector<double> dailyScores_;
    DateTime dateOfLastDailyScore_; // local
};

} // namespace Ostrevan::Shared::Models
