/*
 * Turns a difficulty into text for display, in mixed or upper case, with a question mark where
 * there is no name to show.
 */
#pragma once

#include "frames/Difficulty.h"
#include "util/text/StringExtensions.h"

namespace Ostrevan::HalvexShared {

using Shared::NPlayers::Difficulty;

namespace DifficultyExtensions {
inline std::string ToCamelCaseString(Difficulty difficulty) {
    // Written out because it needs a space between its words.
    if (difficulty == Difficulty::ExtraHard) return "Extra Hard";
    return difficulty == Difficulty::Online || NameOf(difficulty).empty() ? "?"
                                                                          : std::string(NameOf(difficulty));
}
inline std::string ToUpperCaseString(Difficulty difficulty) {
    return StringExtensions::ToUpperSafe(ToCamelCaseString(difficulty));
}
} // namespace DifficultyExtensions

} // namespace Ostrevan::HalvexShared
