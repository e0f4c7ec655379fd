// The computer throws all three rolls of a turn in advance, ranks what could be made of them, and takes a
// better or a worse result by its difficulty. The turn that people see only acts this out.
#pragma once

#include "games/board/yazy/Scoring.h"

namespace Ostrevan::NPlayers::Yazy {

using RollGrid = std::array<Dices, ROLLS>;

struct BotPlan {
    Dices hand;
    std::array<int, DICES> keepAfterRoll; // for each slot: 1, 2 or 3
};

// `rank` goes from 0, the worst of the 243 ways to combine the rolls, to 1, the best.
BotPlan PlanTurn(const RollGrid& grid, const std::vector<Score>& availableScores, float rank);

} // namespace Ostrevan::NPlayers::Yazy
