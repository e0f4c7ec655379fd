// Feeds each reader of stored data thousands of damaged inputs. It may refuse them with the library's error
// or a log line, and must neither throw anything else nor hang. Memory errors show under `make test-address`.
#include "shared/TestWorld.h"
#include "util/TestErrors.h"
#include "util/collections/ListExtensions.h"
#include "util/packing/Base64.h"
#include "util/persistence/AbSettings.h"
#include "util/persistence/TestData.h"
#include "util/statistics/Statistics.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

namespace {
// The keys written out below, such as pc2_bucket_Hard_0, belong to this difficulty.
constexpr Difficulty HARD = Difficulty::Hard;

// Makes one to three changes, as the upper bound of Int is exclusive. Of the seven draws in the
// switch two fall to the default, so a flipped bit is twice as likely as any other change.
std::string Mutated(std::string data, Random& random) {
    // A cut at 0 can empty the data, and no position can be drawn from an empty text, so the loop
    // ends there.
    for (int changes = random.Int(1, 4); changes > 0 && !data.empty(); --changes) {
        const int at = random.Int(0, int(data.size()));
        // Comes from the data itself, so it often belongs to the format's own alphabet and the
        // damage gets past the first checks of a reader.
        const char twin = data[random.Int(0, int(data.size()))];
        switch (random.Int(0, 7)) {
        case 0:
            data.resize(at);
            break;
        case 1:
            data.erase(at, 1);
            break;
        case 2:
            data.insert(at, random.Int(1, 12), twin);
            break;
        case 3:
            // May put back the same character, so a round can also feed the sound input.
            data[at] = twin;
            break;
        case 4:
            data[at] = char(random.Int(0, 256));
            break;
        default:
            // Flips exactly one of the eight bits.
            data[at] ^= char(1 << random.Int(0, 8));
        }
    }
    return data;
}

// `read` says whether it took the input. Both must happen, or the mutations miss the reader.
void Mutate(const std::string& sound, const std::function<bool(const std::string&)>& read,
            int rounds = 2000) {
    Shared::TestWorld world;
    // The fixed seed gives the same mutations on each run, so a failure can be repeated.
    Random random(7);
    // A failure here leaves only this function, and the test goes on after the call.
    ASSERT_TRUE(read(sound));
    int taken = 0;
    for (int i = 0; i < rounds; ++i) {
        // What one round stored must not help or hinder the next.
        services->store.Clear();
        // If `read` throws, nothing is added, so a refusal by exception counts like one by false.
        ErrorOf([&] { taken += read(Mutated(sound, random)); });
        world.Lines();
    }
    EXPECT_GT(taken, 0);
    EXPECT_LT(taken, rounds);
}

// Mutated works on strings, so binary data travels in one, a char for each byte.
std::string TextOf(const Bytes& bytes) { return {bytes.begin(), bytes.end()}; }

TEST(Mutations, Base64Fields) {
    // A slash is six set bits. The reader returns true whatever the values are, so a refusal here
    // can only be an exception.
    Mutate("AAeJA" + std::string(70, '/'), [](const std::string& text) {
        Base64::Base64ToUInt32(text);
        Base64Reader reader(text);
        reader.ReadSignedLong(64), reader.ReadSignedInt(32), reader.ReadSignedFloat(100, 12),
            reader.ReadSignedDouble();
        reader.ReadNullableTimerExAppPauses().Ms(), reader.ReadNullableVector3(), reader.ReadQuaternion();
        return true;
    });
}

TEST(Mutations, Checkpoints) {
    // The string and the character lie outside ASCII, so they take more bytes than characters, and
    // damage can split one.
    const auto sound = SaveGame::BinaryCheckPoint::Create([](BinaryWriter& writer) {
        writer.Write("größe"), writer.Write(U'€'), writer.Write(0.5), writer.Write(7);
    });
    Mutate(sound->ToBase64String(), [](const std::string& text) {
        const auto checkpoint = SaveGame::BinaryCheckPoint::FromBase64String(text);
        // The same data goes through both kinds of reader, and the second runs only if the first
        // succeeds. The final 7 is left unread.
        return checkpoint.Restore([](BitReader& reader) {
            return reader.ReadBits(32), reader.ReadChar(), true;
        }) && checkpoint.Restore([](BinaryReader& reader) {
            return reader.ReadString(), reader.ReadChar(), reader.ReadDouble(), true;
        });
    });
}

TEST(Mutations, LevelRanges) {
    Mutate(TextOf(BlockRanges()), [](const std::string& data) {
        resources->Add("Ranges", BytesOf(data));
        TestLoader2 loader("L", 0, HARD, true, true, 0);
        const bool loaded = loader.LoadRangesNew();
        // Runs even if loading failed. 0 and 600 are the first ranges of two blocks, and the last
        // index is -1 when there are no levels; GetRange answers indexes out of range with an
        // empty Range.
        for (int index : {0, 600, loader.NumLevels() - 1}) loader.GetRange(index, 1);
        return loaded;
    });
    const auto readWhole = [](const std::string& data) {
        resources->Add("Ranges", BytesOf(data));
        return TestLoader1("L", 0, HARD, true, true, 0, 0).LoadRanges(true, true, 1);
    };
    // 301 is the lowest count LoadRanges accepts. The damage here is to the compressed stream.
    Mutate(TextOf(Brotli::Compress(WholeRanges(301))), readWhole);
    // Here the ranges are damaged before they are compressed, so the stream itself stays valid and
    // the damage reaches the loop in LoadRanges.
    Mutate(
        TextOf(WholeRanges(301)),
        [&](const std::string& data) { return readWhole(TextOf(Brotli::Compress(BytesOf(data)))); }, 200);
}

TEST(Mutations, LevelHistories) {
    // -1 reads the single text and 0 the buckets. The two samples differ only in the count, four
    // characters against two; the levels after it are the same.
    for (int form : {-1, 0})
        Mutate(form < 0 ? "CAAAFAgBAA" : "CAFAgBAA", [&](const std::string& text) {
            Model model("L");
            // Both entries get the text, though each form reads only its own.
            for (const char* key : {"Hard", "pc2_bucket_Hard_0"}) model.SetString(key, text);
            // The sound text starts with C and so keeps the count of 1 it needs to be taken. Only
            // a text that lost its C may get a bad count as well.
            const bool keepsCount = text.starts_with('C') || TheWorld().random.Chance(0.9f);
            // INT_MIN, -1 and INT_MAX are outside what LoadBuckets accepts, while 2 passes the
            // check but names a bucket that was not stored.
            model.SetInt("pc2_numBuckets_Hard",
                         keepsCount ? 1
                                    : ListExtensions::GetRandomElement(std::array{INT_MIN, -1, 2, INT_MAX}));
            TestLoader2 loader("L", 0, HARD, true, true, form);
            // Two INT_MAX would overflow an int when LoadState adds them.
            loader.LoadState(INT_MAX, INT_MAX);
            // Noted before the reset, which erases the history. Choosing and resetting must also
            // cope with whatever the damaged load left.
            const bool hasHistory = loader.GetPrevLevel().has_value();
            loader.Choose(0, 1);
            loader.ResetProgressForDiff();
            return hasHistory;
        });
}

TEST(Mutations, AbSettings) {
    // Two stored forms under two keys; the store is cleared each round, so the settings find only
    // the one under test.
    for (auto [key, sound] : {std::pair("values2", "DADAB"), {"values", "[2,-1,2147483647]"}})
        Mutate(sound, [key = key](const std::string& text) {
            Model("ab").SetString(key, text);
            AbSettings settings("ab", "G", {14, 2, 5, 1}, {}, true, "G:a:2:r1-3");
            int wait, limit;
            bool isLimited;
            settings.GetToastVariation(0, 1, wait, isLimited, limit);
            return settings.GetAbSetting(3) == -1; // fresh values would have drawn it
        });
    Mutate("G:A:3:r1-4, G:n:0:v2+5,G:a:1:x0+1,G:A:2:e", [](const std::string& text) {
        const std::vector<int> ranges{6, 3, 2, 9};
        AbSettings settings("ab", "G", ranges, {}, true, text);
        // Holds whether or not the overrides were taken: with these ranges the value at index 2
        // may only be 0 or 1.
        for (int i = 0; i < 4; ++i)
            EXPECT_TRUE(settings.Values[i] >= 0 && settings.Values[i] < ranges[i]) << text;
        return settings.ServerOverridesSucceededOnInit;
    });
}

TEST(Mutations, Json) {
    // The wins are already the largest 32-bit int, so the win noted below meets the limit of the
    // type.
    Mutate(R"({"wins":2147483647,"losses":2147483647,"restarts":9,"bestScore":1e300,"numGamesWithScore":2})",
           [](const std::string& text) {
               // `reads` is taken before the win is noted, so it speaks of the damaged text and
               // not of what was stored after it.
               Model("statistics").SetString("stats_2p_g_Hard", text);
               const bool reads = Statistics::HaveHeadToHeadStats("g", HARD);
               Statistics::NoteHeadToHeadWin("g", HARD, true, 1);
               Statistics::GetStatistics("g", HARD, true, false, true);
               return reads;
           });
    // Mixes a key by name with one by number, and colours as six digits, three digits, an object
    // and null. What was read must also be writable again.
    Mutate(R"({"Hard":["FF00FF","f0a",{"r":0.5},null],"1":[]})", [](const std::string& text) {
        return !ToJson(FromJson<std::map<Difficulty, std::vector<std::optional<Color>>>>(text)).empty();
    });
}

TEST(Mutations, Archives) {
    const TestFolder folder;
    const std::string zip = folder.path + "a.zip", into = folder.path + "into";
    WriteZip(zip, {"a./b", "./.c"});
    Mutate(Utils::ReadAllText(zip), [&](const std::string& data) {
        // Files unpacked in an earlier round must not affect this one.
        std::filesystem::remove_all(into);
        Utils::WriteAllText(zip, data);
        return Utils::TryUnzipFile(zip, into);
    });
    // With `into` gone only the archive may remain, so no entry was unpacked beside the target.
    // One changed character is enough to try it: a./b becomes ../b.
    std::filesystem::remove_all(into);
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path), {}), 1);
}
} // namespace

} // namespace Ostrevan::HalvexShared
