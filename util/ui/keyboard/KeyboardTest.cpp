/*
 * Checks the letter keyboard and the word helpers. The fixture copies the keyboard's template onto
 * a canvas, and its tests gather layouts, taps and hints into strings or sets that are compared at
 * once. The word tests need no fixture: they draw often enough to show how far into a list the
 * picker reaches, then count gifts level by level.
 */
#include "util/ui/keyboard/Keyboard.h"

#include "runtime/content/Templates.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/TestWorld.h"
#include "util/ui/keyboard/Words.h"

#include <gtest/gtest.h>
#include <set>

namespace Ostrevan::HalvexShared {
namespace {

struct Keyboards : testing::Test {
    std::string Rows() const {
        std::string text;
        for (const Object& row : keyboard.object.Children()) {
            for (const KeyBase* key : row.AllInChildren<KeyBase>()) text += key->Text;
            text += '/';
        }
        return text;
    }
    void Tap(char letter) {
        world.RunFor(0.1f);
        input->Press(1, ScreenPoint(keyboard.GetKey(letter)->object));
        world.RunFor(0.1f);
        input->Release(1);
        world.RunFor(0.4f);
    }

    Shared::TestWorld world;
    Object& screen = Object::Create("Screen").Add<Canvas>().object;
    Keyboard& keyboard = *templates->Require("LetterKeyboard").Copy(&screen).Get<Keyboard>();
};

TEST_F(Keyboards, FollowTheLanguage) {
    keyboard.Init(Language::French, true);
    EXPECT_EQ(Rows(), "AZERTYUIOP/QSDFGHJKLM/WXCVBN/");
    keyboard.Reset(Language::French, false);
    EXPECT_EQ(Rows(), "QWERTYUIOP/ASDFGHJKL/ZXCVBNM/");
    keyboard.hasBackspace = false;
    keyboard.Reset(Language::German, true);
    EXPECT_EQ(Rows(), "QWERTZUIOP/ASDFGHJKL/YXCVBNM/");
    EXPECT_EQ(keyboard.Keys().size(), 26u);
}

TEST_F(Keyboards, TellOfTapsAlsoOnDisabledKeys) {
    std::string heard;
    const auto tapped = [&](KeyBase& key) {
        heard += "tap" + key.Text + " ";
        // The first tap disables its own key, so the second tap, on the same key, lands in the
        // disabled callback.
        key.SetRBInteractable(false);
    };
    keyboard.Init(
        Language::English, true, tapped, [&](KeyBase&) { heard += "press "; },
        [&](KeyBase&) { heard += "disabled "; });
    Tap('e');
    Tap('E');
    // With the whole keyboard off, a tap reaches none of the three callbacks.
    keyboard.SetInteractable(false);
    Tap('e');
    EXPECT_EQ(heard, "press tapE disabled ");
}

TEST_F(Keyboards, HintOnlyAtAbsentLettersAndRunOutOfThem) {
    keyboard.Init(Language::English, true);
    std::multiset<std::string> hinted;
    const auto note = [&](KeyBase& key) { hinted.insert(key.Text); };
    // Only Y and Z are absent from the word, so the five hints asked for come down to two.
    EXPECT_FLOAT_EQ(keyboard.GiveHints("abcdefghijklmnopqrstuvwX", 5, note, screen), 1.3f);
    world.RunFor(2);
    keyboard.GiveHints("cat", 3, note, screen);
    // The reset comes before any time has passed, so no hint for "cat" reaches the callback.
    keyboard.Reset(Language::German, true);
    world.RunFor(2);
    EXPECT_EQ(hinted, (std::multiset<std::string>{"Y", "Z"}));
    EXPECT_EQ(Shared::Count(world.Lines(), "newLang:German, oldLang:English"), 3);
}

TEST(Words, ComeFromTheirPortionAndAreRemembered) {
    Shared::TestWorld world;
    WordCommon::Words words;
    // Blanks and a small w, so that the check for a final capital W passes only after trimming and
    // upper-casing.
    for (int i = 0; i < 100; ++i) words.push_back(" " + std::to_string(i) + "w\r");
    const auto any = [](const std::string& word) { return word.ends_with('W'); };
    // Five portions of 100 words hold 20 each and Easy stops at the third, so 59 is the last
    // index. Easiness 5 makes ten portions of 10, and the last is 29.
    for (const auto& [easiness, last] : {std::pair(0, 59), {5, 29}}) {
        int highest = 0;
        for (int i = 0; i < 1000; ++i)
            highest = std::max(highest,
                               std::stoi(WordCommon::SelectWord(words, Difficulty::Easy, any, easiness, {})));
        EXPECT_EQ(highest, last);
    }
    // The only word is a recent one, which is accepted from the eleventh attempt on.
    EXPECT_EQ(WordCommon::SelectWord({"aw"}, Difficulty::Hard, any, 0, {"AW"}), "AW");
    WordCommon picker("Game");
    for (int i = 0; i < 61; ++i) picker.SelectWord(words, Difficulty::Medium, any, 0);
    EXPECT_EQ(WordCommon("Game").RecentWordsCount(), 60);
    EXPECT_EQ(world.Lines(), "");
    EXPECT_EQ(picker.SelectWord({"no"}, Difficulty::Hard, any, 2), "ERROR");
    EXPECT_EQ(Shared::Count(world.Lines(), "wrong length: 'NO'"), 31);
}

TEST(Words, GiftsComeEverLater) {
    PowerupCountHandler powerups(0, 3);
    std::vector<int> gifts;
    // The gap grows from 3 to the maximum of 5: 3, 3 + 4 = 7, 7 + 5 = 12, then 17 and 22.
    for (int level = 1; level <= 22; ++level) powerups.OnNextLevel([&] { gifts.push_back(level); }, 5);
    EXPECT_EQ(gifts, (std::vector{3, 7, 12, 17, 22}));
}

} // namespace
} // namespace Ostrevan::HalvexShared
