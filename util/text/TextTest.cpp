/*
 * Pins the exact text that values, strings, numbers and stored records turn into, and checks that
 * stored JSON reads back unchanged. Several tests are tables that pair a call with its expected
 * text and go through ExpectTexts; others ask for an error or a log line. Each test opens with its
 * own TestWorld, whose log can be read through Lines. Those that need a decimal comma switch the
 * language to German themselves.
 */
#include "runtime/math/Bounds.h"
#include "shared/TestWorld.h"
#include "shared/utils/CultureInfoUtil.h"
#include "util/TestErrors.h"
#include "util/collections/Deque.h"
#include "util/persistence/Model.h"
#include "util/text/DifficultyExtensions.h"
#include "util/text/Numbers.h"
#include "util/text/TextForms.h"

#include <gtest/gtest.h>
#include <set>
#include <sstream>

namespace Ostrevan::HalvexShared {

namespace {
using Shared::TestWorld;
using Ints = std::vector<int>;

// The left texts are made while the list is built, so each call in a table has run before the
// first comparison. A braced list is evaluated from left to right, and the two ReadChar rows that
// share one stream rely on that order.
void ExpectTexts(std::initializer_list<std::pair<std::string, const char*>> table) {
    for (const auto& [made, expected] : table) EXPECT_EQ(made, expected);
}

// Some forms differ only in spacing: Utils::AsString puts a space after the comma between
// elements, while ToJson, which writes the elements themselves and the whole set in
// HashSetExtensions, puts none. Bounds take a centre and a full size, so 2 around 1 runs from 0 to
// 2.
TEST(TextForms, WriteValuesAndLists) {
    TestWorld world;
    ExpectTexts({
        {Utils::AsString(Bounds::Around({1, 2, 3}, {2, 2, 2})), "[min:[0,1,2], max:[2,3,4]]"},
        {Utils::AsString(Vec2Int{3, -1}), "[3,-1]"},
        {Utils::AsString("a\"c"), R"("a\"c")"},
        {Utils::AsString(Color(1, 0, 1, 0.5f)), R"("FF00FF")"},
        {Utils::AsString(std::vector<Vec2>{{1, 2.5f}, {}}), R"([{"x":1,"y":2.5}, {"x":0,"y":0}])"},
        {Utils::AsString(std::map<std::string, int>{{"a", 1}, {"b", 2}}), R"({"a":1, "b":2})"},
        {ListExtensions::AsString(std::optional<Ints>()), "null"},
        {ListExtensions::AsString2(Ints{1, 2, 3}, "|"), "[1|2|3]"},
        {ListExtensions::Join(std::vector<std::string>{"", "b"}, "|"), "|b"},
        {KeyValuePairExtensions::AsString(std::pair(1, 2)), "[1, 2]"},
        {HashSetExtensions::AsString(std::set{1, 2}), "[1,2]"},
    });
}

// Lengths count characters, not bytes: Truncate to 3 keeps all of "äbc", which is 4 bytes long.
TEST(StringExtensions, CutAndSearchByCharacters) {
    using namespace StringExtensions;
    TestWorld world;
    std::u32string letters = U"xab";
    std::istringstream stream("é");
    // The separators have no terminating zero and are followed directly by another character. Code
    // that ran past the two would take ñ for a separator as well and cut "añb;c" to "a" instead of
    // "añ".
    const struct {
        char32_t separators[2] = {U';', U'b'}, beside = U'ñ';
    } marks;
    ExpectTexts({
        {Truncate("äbcdef", 3), "äbc..."},
        {Truncate("äbc", 3), "äbc"},
        {TruncateAtFirst("a.b.c", '.', true), "a."},
        {TruncateAfterN("a.b.c", '.', 2), "a.b"},
        {TruncateAfterN("a.b.c", '.', 3), "a.b.c"},
        {TruncateAfterN("aaa", "aa", 2), "a"},
        {TruncateAtFirstOfAnyOf("añb;c", ";ñ", true), "añ"},
        {TruncateAtFirstOfAnyOf("añb;c", marks.separators), "añ"},
        {ReplaceFirst("a_b_c", "_", "+"), "a+b_c"},
        {RemoveFirst("a€b€", U'€'), "ab€"},
        {ToUpperFirst("élan") + ToLowerSafe("ÄI") + ToUpperFirst(""), "Élanäi"},
        {Reversed("añ😀\xE2"), "\uFFFD😀ña"},
        {Utils::GetAlphaOrderedPermutation(Shuffled("béAa")), "Aabé"},
        {Utils::AsString2(AllIndexesOf("äAaAa", "aa")), "[1, 3]"},
        {Utils::AsString2(Utils::GetPermutations("abc")), "[abc, acb, bac, bca, cba, cab]"},
        {Utils::AsString2(Utils::GetPermutations("a")) + Utils::AsString2(Utils::GetPermutations("")),
         "[a][]"},
        {Utils::AsString2(Utils::GetPermutations(letters, 1, 2)), "[xab, xba]"},
        {EncodeUtf8(letters), "xab"},
        {EncodeUtf8(StringReaderExtensions::ReadChar(stream)), "é"},
        {EncodeUtf8(StringReaderExtensions::ReadChar(stream)), "\uFFFF"},
        {DifficultyExtensions::ToUpperCaseString(Difficulty::ExtraHard), "EXTRA HARD"},
        {DifficultyExtensions::ToCamelCaseString(Difficulty::Online), "?"},
    });
    // Digits are read up to the first other character, so "5-3" gives 5, while "-x7" gives 0 and
    // not 7. The last row is 2^32 + 1, which wraps around to 1.
    for (auto [text, number] :
         {std::pair("none", 0), {"x-42y", -42}, {"12ab34", 12}, {"5-3", 5}, {"-x7", 0}, {"4294967297", 1}})
        EXPECT_EQ(GetFirstInteger(text), number) << text;

    MyStringReader reader = AsReader("a,b");
    std::string piece;
    EXPECT_TRUE(reader.TryReadToSeparator(piece, ',', true) && piece == "a");
    EXPECT_TRUE(!reader.TryReadToSeparator(piece, ',', true) && piece == "b");
    EXPECT_ERROR(reader.Peek(), IndexOutOfRange);
}

// The second argument is the largest number still written whole, the third the largest that may
// stand before a postfix. With 9999 and 999, 1234567 becomes 1234, still over 999, and then 1M;
// with 999999 and 9999 it stops at 1234K. Digits are dropped without rounding.
TEST(Numbers, FollowTheCulture) {
    using namespace IntExtensions;
    using namespace NumberFormatExtensions;
    TestWorld world;
    ExpectTexts({
        {ToPostfixedString(1234567, 9999, 999, false), "1M"},
        {ToPostfixedString(1234567, 999999, 9999, false), "1234K"},
        {ToPostfixedString(12345678, 999999, 999999, true), "12,345K"},
        {ToPostfixedString(999, 999, 0, true), "999"},
        {ToPostfixedString(NextPowerOf2(sizeof(char[1000])), 999, 999, true), "1K"},
        {ToPostfixedString(2.5e27, 999, 999, true), "2KY"},
        {FormatWithMaxPrec(2, 2) + " " + FormatWithMaxPrec(2.5, 2), "2 2.50"},
        {Utils::AsString2(Ints{NextPowerOf2(1), NextPowerOf2(5), NextPowerOf2(-3)}), "[1, 8, 0]"},
        {Utils::AsString2(std::array{NextPowerOf2(4.0), NextPowerOf2(0.3), NextPowerOf2(0.5)}),
         "[4, 0.5, 1]"},
    });
    EXPECT_TRUE(ToPostfixedString(1e300, 999, 999, false).ends_with("7YYYY"));
    EXPECT_EQ(Shared::Count(world.Lines(), "ran out of postfixes"), 1);
    // Switched only after the table, whose 12,345K and 2.50 need the English signs.
    Shared::Utils::CultureInfoUtil::ApplyLanguage("de");
    EXPECT_EQ(FormatGrouped(-123456.5, 2) + " " + ToJson(2.5), "-123.456,50 2.5");
}

TEST(Json, ReadsEveryKindOfKeyBack) {
    TestWorld world;
    Shared::Utils::CultureInfoUtil::ApplyLanguage("de");
    const auto expectBack = [](const auto& map) {
        const std::string text = ToJson(map);
        EXPECT_EQ(FromJson<std::decay_t<decltype(map)>>(text), map) << text;
    };
    expectBack(std::map<float, int>{{1.5f, 1}, {2, 2}});
    expectBack(std::map<char, int>{{'1', 1}, {'a', 2}});
    expectBack(std::map<bool, int>{{false, 1}, {true, 2}});
    expectBack(
        std::map<DateTime, int>{{DateTime(), 1}, {*DateTime::FromSortable("2024-02-29 12:30:00Z"), 2}});
    // The extra parentheses keep the comma between the template arguments from splitting the
    // macro's argument.
    EXPECT_ERROR((FromJson<std::map<bool, int>>(R"({"no":1})")), InvalidData);
}

// Stored as its number and not its letter: 'h' has the code 104.
enum class Suit : char { Hearts = 'h' };
enum class Side : bool { Left, Right };
// Looks at x alone, so two keys with the same x would be one entry. It also decides the order in
// the text: -4 comes before 1.
struct ByX {
    bool operator()(const auto& a, const auto& b) const { return a.x < b.x; }
};

TEST(Json, ReadsItsStoredFormsBack) {
    TestWorld world;
    Shared::Utils::CultureInfoUtil::ApplyLanguage("de");
    const auto reread = [](const auto& value) {
        return ToJson(FromJson<std::decay_t<decltype(value)>>(ToJson(value)));
    };
    ExpectTexts({
        {reread(std::map<Suit, Side>{{Suit::Hearts, Side::Right}}), R"({"104":1})"},
        {reread(Deque<int>(Ints{1, 2})), "[1,2]"},
        {reread(std::map<Vec2Int, int, ByX>{{{1, 2}, 3}, {{-4, 5}, 6}}), R"({"[-4,5]":6,"[1,2]":3})"},
        {reread(std::map<Vec3, int, ByX>{{{1.5f, 2, 0}, 3}}), R"({"[1.5,2,0]":3})"},
    });
}

struct Progress {
    std::vector<Vec3> path;
    Color color;
    std::map<Difficulty, std::optional<float>> best;
    SerializableNullable<int> stars;
    std::array<bool, 2> seen{};
};
RECORD_FIELDS(Progress, path, color, best, stars, seen)

struct TimedProgress : Progress {
    float seconds = 0;
};
static_assert(!IsRecord<TimedProgress>); // it would be saved without its seconds

TEST(Model, KeepsRecordsAsJson) {
    TestWorld world;
    Model model("A");
    model.Set("p", Progress{{{1, 0.1f, 3}},
                            {1, 0, 1, 0.5f},
                            {{Difficulty::Easy, {}}, {Difficulty::Hard, INFINITY}},
                            3,
                            {true, false}});
    const std::string stored = services->store.GetText("Model.A.p");
    // The alpha of 0.5 is not stored. An empty optional becomes null, and infinity, for which JSON
    // has no number, becomes a string.
    EXPECT_EQ(stored,
              R"({"path":[{"x":1,"y":0.1,"z":3}],"color":"FF00FF","best":{"Easy":null,"Hard":"Infinity"},)"
              R"("stars":{"v":3,"hasValue":true},"seen":[true,false]})");
    EXPECT_EQ(ToJson(model.Get<Progress>("p")), stored);
    model.Remove("p");
    EXPECT_TRUE(!model.HasKey("p") && model.Get("p", 7) == 7);
    EXPECT_EQ(Model().GetPrefKey("n"), "Model.n");

    const std::optional<int> none = SerializableNullable<int>(std::optional<int>());
    EXPECT_FALSE(none);
    EXPECT_ERROR_TEXT(SerializableNullable<int>().Value(), "Serializable nullable object must have a value.");
}

TEST(Model, TryGetLogsWhatDoesNotRead) {
    TestWorld world;
    Model model("A");
    // Empties the log, so that each starts_with below sees only what its own round wrote.
    world.Lines();
    for (const std::string text : {"{", "\"a\"", "2147483648", "1.5", "null"}) {
        // Starts at 1 to show that a failed read sets it to 0. 2147483648 fails because it is one
        // above the range of int.
        int value = 1;
        model.SetString("n", text);
        EXPECT_TRUE(!model.TryGet("n", value) && value == 0) << text;
        EXPECT_TRUE(world.Lines().starts_with("Error:TryGet - exception thrown trying to de-serialize: '" +
                                              text + "'|"));
        EXPECT_ERROR(model.Get<int>("n"), InvalidData);
    }
    // With its two quotes the stored text has exactly this length. 4000 is still allowed, so the
    // expected count of log lines is 0 and then 1.
    for (int length : {4000, 4001}) {
        std::string text(length - 2, 'x');
        model.Set("n", text);
        EXPECT_TRUE(model.TryGet("n", text));
        EXPECT_EQ(Shared::Count(world.Lines(), "very large string of len:4001"), length - 4000);
    }
}
} // namespace

} // namespace Ostrevan::HalvexShared
