/*
 * Runs the save and load helpers against real files and the in-memory store, and pins down the
 * stored text, the results and the logged lines. Every test sets up its own TestWorld, through
 * which it reaches the globals such as `resources` and `services->store`. A check usually writes
 * with one object and reads with a fresh one, so that only what was stored can carry over.
 * `world.Lines()` hands over the lines logged so far and starts afresh, so a call whose result is
 * dropped just clears what came before.
 */
#include "shared/TestWorld.h"
#include "util/TestErrors.h"
#include "util/checks/DebugOptions.h"
#include "util/persistence/AbSettings.h"
#include "util/persistence/GameState.h"
#include "util/persistence/TestData.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

namespace {
using namespace Utils;
using Shared::Count;
using Shared::TestWorld;
using Ints = std::vector<int>;
using Texts = std::vector<std::string>;
constexpr Difficulty HARD = Difficulty::Hard;

TEST(Files, LoadWhatWasSaved) {
    TestWorld world;
    const TestFolder folder;
    const std::string file = folder.path + "a.bytes";
    // Copies the file's present bytes into the resource "A". It has to run again after each save,
    // as the loaders that take a name read the resource and not the file.
    const auto ship = [&] { resources->Add("A", BytesOf(ReadAllText(file))); };

    WriteAllText(file, "a, b ,c\r\nd\n");
    ship();
    // LoadCsv trims the cells, and the line break at the end yields a last row with one empty
    // cell. LoadFile below splits at the line feed alone, so its first line keeps the spaces and
    // the carriage return.
    EXPECT_EQ(LoadCsv("A"), (std::vector<Texts>{{"a", "b", "c"}, {"d"}, {""}}));
    EXPECT_EQ(LoadFile("A")[0], "a, b ,c\r");
    EXPECT_ERROR(LoadFromBrotliFile("A"), InvalidData);
    EXPECT_ERROR(LoadFile("Missing"), Io);

    const Color color(1, 0.25f, 0, 0.5f);
    SaveToJsonFile(file, color);
    EXPECT_EQ(ReadAllText(file), "{\"r\":1,\"g\":0.25,\"b\":0,\"a\":0.5}\n");
    EXPECT_EQ(LoadFromJsonFile<Color>(file, false, true), color);
    SaveToJsonFile(file, Ints(50000, 7), true);
    ship();
    EXPECT_EQ(LoadFromJsonFile<Ints>("A", true, true), Ints(50000, 7));

    // 6 is 110 in binary. Reading two bits must give the low ones, 10, which is 2; a reader that
    // began at the high end would give 0.
    GetBrotliCompressedWriter(file).Write(std::uint8_t(6));
    ship();
    EXPECT_EQ(LoadFromBrotliFileToBitReader("A").ReadBits(2), 2);

    std::optional<Texts> texts;
    std::optional<Ints> numbers;
    // 300 characters, so that the length does not fit in one byte.
    SaveToBinaryFile(file, Texts{std::string(300, 'x')});
    ship();
    LoadFromBinaryFile("A", texts);
    EXPECT_EQ(texts, Texts{std::string(300, 'x')});
    EXPECT_ERROR(LoadFromBinaryFile("A", numbers), InvalidCast);
    // A missing resource empties the optional, which still held the text from above, and does not
    // throw as LoadFile does.
    LoadFromBinaryFile("Missing", texts);
    EXPECT_FALSE(texts);
    EXPECT_ERROR(SaveToBrotliFile(folder.path + "no/folder", ""), Io);
}

TEST(Files, UnzipOverwritesNothingAndStaysInItsFolder) {
    TestWorld world;
    const TestFolder folder;
    const std::string zip = folder.path + "a.zip", into = folder.path + "into/";
    EXPECT_FALSE(TryUnzipFile(zip, into));
    // "empty/" is an entry for a bare folder. "deep/a..b" has two dots inside a name, which must
    // not be taken for a step up to the parent.
    WriteZip(zip, {"empty/", "deep/a..b"});
    EXPECT_TRUE(TryUnzipFile(zip, into));
    EXPECT_EQ(ReadAllText(into + "deep/a..b"), "deep/a..b");
    // The file from the first run is still there, so this run fails. The next one names it as the
    // file to delete first, and succeeds.
    EXPECT_FALSE(TryUnzipFile(zip, into));
    EXPECT_TRUE(TryUnzipFile(zip, into, "deep/a..b"));

    // A step up at the start, one hidden behind a folder, one with a backslash, and an absolute
    // path. "harmless" comes first in each archive, so its absence shows that all names are
    // checked before the first file is written.
    for (const std::string& name : Texts{"../out", "deep/../../out", "..\\out", folder.path + "out"}) {
        WriteZip(zip, {"harmless", name});
        world.Lines();
        EXPECT_FALSE(TryUnzipFile(zip, into));
        EXPECT_EQ(Count(world.Lines(), "Failed to unzip: "), 1);
        EXPECT_FALSE(std::filesystem::exists(folder.path + "out") ||
                     std::filesystem::exists(into + "harmless"));
    }
    WriteZip(zip, {"harmless", "other"});
    std::string otherMethod = ReadAllText(zip);
    // A zip archive states an entry's compression method twice: at byte 8 of its local header and
    // at byte 10 of its record in the central directory. `rfind` picks the last entry, "other". 12
    // is neither stored (0) nor deflated (8), so the archive is refused before "harmless" is
    // written.
    otherMethod[otherMethod.rfind("PK\3\4") + 8] = otherMethod[otherMethod.rfind("PK\1\2") + 10] = 12;
    WriteAllText(zip, otherMethod);
    EXPECT_ERROR(TryUnzipFile(zip, into), InvalidData);
    EXPECT_FALSE(std::filesystem::exists(into + "harmless"));
    // This file can be opened but not read as an archive, so the call throws. A missing archive,
    // as at the start of the test, only returns false.
    WriteAllText(zip, "no archive");
    EXPECT_ERROR(TryUnzipFile(zip, into), InvalidData);
}

TEST(StateLoader, KeepsAGameUntilItIsFinished) {
    TestWorld world;
    StateLoader loader("K");
    const auto abc = [] { return "abc"; };
    const auto isAbc = [](const std::string& text) { return text == "abc"; };
    const auto fails = [](const std::string&) -> bool { throw std::runtime_error("bad"); };
    loader.SaveState(abc, false, 5, {});
    // An empty optional must leave the stored extra info alone: 5 is still read back further down.
    loader.SaveJustExtraInfo(std::optional<int>());
    EXPECT_EQ(services->store.GetText("Model.K.state"), "abc");
    int extra = 0;
    EXPECT_TRUE(loader.CheckIfAnyPreviousSaveStateExists() && loader.LoadState(isAbc));
    EXPECT_FALSE(loader.LoadState(isAbc, isAbc));
    EXPECT_TRUE(loader.LoadState(isAbc, extra, isAbc) && extra == 5);
    world.Lines();
    // An exception from the callback does not get out of LoadState; it is logged and counts as a
    // failed load.
    EXPECT_FALSE(loader.LoadState(fails));
    EXPECT_TRUE(world.Lines().starts_with("Error:LoadState(K) #STATE - Error deserializing state|"));

    // The second argument marks the game as finished. Its state can no longer be loaded, yet the
    // extra info still arrives: LoadState returns false and sets `extra` to 6.
    loader.SaveState(abc, true, 6, abc);
    EXPECT_FALSE(loader.CheckIfAnyPreviousSaveStateExists() || loader.LoadState(isAbc, extra, {}));
    EXPECT_EQ(extra, 6);
}

TEST(GameState, KeepsOneStateForEachKey) {
    TestWorld world;
    GameState<Ints> state("G", HARD, Language::Italian, [](Difficulty d, Language) { return Ints{int(d)}; });
    state.CurState.push_back(9);
    // The same key again must not reload or reset the state, or the 9 that is not saved yet would
    // be lost.
    state.UpdateDifficultyAndLang(HARD, Language::Italian);
    state.SaveState();
    EXPECT_EQ(services->store.GetText("Model.G.hard_italian"), "[2,9]");
    // A stored "null" parses but holds no state. GameState logs that and calls the maker given to
    // its constructor, which yields the number of the difficulty, here 4.
    services->store.SetText("Model.G.extrahard_german", "null");
    state.UpdateDifficultyAndLang(Difficulty::ExtraHard, Language::German);
    EXPECT_EQ(state.CurState, Ints{4});
    EXPECT_EQ(Count(world.Lines(), "state null after deserializing?"), 1);
    state.UpdateDifficultyAndLang(HARD, Language::Italian);
    EXPECT_EQ(state.CurState, (Ints{2, 9}));

    // A chunk is looked up by name, underscore and number, so GetChunk("Levels", 3) finds
    // "Levels_3". Chunk 4 has no text and gives nothing.
    templates->AddText("Levels_3", "TestHelper: {onlyUpdateOnKeyPress: true}");
    FileStore<TestHelper> store;
    EXPECT_TRUE(store.GetChunk("Levels", 3)->onlyUpdateOnKeyPress);
    EXPECT_FALSE(store.GetChunk("Levels", 4));
    templates->Forget(); // as when a game ends
    EXPECT_TRUE(store.GetChunk("Levels", 3));
    store.SaveAll("levels.asset");
    EXPECT_EQ(Count(world.Lines(), "not intended to be run in app"), 2);
    EXPECT_ERROR(FeskarnUser::instance(), InvalidCast);
}

TEST(LevelLoaders, ReadTheirRanges) {
    TestWorld world;
    TestLoader2 blocks("L", 0, HARD, true, true, 0);
    EXPECT_FALSE(blocks.LoadRangesNew());
    EXPECT_EQ(Count(world.Lines(), "(allRangesCount:0)"), 1);
    resources->Add("Ranges", BlockRanges());
    ASSERT_TRUE(blocks.LoadRangesNew());
    // The picks lie at the seams: the first range, the last with a difficulty and the first
    // without, both sides of the border between the blocks at 600, and 603, which is one past the
    // end and reads as zeros.
    for (auto [index, pos, endDiff] : {std::tuple(0, 1000, 1.0),
                                       {2, 1002, 1.5},
                                       {3, 1003, 0},
                                       {599, 1599, 0},
                                       {600, 65535, 0.5},
                                       {602, 3, 1.5},
                                       {603, 0, 0}}) {
        EXPECT_EQ(blocks.GetRange(index, 1).pos, pos) << index;
        EXPECT_EQ(blocks.GetRange(index, 1).endDiff, endDiff) << index;
    }

    TestLoader1 whole("L", 0, HARD, true, true, 0, 0);
    resources->Add("Ranges", Brotli::Compress(WholeRanges(300)));
    // The same call refuses a table of 300 ranges and takes one of 400. The last sums confirm that
    // no delta was lost: 400 times 2 is 800, and 400 times 0.25 is 100.
    EXPECT_FALSE(whole.LoadRanges(true, true, 1));
    resources->Add("Ranges", Brotli::Compress(WholeRanges(400)));
    ASSERT_TRUE(whole.LoadRanges(true, true, 1));
    EXPECT_TRUE(whole.NumLevels() == 400 && whole.allRanges.back().pos == 800 &&
                whole.allRanges.back().endDiff == 100);
}

TEST(LevelLoaders, KeepTheHistoryInBuckets) {
    TestWorld world;
    Store& store = services->store;
    // Each call builds a new loader from the store, so nothing survives between the steps but what
    // was saved.
    const auto loaded = [](int level) {
        TestLoader2 loader("L", 0, HARD, true, true, 2);
        loader.SetNumLevels(1000);
        loader.LoadState(level, 0);
        return loader;
    };
    world.Lines();
    // Levels 0 to 399 and then 400 make 401 choices. At a hundred to a bucket that is four full
    // ones and a fifth, number 4, with a single entry.
    loaded(0).Choose(0, 400);
    loaded(0).Choose(400, 401);
    EXPECT_EQ(store.GetInt("Model.L.pc2_numBuckets_Hard"), 5);
    EXPECT_EQ(store.GetText("Model.L.pc2_bucket_Hard_4"), "BAQGA");
    // Only the last two buckets are loaded, 100 + 1 entries. Level 1200, beyond the 1000 levels
    // that were set, brings in two more, which makes 301.
    EXPECT_EQ(loaded(0).GetLastChosenListForCurDiff()->Count(), 101);
    EXPECT_EQ(loaded(1200).GetLastChosenListForCurDiff()->Count(), 301);
    // The last two choices, 399 and 400, lie in different buckets, so this reads across the
    // border.
    EXPECT_EQ(loaded(0).GetPrevPrevLevel(), 399);
    EXPECT_EQ(world.Lines(), "");

    TestLoader2 emptied = loaded(0);
    // Saving an emptied list must not wipe the stored history: a fresh loader still finds 400.
    emptied.prevChosen[HARD].Clear();
    emptied.SaveState(true);
    EXPECT_EQ(loaded(0).GetPrevLevel(), 400);
    // With a hole among the buckets it needs, the loader gives no list at all rather than one with
    // a gap. The reset must still clear the other buckets and their number.
    store.Remove("Model.L.pc2_bucket_Hard_3");
    EXPECT_FALSE(loaded(0).GetLastChosenListForCurDiff());
    loaded(0).ResetProgressForDiff();
    EXPECT_FALSE(store.Has("Model.L.pc2_bucket_Hard_4") || store.Has("Model.L.pc2_numBuckets_Hard"));

    // This loader stores under "pc_" and not "pc2_", so both kinds can use the name "L" without
    // mixing their histories.
    TestLoader1("L", 0, HARD, true, true, 0, 0).Choose(0, 201);
    EXPECT_EQ(store.GetText("Model.L.pc_bucket_Hard_1"), "BAIDA");
}

TEST(LevelLoaders, KeepAShortHistoryInOneText) {
    TestWorld world;
    const auto loaded = [](Difficulty difficulty, int size = 0) {
        return TestLoader1("L", 0, difficulty, true, true, size, -1);
    };
    loaded(HARD).Choose(5, 6);
    EXPECT_EQ(services->store.GetText("Model.L.Hard"), "BAAAFAA");
    // The sum of 1 means that exactly one of the two loaders holds a list for a difficulty without
    // any history, so the size argument makes the difference.
    EXPECT_EQ(loaded(Difficulty::Easy).prevChosen.size() + loaded(Difficulty::Easy, 4).prevChosen.size(), 1u);
    loaded(HARD).Choose(1, 200);
    EXPECT_EQ(loaded(HARD).GetPrevLevel(), 199);
    // This is choice number 201, counting the first 5 and the 5 within 1 to 199. 200 entries
    // remain, and the newest is still the one reported as previous.
    loaded(HARD).Choose(0, 1);
    EXPECT_EQ(loaded(HARD).GetPrevLevel(), 0);
    EXPECT_EQ(loaded(HARD).GetLastChosenListForCurDiff()->Count(), 200);
}

TEST(AbSettings, StoreAndExtendTheirValues) {
    TestWorld world;
    Store& store = services->store;
    // Two values are stored but there are three settings, so the third is added as -1, which means
    // not set. The list is then saved under another key, "values2".
    store.SetText("Model.ab.values", "[2,-1]");
    AbSettings settings("ab", "G", {3, 2, 5}, {}, true, "");
    EXPECT_EQ(settings.ToString(), "[2, -1, -1]");
    settings.OverrideValue(2, 0);
    settings.OverrideValue(0, 3);
    EXPECT_EQ(store.GetText("Model.ab.values2"), "DADAB");
    // An index below or above the range and a null settings object each give -1, hence the sum of
    // -3.
    EXPECT_EQ(settings.GetAbSetting(-1) + settings.GetAbSetting(3) + AbSettings::GetAbSetting(nullptr, 0),
              -3);

    // The calls come at 0, 50, 100 and 200 in total. The value is still unset after the first
    // three and is picked by the fourth.
    for (int wait : {0, 50, 50, 100}) {
        EXPECT_EQ(settings.GetAbSetting(1), -1);
        world.Sleep(wait);
        settings.EnsureAbSettingSet(1, 2);
    }
    EXPECT_NE(settings.GetAbSetting(1), -1);

    store.SetText("Model.ab.values2", "DAD");
    std::map<std::string, int> fields;
    // Settings 0 and 2 have just one possible value, so both come out as 0. Setting 1 must not
    // appear at all.
    AbSettings("ab", "G", {1, 2, 1}, {1}, true, "").AddToExtraInf(fields, true);
    EXPECT_EQ(ToJson(fields), R"({"gab_0":0,"gab_2":0})");
}

TEST(AbSettings, FollowTheServer) {
    // An override reads group:users:index:action, and commas part one from the next. The action
    // `v` sets a value, `x` excludes some and `r` gives a range. Group H is skipped here. `A` also
    // reaches a setting without a value, while `a` and `n` in the third case change nothing:
    // setting 1 has no value yet, and setting 0 already has one. A bad override makes the result
    // false but does not undo the good ones, as the 4 in the second case shows. 4294967296 is 2 to
    // the power of 32 and must not wrap round to index 0.
    const struct {
        const char* text;
        bool succeeds;
        const char *values, *logged;
    } cases[] = {
        {"G:A:0:v7, H:A:0:v1", true, "[7, -1, 1]", "was not in valuesToInclude ([7])"},
        {" G : a : 0 : r4-4 ,", false, "[4, -1, 1]", "Invalid serverOverride line: ''"},
        {"G:a:1:x0,G:n:0:v1", true, "[3, -1, 1]", "Applying"},
        {"G:A:1:x0", true, "[3, 1, 1]", "was in valuesToExclude"},
        {"G:A:2:x0+1", false, "[3, -1, 1]", "Error finding new value for index:2"},
        {"G:A:2:r0-1", false, "[3, -1, 1]", "constricting the range!"},
        {"G:A:0:r5-4", false, "[3, -1, 1]", "val2 not > val1 in line: 'G:A:0:r5-4'"},
        {"G:A:2:v2", false, "[3, -1, 1]", "Invalid value (out of range) of '2' in line"},
        {"G:A:3:v0,G:a:1:e,G:A:2:v0", true, "[3, -1, 0]", "AllUsersWithValueSet doesn't make sense"},
        {"G::0:v1", false, "[3, -1, 1]", "Invalid users spec of ''"},
        {"G:A:4294967296:v1", false, "[3, -1, 1]", "Invalid index (non-int)"},
        {"G:A:0:v", false, "[3, -1, 1]", "Invalid values (too short) of '0'"},
        {"G:A:0:e1", false, "[3, -1, 1]", "Invalid action of 'e'"},
    };
    for (const auto& [text, succeeds, values, logged] : cases) {
        SCOPED_TRACE(text);
        TestWorld world;
        services->store.SetText("Model.ab.values", "[3,-1,1]");
        AbSettings settings("ab", "G", {10, 2, 2}, {}, true, text);
        EXPECT_EQ(settings.ServerOverridesSucceededOnInit, succeeds);
        EXPECT_EQ(settings.ToString(), values);
        EXPECT_GE(Count(world.Lines(), logged), 1);
        // The same text again is not applied a second time: it logs nothing and returns true, even
        // where the first run failed.
        EXPECT_TRUE(settings.UpdateServerOverrides(text) && world.Lines().empty());
    }
}

TEST(AbSettings, VaryToasts) {
    TestWorld world;
    AbSettings settings("ab", "G", {14}, {}, false, "");
    // The second number is how often the toast was shown. Value 6 has no wait at 8 shows and a
    // wait of 1 at 9, while value 9 waits from the start.
    for (auto [value, shows, expected] : {std::tuple(5, 9, Ints{0, 0, 6}),
                                          {6, 8, {0, 0, 6}},
                                          {6, 9, {1, 0, 6}},
                                          {9, 0, {1, 0, 6}},
                                          {10, 9, {0, 1, 6}},
                                          {13, 0, {1, 1, 5}}}) {
        int wait, limit;
        bool isLimited;
        settings.OverrideValue(0, value);
        settings.GetToastVariation(0, shows, wait, isLimited, limit);
        EXPECT_EQ((Ints{wait, isLimited, limit}), expected) << value;
    }
}
} // namespace

} // namespace Ostrevan::HalvexShared
