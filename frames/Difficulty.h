// How hard the computer plays, and values that follow from it.
#pragma once

#include "runtime/object/FieldKind.h"

namespace Ostrevan::Shared::NPlayers {

enum class Difficulty { Easy, Medium, Hard, Online, ExtraHard };
ENUM_NAMES(Difficulty, Easy, Medium, Hard, Online, ExtraHard)

// How a change of the score moves the difficulty: not at all, with the lead of the human player, or by
// chance.
enum class DifficultyCalculationType { None, Variable, Random };
ENUM_NAMES(DifficultyCalculationType, None, Variable, Random)

// A tuning value for each difficulty: `aimError: {easy: 20, medium: 12, hard: 4}`.
struct DifficultyValue {
    float easy = 0, medium = 0, hard = 0, online = 0;

    float GetValue(Difficulty difficulty) const {
        switch (difficulty) {
        case Difficulty::Medium:
            return medium;
        case Difficulty::Hard:
            return hard;
        case Difficulty::Online:
            return online;
        default:
            return easy;
        }
    }
};
RECORD_FIELDS(DifficultyValue, easy, medium, hard, online)

} // namespace Ostrevan::Shared::NPlayers
