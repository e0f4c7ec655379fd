// What five dice are worth.
#pragma once

#include "runtime/base/EnumNames.h"

#include <array>
#include <map>
#include <vector>

namespace Ostrevan::NPlayers::Yazy {

// The categories, a row of the sheet each. The computer prefers the later ones.
enum class Score { ONES, TWOS, THREES, FOURS, FIVES, SIXES, EQUAL3, EQUAL4, FULLHOUSE, STRAIGHT, YAZY };
ENUM_NAMES(Score, ONES, TWOS, THREES, FOURS, FIVES, SIXES, EQUAL3, EQUAL4, FULLHOUSE, STRAIGHT, YAZY)

inline constexpr int ROLLS = 3; // in a turn
inline constexpr std::size_t DICES = 5;
// Values from 1 to 6, in the order of the slots.
using Dices = std::array<int, DICES>;

int GetScoreValueForDices(Score score, const Dices& dices);
std::map<Score, int> GetScores(const Dices& dices);
// The best of at least one category, with its points; of equals the last.
std::pair<Score, int> GetBiggestScore(const std::vector<Score>& availableScores, const Dices& dices);

} // namespace Ostrevan::NPlayers::Yazy
