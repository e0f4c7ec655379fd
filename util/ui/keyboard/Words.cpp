/*
 * Draws words by difficulty and counts levels towards free power-ups. Except for plain Medium, a
 * pick first draws one of the first five portions of the list by weight, then a word inside it,
 * which is trimmed, put in upper case and tested. The member SelectWord hands its recent words to
 * the static one, then adds the result and stores the list, so that a later object with the same
 * key goes on from there.
 */
#include "util/ui/keyboard/Words.h"

#include "runtime/base/Text.h"
#include "util/checks/PrefixedLog.h"
#include "util/collections/ListExtensions.h"

namespace Ostrevan::HalvexShared {
namespace {

// Of the first five portions of the list.
using Chances = std::array<float, 5>;

Chances ChancesOf(Difficulty diff, int extraEasiness) {
    if (diff == Difficulty::Easy) return {0.4f, 0.35f, 0.25f, 0, 0};
    if (diff == Difficulty::Medium) return {0.3f, 0.25f, 0.2f, 0.15f, 0.1f};
    Chances chances{0.1f, 0.15f, 0.22f, 0.25f, 0.28f};
    // Hard moves towards equal chances: 0.1 becomes 0.14 at easiness 2, and 0.2 at 5. The sum
    // stays 1, as 0.2 is the mean.
    if (diff == Difficulty::Hard && extraEasiness > 0)
        for (float& chance : chances) chance = std::lerp(chance, 0.2f, float(extraEasiness) / 5);
    return chances;
}

// More portions make each one shorter, and as just the first five are drawn from, the reach
// shrinks towards the easy start. Medium needs easiness 2 for this, since 4 + 1 is still 5.
int PortionCount(Difficulty diff, int extraEasiness) {
    if (diff == Difficulty::Easy) return 5 + std::max(extraEasiness, 0);
    return diff == Difficulty::Medium ? std::max(5, 4 + extraEasiness) : 5;
}

int DrawPortion(const Chances& chances) {
    const Caller caller("SelectWord");
    const auto tooMuch = [&] { return "Total > 1 - probs:" + ListExtensions::AsString2(chances); };
    int portion;
    do {
        const float drawn = TheWorld().random.Value();
        float total = 0;
        // The running total climbs to the drawn number: with Easy, 0.5 is above 0.4 but not above
        // 0.75, so portion 1 is taken.
        const auto found =
            std::ranges::find_if(chances, [&](float chance) { return (total += chance) >= drawn; });
        // Rounding can leave the sum just below a drawn number near 1; that gives -1 and a new
        // draw.
        portion = found == chances.end() ? -1 : int(found - chances.begin());
        Enforce::LessThanOrEqual(total, 1.00001f, tooMuch, caller);
    } while (!Enforce::NotEqual(portion, -1, {}, caller));
    return portion;
}

std::string DrawWord(const WordCommon::Words& solutions, Difficulty diff, int extraEasiness) {
    if (diff == Difficulty::Medium && extraEasiness == 0) return ListExtensions::GetRandomElement(solutions);
    const int count = int(solutions.size()), portions = PortionCount(diff, extraEasiness);
    // Rounded up to cover the whole list: 12 words in 5 portions give size 3. Portion 4 then
    // begins at 12, past the end, and std::min below brings it back to 11.
    const int size = (count + portions - 1) / portions,
              first = DrawPortion(ChancesOf(diff, extraEasiness)) * size;
    return solutions[std::min(TheWorld().random.Int(first, first + size), count - 1)];
}

std::string Trimmed(std::string word) {
    constexpr const char* blanks = " \t\r\n\v\f";
    // For a word of blanks alone npos + 1 wraps to 0, and the whole text goes.
    word.erase(word.find_last_not_of(blanks) + 1);
    return word.erase(0, word.find_first_not_of(blanks));
}

WordCommon::Words StoredWords(const Model& model) {
    WordCommon::Words words;
    model.TryGet(WordCommon::RECENT_WORDS_PREF, words);
    return words;
}

} // namespace

// The model must stay declared before recentWords, whose first content is read from it.
WordCommon::WordCommon(const std::string& key)
    : model("WordCommon_" + key),
      recentWords(60, StoredWords(model)) {}

std::string WordCommon::SelectWord(const Words& solutions, Difficulty diff, const WordTest& wordIsOk,
                                   int extraEasiness) {
    const std::string word = SelectWord(solutions, diff, wordIsOk, extraEasiness, recentWords.ToArray());
    recentWords.JustAdd(word);
    model.Set(RECENT_WORDS_PREF, recentWords.ToArray());
    return word;
}

std::string WordCommon::SelectWord(const Words& solutions, Difficulty diff, const WordTest& wordIsOk,
                                   int extraEasiness, const Words& recentWords) {
    const Scoped<PrefixedLogWithTimer> log("SelectWord");
    if (!Enforce::NotEmpty(solutions)) return "ERROR";
    for (int attempt = 0; attempt <= 30; ++attempt) {
        const std::string word =
            Trimmed(StringExtensions::ToUpperSafe(DrawWord(solutions, diff, extraEasiness)));
        // A refused word costs an attempt, as a recent one does. After ten attempts a recent word
        // will do, so that a short list still yields one.
        if (!wordIsOk(word))
            log.Warning("Word from file is wrong length: '" + word + "'");
        else if (attempt >= 10 || std::ranges::count(recentWords, word) == 0)
            return word;
    }
    Shared::Log::Error("Something messed-up with word dictionary - not finding 'ok' words!?");
    return "ERROR";
}

void PowerupCountHandler::OnNextLevel(const Callback<void()>& onNumRemainingChanged, int maxGiftEvery) {
    // A default-constructed handler has 0 here and starts with a gift after 4 levels.
    if (!Enforce::GreaterThan(currentGiftEvery, 0)) currentGiftEvery = 4;
    if (++numSolvedSinceLastGift < currentGiftEvery) return;
    ++numRemaining;
    numSolvedSinceLastGift = 0;
    if (currentGiftEvery < maxGiftEvery) ++currentGiftEvery;
    // Called last, so that the listener finds the new counts in place.
    onNumRemainingChanged();
}

std::string PowerupCountHandler::ToString() const {
    return Format("[nRemaining:{0}, nSolvedSinceLastGift:{1}, curGiftEvery:{2}]", numRemaining,
                  numSolvedSinceLastGift, currentGiftEvery);
}

std::string RewardedAdReasonExtensions::ToTitleString(RewardedAdReason reason) {
    switch (reason) {
    case RewardedAdReason::Hint:
        return "Hint";
    case RewardedAdReason::Undo:
        return "Undo";
    case RewardedAdReason::ExtraLife:
        return "Extra Life";
    case RewardedAdReason::UnlockBonusCell:
        return "Unlock";
    case RewardedAdReason::RemoveObjects:
        return "Sweep";
    case RewardedAdReason::Shuffle:
        return "Shuffle";
    case RewardedAdReason::Unknown:
        break;
    }
    Shared::Log::Error("RewardedAdReason.ToTitleString() - Unexpected reason: " + PlainText(reason));
    return "Hint";
}

} // namespace Ostrevan::HalvexShared
