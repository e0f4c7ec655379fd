// `drive` as its users call it.
#include "app/Driver.h"
#include "app/JsonLine.h"
#include "app/Seeds.h"
#include "app/Sheet.h"
#include "runtime/draw/Raster.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <iterator>
#include <sstream>
#include <unistd.h>

namespace {

// Runs the driver inside the test process from whole command lines and checks what it prints. A
// Drive parses the words, lets the options pick a batch of seeds, a sheet or a single run, and
// keeps the outcome, the full output and its last line as JSON. The tests then compare these
// values, search the text for phrases, or load the pictures that a run wrote to a ScratchPicture.
// All the work happens in the constructor, so a refused command line shows as an exception while
// the Drive is being built.
struct Drive {
    bool isFine;
    std::string text;
    JsonLine last;

    // The command line is split at white space, so no argument in it can hold a blank. A script
    // needs blanks and line breaks and therefore comes as a parameter of its own.
    explicit Drive(const std::string& commandLine, const std::string& script = "") {
        std::istringstream words(commandLine);
        DriveOptions options =
            DriveOptions::Parse(std::vector(std::istream_iterator<std::string>(words), {}));
        options.script = script;
        std::ostringstream out;
        isFine = !options.seeds.empty()   ? DriveSeeds(options, out)
                 : !options.sheet.empty() ? DriveSheet(options, out)
                                          : Driver(options, out).Run();
        text = out.str();
        // The output ends with a line break, so the search starts one character before it. With
        // "a\nb\n" it starts at index 2, finds the break at 1 and parses from 2. With a single
        // line nothing is found, and npos + 1 wraps to 0, the start of the text.
        last = JsonLine::parse(text.substr(text.rfind('\n', text.size() - 2) + 1));
    }
    bool Says(std::string_view part) const { return text.find(part) != text.npos; }
};

struct ScratchPicture {
    const std::string file;

    // The process id keeps test processes that run side by side from sharing a file. Within one
    // process the same name means the same file, so one picture must be gone before the next of
    // that name is made.
    explicit ScratchPicture(const std::string& name)
        : file(testing::TempDir() + name + std::to_string(getpid()) + ".png") {}
    ~ScratchPicture() { std::filesystem::remove(file); }
};

TEST(Drive, RefusesWhatMakesNoSense) {
    for (const char* mistake : {"--game Tris --seeds 5-1", "--game Tris --seeds 1-", "--seeds 1-3",
                                "--shot 3", "--shot victory+x=a.png", "--game Tris --seeds 1 --sheet a.png",
                                "--tutorial", "--players 3", "--difficulty Hard"})
        EXPECT_THROW(Drive{mistake}, std::invalid_argument) << mistake;
}

TEST(Drive, SeedsSumUpTheSingleRuns) {
    std::map<std::string, int> wins;
    int ties = 0;
    for (const std::string seed : {"1", "2", "3", "4", "9"}) {
        const JsonLine places = Drive("--game Tris --monkey --seed " + seed).last["places"];
        // The conditional yields a reference, so the increment lands in `ties` or in the map entry
        // of the winner. Equal places count as a tie whatever the place is.
        ++(places["RED"] == places["BLUE"] ? ties : wins[places["RED"] == 1 ? "RED" : "BLUE"]);
    }
    const Drive all("--game Tris --seeds 1-4,9 --jobs 2");
    EXPECT_TRUE(all.isFine) << all.text;
    EXPECT_EQ(all.last["medals"], 5);
    // Reading `wins` with [] adds a missing seat as 0, so both seats are expected even if one of
    // them never won.
    EXPECT_EQ(all.last["wins"], JsonLine({{"RED", wins["RED"]}, {"BLUE", wins["BLUE"]}}));
    EXPECT_EQ(all.last["ties"], ties);

    const Drive cut("--game Tris --seeds 7,8 --max 5");
    EXPECT_FALSE(cut.isFine);
    // Five seconds are too short for a match, so both seeds must be listed, as numbers and in
    // order.
    EXPECT_EQ(cut.last["failed"], JsonLine({7, 8}));
}

TEST(Drive, ShotsCountFromEventsAndMustBeTaken) {
    const ScratchPicture shot("shot");
    const std::string match = "--game Tris --monkey --size 108x234";
    const Drive plain(match), late(match + " --shot victory+4=" + shot.file);
    EXPECT_TRUE(late.isFine) << late.text;
    // Both runs play the same match. The late one must go on after the victory until its shot is
    // due, so it ends about 4 seconds later.
    EXPECT_NEAR(double(late.last["t"]), double(plain.last["t"]) + 4, 0.05);
    EXPECT_EQ(Raster::Load(shot.file).width, 108);
    EXPECT_FALSE(plain.Says("\"Info\""));

    // Three ways for a moment not to come: a time after the end, an event that this game does not
    // send, and a second victory in a single match. The complaint must repeat the moment as it was
    // written.
    for (const std::string never : {"500", "goal+1", "victory#2"}) {
        const Drive missed(match + " --shot " + never + "=" + shot.file);
        EXPECT_FALSE(missed.isFine);
        EXPECT_TRUE(missed.Says("the shot at " + never + " was never taken")) << missed.text;
    }
}

TEST(Drive, ABannerStandsBelowAGameThatAsksForOne) {
    const auto footOf = [](const std::string& options) {
        const ScratchPicture shot("banner");
        const Drive drive("--game Tris --monkey --size 108x234 --shot play+1=" + shot.file + " " + options);
        EXPECT_TRUE(drive.isFine) << drive.text;
        const Raster picture = Raster::Load(shot.file);
        // Samples the middle of the foot: in a picture of 108x234 this is column 54, row 229. The
        // colour is copied out before the scratch file goes.
        return picture.ColorAt(picture.width / 2, picture.height - 5);
    };
    const Color paper = footOf("--players 1 --banner 17");
    EXPECT_FALSE(paper == footOf("--players 1"));
    EXPECT_FALSE(paper == footOf("--players 2 --banner 17")); // it asks for none then
}

TEST(Drive, SheetsShowMatchesTutorialsAndCards) {
    for (const std::string what : {"", "--tutorial", "--until card"}) {
        const ScratchPicture sheet("sheet");
        const Drive drive("--game Tris --size 270x585 --colliders --sheet " + sheet.file + " " + what);
        ASSERT_TRUE(drive.isFine) << drive.text;
        // The last cell is drawn too.
        const Raster picture = Raster::Load(sheet.file);
        // The corner at (0, 0) serves as the background colour. A blank last cell would show the
        // same colour near the bottom right.
        EXPECT_FALSE(picture.ColorAt(picture.width - 40, picture.height - 80) == picture.ColorAt(0, 0))
            << what;
    }
}

TEST(Drive, PagesThroughTheTutorialThatFitsThePlayers) {
    const std::pair<std::string, std::string> cases[] = {{"--game Reflex", "ReflexTutorial"},
                                                         {"--game Turns --players 2", "Two"},
                                                         {"--game Turns --players 22", "Four"}};
    for (const auto& [game, slide] : cases) {
        // The dump waits for the second page and one second more, so a tutorial that does not turn
        // its pages fails here as well.
        const Drive drive(game + " --tutorial --dump page#2+1=" + slide + "Stage");
        EXPECT_TRUE(drive.isFine && drive.Says(slide + "Stage/Red")) << drive.text;
    }
}

TEST(Drive, ARunThatIsStuckTellsWhere) {
    // No hands play here, so the match cannot end and runs into its limit of 12 seconds. The
    // objects and routines expected below are stamped with that time.
    const Drive stuck("--game Tris --max 12 --dump level_begin+1");
    EXPECT_EQ(stuck.last["result"], "too long");
    EXPECT_TRUE(stuck.Says(R"("t":12.0,"event":"object","path":"Tris")")) << stuck.text;
    EXPECT_TRUE(stuck.Says("telecamera: Camera"));
    EXPECT_TRUE(stuck.Says(R"("event":"routine")"));
    EXPECT_TRUE(stuck.Says(".cpp:"));
}

TEST(Drive, ALostDealOfPatienceEndsTheRun) {
    const Drive lost("--game Solitaire --monkey --seed 6");
    EXPECT_FALSE(lost.isFine);
    EXPECT_EQ(lost.last["result"], "given up") << lost.text;
    EXPECT_LT(lost.last["t"], 300);
}

TEST(Drive, HostileServicesLetPeoplePlayAndComeBack) {
    const Drive all("--game Tris --hostile --vary --until list --seeds 1-100 --jobs 2");
    EXPECT_TRUE(all.isFine) << all.text;
}

TEST(Drive, ScriptsScrollToBannersAndFailAloud) {
    const std::string toList = "wait popup Welcome\n0.5 tap Welcome/Continue\nwait popup Home\n"
                               "0.5 tap Home/TwoPlayers\nwait popup GamesList\n";
    // So flat a screen shows hardly more than one banner.
    for (const std::string game : {"Tris", "Pool", "PullTheRope"}) {
        const Drive drive("--size 1200x700 --max 60",
                          toList + "1 tap GamesList/" + game + "\nwait popup GameMode");
        EXPECT_TRUE(drive.isFine) << game << drive.last;
    }
    const std::pair<std::string, std::string> failures[] = {
        {"1 tap 1.5 0.5", "hits nothing"},
        {"wait popup Never", "has not got past line 6"},
        {"1 tap GamesList/Tris\nwait popup GameMode\n1 tap GameMode/Tutorial\n2 tap GameMode/Play",
         "is covered by"}};
    for (const auto& [lines, complaint] : failures) {
        const Drive drive("--until 20", toList + lines);
        EXPECT_EQ(drive.last["result"], "failed");
        EXPECT_TRUE(drive.Says(complaint)) << drive.text;
    }
}

} // namespace
