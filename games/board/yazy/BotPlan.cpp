#include "games/board/yazy/BotPlan.h"

#include <algorithm>
#include <cmath>

namespace Ostrevan::NPlayers::Yazy {

static constexpr std::size_t CANDIDATES = 243; // each of five slots from any of three rolls

// The digits of the number, in base three, say from which roll each slot takes its value.
static Dices Combine(const RollGrid& grid, std::size_t number) {
    Dices hand;
    for (std::size_t slot = DICES; slot-- > 0; number /= ROLLS) hand[slot] = grid[number % ROLLS][slot];
    return hand;
}

BotPlan PlanTurn(const RollGrid& grid, const std::vector<Score>& availableScores, float rank) {
    // By category first and by points only then; the number keeps equals in their order.
    std::array<std::pair<std::pair<Score, int>, std::size_t>, CANDIDATES> ranking;
    for (std::size_t number = 0; number < CANDIDATES; ++number)
        ranking[number] = {GetBiggestScore(availableScores, Combine(grid, number)), number};
    std::ranges::sort(ranking);

    const float place = std::isfinite(rank) ? std::ceil(rank * CANDIDATES) : 0;
    BotPlan plan;
    plan.hand = Combine(grid, ranking[std::size_t(std::clamp(place, 0.0f, CANDIDATES - 1.0f))].second);
    for (std::size_t slot = 0; slot < DICES; ++slot)
        plan.keepAfterRoll[slot] = grid[0][slot] == plan.hand[slot]   ? 1
                                   : grid[1][slot] == plan.hand[slot] ? 2
                                                                      : 3;
    return plan;
}

} // namespace Ostrevan::NPlayers::Yazy
