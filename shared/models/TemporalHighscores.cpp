/*
 * Keeps the all-time best of a game's level and the best of each of the last 30 days. The daily
 * list begins with today, so it is shifted by the days gone by before a score is tracked or a best
 * is looked up. FindOrInitialize shares one record per game and level within a world.
 */
#include "shared/models/TemporalHighscores.h"

#include "runtime/base/Culture.h"
#include "runtime/object/World.h"
#include "shared/log/Log.h"
#include "shared/utils/Now.h"
#include "shared/utils/Split.h"

#include <cmath>

namespace Ostrevan::Shared::Models {

static constexpr int DAYS = 30;
static PerWorld<std::map<std::string, std::unique_ptr<TemporalHighscores>>> records;

std::string TemporalHighscores::GetStorageId(const std::string& gameId, int level) {
    return gameId + "." + std::to_string(level);
}

TemporalHighscores& TemporalHighscores::FindOrInitialize(const std::string& gameId, int level) {
    auto& record = (*records)[GetStorageId(gameId, level)];
    if (!record) record = std::make_unique<TemporalHighscores>(gameId, level);
    return *record;
}

TemporalHighscores::TemporalHighscores(const std::string& gameId, int level)
    : ModelBase(GetStorageId(gameId, level)),
      gameId(gameId),
      level(level) {
    TemporalHighscores::Load();
}

void TemporalHighscores::TrackScore(double score) {
    if (!std::isfinite(score)) return; // no other could ever beat it
    // Has to come first, or index 0 could still be an earlier day's best.
    Normalize();
    bool changed = false;
    if (score > allTimeHighscore_) {
        allTimeHighscore_ = score;
        changed = true;
    }
    if (dailyScores_.empty() || score > dailyScores_[0]) {
        // Makes room for today in an empty list and leaves any other at its length.
        dailyScores_.resize(std::max<std::size_t>(dailyScores_.size(), 1));
        dailyScores_[0] = score;
        changed = true;
    }
    if (changed) Save();
}

double TemporalHighscores::GetLastDays(int days) {
    Normalize();
    // Days without a score hold 0 too, so the result is never below 0.
    double best = 0;
    for (int i = 0; i < days && i < int(dailyScores_.size()); ++i) best = std::max(best, dailyScores_[i]);
    return best;
}

void TemporalHighscores::Normalize() {
    const DateTime today = Utils::LocalNow().Date();
    int days = today.DaysSince(dateOfLastDailyScore_);
    // After exactly 30 days the list becomes 30 zeros; from 31 on it is emptied.
    if (days > DAYS) {
        dailyScores_.clear();
        days = 0;
    }
    ShiftDailyScores(days);
    dateOfLastDailyScore_ = today;
}

void TemporalHighscores::ShiftDailyScores(int days) {
    if (days > 0) dailyScores_.insert(dailyScores_.begin(), std::min(days, DAYS), 0);
    // Also cuts a longer list that came from the store, even when no day has passed.
    if (dailyScores_.size() > DAYS) dailyScores_.resize(DAYS);
}

void TemporalHighscores::Save() {
    SetPrefDouble("allTimeHighscore", allTimeHighscore_);
    // Free of culture: a decimal comma could not be told from those between the days.
    std::string days;
    for (const double score : dailyScores_)
        days += (days.empty() ? "" : ",") + Culture::Invariant().Write(score);
    SetPrefString("dailyScores", days);
    // The list means nothing without this date, as a score's day is known only by its distance
    // from it.
    SetPrefDateTime("dateOfLastDailyScore", dateOfLastDailyScore_);
    ModelBase::Save();
}

void TemporalHighscores::Load() {
    allTimeHighscore_ = GetPrefDoubleWithIntFallback("allTimeHighscore");
    dateOfLastDailyScore_ = GetPrefDateTime("dateOfLastDailyScore");
    dailyScores_.clear();
    const bool read = LogFailure([&] {
        for (const std::string& day : Utils::SplitAtCommas(GetPrefString("dailyScores"))) {
            const auto score = Culture::ReadDouble(day);
            if (!score || !std::isfinite(*score))
                throw std::invalid_argument("No score of a day: '" + day + "'");
            dailyScores_.push_back(*score);
        }
    });
    // Drops what was read before the failure: "3,x" would otherwise leave the 3 as a list of one
    // day.
    if (!read) dailyScores_.clear();
}

} // namespace Ostrevan::Shared::Models
