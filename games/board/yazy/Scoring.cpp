/*
 * Counts how often each value occurs among the dice, and derives the points of a category from
 * these counts or from the sum. The previews on the sheet and the computer's final choice of a row
 * both rest on this one function. A die outside 1 to 6 makes it throw.
 */
#include "games/board/yazy/Scoring.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>
#include <string>

namespace Ostrevan::NPlayers::Yazy {

int GetScoreValueForDices(Score score, const Dices& dices) {
    std::array<int, 6> counts{}; // of ones, twos and so on
    for (const int value : dices) ++counts.at(std::size_t(value - 1));
    const int most = std::ranges::max(counts), sum = std::accumulate(dices.begin(), dices.end(), 0);

    switch (score) {
    case Score::ONES:
    case Score::TWOS:
    case Score::THREES:
    case Score::FOURS:
    case Score::FIVES:
    case Score::SIXES:
        return (int(score) + 1) * counts[std::size_t(score)];
    case Score::EQUAL3:
        return most >= 3 ? sum : 0;
    case Score::EQUAL4:
        return most >= 4 ? sum : 0;
    case Score::FULLHOUSE:
        // 3 3 3 5 5 brings 25, but five alike have a largest count of 5 and bring nothing here.
        return most == 3 && std::ranges::count(counts, 2) == 1 ? 25 : 0;
    case Score::STRAIGHT: // all differ, and the value that is missing is at an end
        return most == 1 && (counts.front() == 0 || counts.back() == 0) ? 40 : 0;
    case Score::YAZY:
        return most == 5 ? 50 : 0;
    }
    throw std::invalid_argument("Unsupported score: " + std::to_string(int(score)));
}

std::map<Score, int> GetScores(const Dices& dices) {
    std::map<Score, int> scores;
    // Relies on YAZY being the last enumerator.
    for (int i = 0; i <= int(Score::YAZY); ++i) scores[Score(i)] = GetScoreValueForDices(Score(i), dices);
    return scores;
}

std::pair<Score, int> GetBiggestScore(const std::vector<Score>& availableScores, const Dices& dices) {
    // Zero points and >= let a worthless category win too: with only ONES and TWOS left, 3 3 4 5 6
    // gives TWOS with 0.
    std::pair best(availableScores.at(0), 0);
    for (const Score score : availableScores)
        if (const int points = GetScoreValueForDices(score, dices); points >= best.second)
            best = {score, points};
    return best;
}

} // namespace Ostrevan::NPlayers::Yazy
