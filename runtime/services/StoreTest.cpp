/*
 * Puts the preference store through real files in a fresh folder for each test: values read back
 * exactly, damaged or lost files, failed saves, several copies at once, and kills in mid-save.
 * Most tests write with one `Store` and read with another on the same path, since only the
 * constructor and `Flush` look at the disk. What the store logs is gathered in `problems`, so a
 * test can tell a quiet recovery from a reported one.
 */
#include "runtime/services/Store.h"
#include "runtime/base/PlatformLog.h"

#include <cmath>
#include <csignal>
#include <fstream>
#include <functional>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

class StoreTest : public testing::Test {
protected:
    void SetUp() override {
        // `mkdtemp` writes the name it chose over the X's, so it needs a string it can change.
        std::string name = (std::filesystem::temp_directory_path() / "store-XXXXXX").string();
        ASSERT_TRUE(mkdtemp(name.data()));
        folder = name;
        previous =
            ListenToPlatformLog([this](LogLevel, std::string_view text) { problems.emplace_back(text); });
        // The folder `deeper` does not exist yet; the store has to make it.
        file = folder / "deeper" / "preferences";
    }
    void TearDown() override {
        // The listener holds `this` and must be gone before the fixture is.
        ListenToPlatformLog(previous);
        std::filesystem::remove_all(folder);
    }
    // Overwrites the first byte and keeps the length, so `int` becomes `Int` and the checksum no
    // longer fits. Opening for reading as well keeps the rest of the file.
    static void Damage(const std::filesystem::path& path) {
        std::fstream(path, std::ios::in | std::ios::out).write("I", 1);
    }

    std::filesystem::path folder, file;
    std::vector<std::string> problems;
    LogListener previous;
};

TEST_F(StoreTest, KeepsEveryKindOfValueExactly) {
    // Holds all that the file format uses itself. Escaping turns the tab behind `checksum` into
    // two characters, so the search for the last checksum cannot stop inside an entry.
    const std::string odd = "tab\t, line\n, \\t, \xff and checksum\t1\n";
    {
        Store store(file);
        store.SetInt("count", -2147483647 - 1);
        store.SetFloat("third", 1.0f / 3);
        store.SetFloat("endless", INFINITY);
        store.SetText(odd, odd);
        store.SetText("empty", "");
        store.SetInt("gone", 1);
        store.Remove("gone");
        EXPECT_TRUE(store.Flush());
        // Nothing saves when a store is destroyed, so the lowest `int` must be read back, not 5.
        store.SetInt("count", 5); // never flushed
    }
    Store store(file);
    EXPECT_EQ(store.GetInt("count"), -2147483647 - 1);
    EXPECT_EQ(store.GetFloat("third"), 1.0f / 3);
    EXPECT_EQ(store.GetFloat("endless"), INFINITY);
    EXPECT_EQ(store.GetText(odd), odd);
    EXPECT_EQ(store.GetText("empty", "fallback"), "");
    EXPECT_FALSE(store.Has("gone"));

    EXPECT_EQ(store.GetText("count", "fallback"), "fallback") << "an entry of another kind";
    EXPECT_EQ(store.GetFloat("count", 0.5f), 0.5f);
    EXPECT_TRUE(problems.empty());
}

TEST_F(StoreTest, SetsDamagedFilesAside) {
    for (int round = 1; round <= 2; ++round) {
        Store store(file);
        store.SetInt("round", round);
        ASSERT_TRUE(store.Flush());
        Damage(file);

        // There is no earlier file to go back to: a save keeps the old file only if there is one,
        // and the first was set aside. So the store starts empty in both rounds, and the second
        // damaged file gets the next free number.
        EXPECT_FALSE(Store(file).Has("round"));
        ASSERT_EQ(problems.size(), std::size_t(round));
        std::string kept;
        std::getline(std::ifstream(file.string() + ".damaged-" + std::to_string(round)), kept);
        EXPECT_EQ(kept, "Int\tround\t" + std::to_string(round));
    }
}

TEST_F(StoreTest, GoesBackToTheFileBeforeADamagedOne) {
    Store store(file);
    for (int i = 1; i <= 3; ++i) {
        store.SetInt("count", i);
        ASSERT_TRUE(store.Flush());
    }
    // Now the file holds 3 and the one before it 2, so 2 is what can be had back.
    Damage(file);
    for (int start = 0; start < 2; ++start) {
        Store next(file);
        EXPECT_EQ(next.GetInt("count"), 2);
        // In the first pass 2 is no change, so `Flush` writes nothing and the file stays missing;
        // the second pass must find 2 in the earlier file once more. Only then is 3 saved.
        next.SetInt("count", 2 + start);
        EXPECT_TRUE(next.Flush());
    }
    Damage(file);
    Damage(file.string() + ".before");
    EXPECT_FALSE(Store(file).Has("count"));
}

TEST_F(StoreTest, SetsAsideWhatCannotBeRead) {
    std::filesystem::create_directories(file); // opens like a file, and fails at the first read
    Store store(file);
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_NE(problems[0].find("cannot be read; it was set aside"), std::string::npos);
    store.SetInt("count", 1);
    EXPECT_TRUE(store.Flush());
    EXPECT_EQ(Store(file).GetInt("count"), 1);
}

TEST_F(StoreTest, TellsWhenItCannotSave) {
    std::ofstream(folder / "deeper") << "a file where the folder should be";
    Store store(file);
    store.SetInt("count", 1);
    // A failed flush keeps its list of changed keys, so the second one saves the same entry once
    // the folder can be made.
    EXPECT_FALSE(store.Flush());
    std::filesystem::remove(folder / "deeper");
    EXPECT_TRUE(store.Flush());
    EXPECT_EQ(Store(file).GetInt("count"), 1);
}

TEST_F(StoreTest, KeepsWhatEachCopyOfTheAppChanges) {
    Store store(file); // on the first run, before there is a folder
    store.SetInt("old", 1);
    ASSERT_TRUE(store.Flush());
    const std::string names[] = {"left", "right"};
    for (const std::string& name : names) {
        // The parent goes on to start the next copy; the child stays and leaves through `_exit`,
        // so that it neither forks again nor runs the rest of the tests.
        if (fork() != 0) continue;
        Store other(file);
        for (int i = 1; i <= 50; ++i) {
            other.SetInt(name, i);
            if (!other.Flush()) _exit(1);
        }
        _exit(0);
    }
    for (int status = 0; wait(&status) > 0;) EXPECT_EQ(status, 0);
    // This store last read the file before the children wrote. Its flush reads again and replaces
    // only `old` and `own`, so both counts of 50 must survive.
    store.Remove("old");
    store.SetInt("own", 1);
    ASSERT_TRUE(store.Flush());

    const Store next(file);
    for (const std::string& name : names) EXPECT_EQ(next.GetInt(name), 50) << name;
    EXPECT_EQ(next.GetInt("own"), 1);
    EXPECT_FALSE(next.Has("old"));
}

// Whatever happens to the files beside a copy that runs, its next save keeps what all copies had saved.
TEST_F(StoreTest, SavesOnWhereTheFileWasLost) {
    const std::filesystem::path before = file.string() + ".before";
    const std::pair<const char*, std::function<void()>> losses[] = {
        {"a copy was killed between the two renames of its save", [&] { rename(file, before); }},
        {"the file was damaged", [&] { Damage(file); }},
        {"a copy that began set the damaged file aside", [&] { Damage(file), Store{file}; }},
        {"both files were damaged", [&] { Damage(file), Damage(before); }},
    };
    for (const auto& [loss, happens] : losses) {
        // Removes the earlier files and those set aside too, so that each loss starts from
        // nothing.
        std::filesystem::remove_all(file.parent_path());
        Store store(file), other(file);
        store.SetInt("old", 1);
        ASSERT_TRUE(store.Flush());
        other.SetInt("other", 1);
        ASSERT_TRUE(other.Flush());
        store.Remove("old");
        store.SetInt("own", 1);
        ASSERT_TRUE(store.Flush());
        // Here the file holds `other` and `own`, and the one before it `old` and `other`. After
        // the first loss the earlier file has changed and is read; after the others it is
        // unchanged or damaged, and the store falls back on what it remembers. Reading the
        // unchanged one would bring `old` back.
        happens();
        store.SetInt("new", 1);
        ASSERT_TRUE(store.Flush());

        const Store next(file);
        for (const char* name : {"other", "own", "new"}) EXPECT_TRUE(next.Has(name)) << name << ": " << loss;
        EXPECT_FALSE(next.Has("old")) << loss;
    }
}

// A child saves without pause and tells each success; wherever the kill falls, nothing told is lost and no
// half of a save is seen.
TEST_F(StoreTest, SurvivesAKillAtAnyMoment) {
    int last = 0;
    for (int round = 0; round < 100; ++round) {
        int told[2];
        ASSERT_EQ(pipe(told), 0);
        const pid_t child = fork();
        if (child == 0) {
            Store store(file);
            for (int i = last + 1;; ++i) {
                // The keys are saved in sorted order, with the long text between the two numbers.
                // A file cut off or mixed from two saves would show numbers or letters that do not
                // match.
                store.SetInt("first", i);
                store.SetText("long", std::string(20000, char('a' + i % 26)));
                store.SetInt("zlast", i);
                if (!store.Flush() || write(told[1], &i, sizeof i) != sizeof i) _exit(1);
            }
        }
        // While the parent holds this end open, the reading loop below would wait for ever after
        // the child's death.
        close(told[1]);
        int saved = last;
        // Waits for the first success, so that the kill finds a child that is already saving.
        ASSERT_EQ(read(told[0], &saved, sizeof saved), ssize_t(sizeof saved));
        // Spreads the kills over the first millisecond: 0, 37, 74 and so on, and 36 after 999.
        usleep(round * 37 % 1000);
        kill(child, SIGKILL);
        int status = 0;
        waitpid(child, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status)) << "the child could not save";
        while (read(told[0], &saved, sizeof saved) > 0) {
        }
        close(told[0]);

        const Store store(file);
        last = store.GetInt("first");
        ASSERT_TRUE(problems.empty()) << problems.front();
        // May be greater: the kill can fall after a save and before it is told.
        ASSERT_GE(last, saved);
        ASSERT_EQ(store.GetInt("zlast"), last);
        ASSERT_EQ(store.GetText("long"), std::string(20000, char('a' + last % 26)));
    }
}

} // namespace
