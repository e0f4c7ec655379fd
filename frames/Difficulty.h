// How hard the computer plays, and values that follow from it.
#pragma once

#include "frames/Player.h"
#include "runtime/object/FieldKind.h"

namespace Ostrevan::Shared::NPlayers {

enum class Difficulty { Easy, Medium, Hard, Online, ExtraHard };
ENUM_NAMES(Difficulty, Easy, Medium, Hard, Online, ExtraHard)

// Of values for Easy, Medium and Hard the one that belongs to a difficulty. Any other has the last one, which
// may be a fourth.
//
//   return OfDifficulty(difficultySetting, easyCurve, mediumCurve, hardCurve).At(time);
template <class Easy, class Medium, class... Others>
decltype(auto) OfDifficulty(Difficulty difficulty, Easy&& easy, Medium&& medium, Others&&... others) {
    return NthOf(std::size_t(difficulty), std::forward<Easy>(easy), std::forward<Medium>(medium),
                 std::forward<Others>(others)...);
}
// The same for a Vec3 or a Vec3Int, which holds all three.
auto OfDifficulty(Difficulty difficulty, const auto& triple) {
    return OfDifficulty(difficulty, triple.x, triple.y, triple.z);
}
// The same for a list with a row for each.
template <class Row> const Row& OfDifficulty(Difficulty difficulty, const std::vector<Row>& rows) {
    return rows.at(std::min(std::size_t(difficulty), rows.size() - 1));
}

// How a change of the score moves the difficulty: not at all, with the lead of the human player, or at
// random.
enum class DifficultyCalculationType { None, Variable, Random };
ENUM_NAMES(DifficultyCalculationType, None, Variable, Random)

// A tuning value for each difficulty: `aimError: {easy: 20, medium: 12, hard: 4}`.
struct DifficultyValue {
    float easy = 0, medium = 0, hard = 0, online = 0;

    float GetValue(Difficulty difficulty) const {
        return OfDifficulty(difficulty, easy, medium, hard, online, easy);
    }
};
RECORD_FIELDS(DifficultyValue, easy, medium, hard, online)

// How hard the computer plays for the lead of the person against it: from one end of the interval, when that
// person is `extreme` points behind, to the other.
inline float DifficultyForLead(long long lead, int extreme, Vec2 interval) {
    const float reach = float(std::max(extreme, 1));
    const float part = std::clamp(float(lead), -reach, reach) / reach;
    return interval.x + (interval.y - interval.x) * Clamp01((part + 1) / 2);
}

} // namespace Ostrevan::Shared::NPlayers
