/*
 * Keeps a number for each seat and ranks seats by it. Increase and Decrease go through Set, which
 * holds the floor of 0 and notes changes in the journal. Reading and writing both pass the virtual
 * Normalize, so a subclass can let partners share an entry.
 */
#include "frames/Scores.h"

#include "runtime/drive/Journal.h"

#include <algorithm>
#include <set>

namespace Ostrevan::Shared::NPlayers {

// RED, which is 1, has entry 0. A Player of 0 wraps round to a huge index, which at() answers by
// throwing.
static std::size_t PlaceOf(Player player) { return static_cast<std::size_t>(player) - 1; }

double Scores::GetAsDouble(Player player) const { return scoresByPlayer.at(PlaceOf(Normalize(player))); }

void Scores::Set(Player player, double score) {
    double& own = scoresByPlayer.at(PlaceOf(Normalize(player)));
    // Raised to 0 before the comparison, so taking points from a score of 0 changes nothing and
    // notes nothing.
    score = std::max(0.0, score);
    if (own == score) return;
    own = score;
    journal->Note("score", {{"player", NameOf(player)}, {"score", score}});
}

double Scores::Increase(Player player, Points points) {
    Set(player, GetAsDouble(player) + points.amount);
    // The stored score keeps its fraction: 2.75 and a whole 1 store 3.75 and return 3.
    return points.whole ? double(Get(player)) : GetAsDouble(player);
}

double Scores::Decrease(Player player, Points points) {
    // Only the amount changes sign; whole stays, so the result is rounded as in Increase.
    points.amount = -points.amount;
    return Increase(player, points);
}

Scores::Table<long long> Scores::GetPlayersScore(const std::vector<Player>& selection, bool ordered) const {
    Table<long long> scores;
    for (const Player player : selection) {
        if (std::ranges::count(selection, player) > 1)
            throw std::invalid_argument(std::string(NameOf(player)) + " is named twice");
        // Get cuts off fractions, so 2.4 and 2.9 tie in the ranking.
        scores.emplace_back(player, Get(player));
    }
    if (ordered)
        std::stable_sort(scores.begin(), scores.end(),
                         [](const auto& a, const auto& b) { return a.second > b.second; });
    return scores;
}

Scores::Table<int> Scores::GetPlayersWithPosition(const std::vector<Player>& selection, bool ordered) const {
    const Table<long long> scores = GetPlayersScore(selection, ordered);
    std::set<long long, std::greater<>> steps;
    for (const auto& [player, score] : scores) steps.insert(score);
    Table<int> positions;
    // A place is 1 plus the number of different scores above it. For 7, 4, 4, 0 the steps are 7,
    // 4, 0, and the places 1, 2, 2, 3.
    for (const auto& [player, score] : scores)
        positions.emplace_back(player, 1 + int(std::distance(steps.begin(), steps.find(score))));
    return positions;
}

} // namespace Ostrevan::Shared::NPlayers
