// The score of every seat, and who is ahead.
#pragma once

#include "frames/Player.h"

#include <concepts>
#include <utility>
#include <vector>

namespace Ostrevan::Shared::NPlayers {

// An amount to add or take away. A whole one also leaves a whole score: 2.5 and 1 are 3.
struct Points {
    double amount;
    bool whole;

    Points(std::integral auto amount) : amount(double(amount)), whole(true) {}
    Points(std::floating_point auto amount) : amount(double(amount)), whole(false) {}
};

// Scores never fall below 0.
class Scores {
public:
    // In the order of a list of seats, or of their success.
    template <class T> using Table = std::vector<std::pair<Player, T>>;

    virtual ~Scores() = default;

    void Reset() { scoresByPlayer = {}; }
    void Set(Player player, double score);
    // These two give the new score.
    double Increase(Player player, Points points);
    double Decrease(Player player, Points points);

    long long Get(Player player) const { return static_cast<long long>(GetAsDouble(player)); }
    double GetAsDouble(Player player) const;

    // Ordered, the best comes first, and equals keep the order of the selection.
    Table<long long> GetPlayersScore(const std::vector<Player>& selection, bool ordered) const;
    // Places from 1. Equals share one, and the next is the next number: 5, 5, 3 are 1, 1, 2.
    Table<int> GetPlayersWithPosition(const std::vector<Player>& selection, bool ordered) const;

protected:
    // Whose entry a seat writes to; its own.
    virtual Player Normalize(Player player) const { return player; }

private:
    std::array<double, ALL_PLAYERS.size()> scoresByPlayer{};
};

} // namespace Ostrevan::Shared::NPlayers
