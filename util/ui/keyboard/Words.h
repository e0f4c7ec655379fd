// Small helpers of word and puzzle games.
#pragma once

#include "runtime/base/Callback.h"
#include "runtime/object/FieldKind.h"
#include "util/collections/RollingWindow.h"
#include "util/persistence/Model.h"
#include "util/text/DifficultyExtensions.h"

namespace Ostrevan::HalvexShared {

// Picks words from a list that is ordered from easiest to hardest, and avoids the last 60, across restarts.
class WordCommon {
public:
    using Words = std::vector<std::string>;
    using WordTest = Callback<bool(const std::string&)>; // of the word in upper case
    static constexpr const char* RECENT_WORDS_PREF = "recentWords";

    explicit WordCommon(const std::string& key);

    int RecentWordsCount() const { return recentWords.Count(); }
    // In upper case; "ERROR" when it finds none that is OK.
    std::string SelectWord(const Words& solutions, Difficulty diff, const WordTest& wordIsOk,
                           int extraEasiness);
    static std::string SelectWord(const Words& solutions, Difficulty diff, const WordTest& wordIsOk,
                                  int extraEasiness, const Words& recentWords);

private:
    Model model;
    RollingWindow<std::string> recentWords;
};

// Free power-ups for solved levels, each a level later than the last.
struct PowerupCountHandler {
    PowerupCountHandler() = default;
    PowerupCountHandler(int initialNumRemaining, int initialGiftEvery)
        : numRemaining(initialNumRemaining),
          currentGiftEvery(initialGiftEvery) {}

    int numRemaining = 0, numSolvedSinceLastGift = 0, currentGiftEvery = 0;

    void OnNextLevel(const Callback<void()>& onNumRemainingChanged, int maxGiftEvery);
    void AddToDebugOptions(std::string_view /*type*/, const auto& /*cat*/,
                           const Callback<void()>& /*onNumRemainingChanged*/) {}
    std::string ToString() const;
};
RECORD_FIELDS(PowerupCountHandler, numRemaining, numSolvedSinceLastGift, currentGiftEvery)

enum class RewardedAdReason { Hint, Undo, ExtraLife, Unknown, UnlockBonusCell, RemoveObjects, Shuffle };
ENUM_NAMES(RewardedAdReason, Hint, Undo, ExtraLife, Unknown, UnlockBonusCell, RemoveObjects, Shuffle)

namespace RewardedAdReasonExtensions {
std::string ToTitleString(RewardedAdReason reason);
}

} // namespace Ostrevan::HalvexShared
