// The long test, which CI has no time for (docs/building.md).
#include "app/Collection.h"
#include "app/Seeds.h"
#include "app/TestApp.h"
#include "frames/GameView.h"
#include "runtime/base/CountAllocations.h"
#include "runtime/base/Help.h"
#include "runtime/base/Text.h"

#include <fstream>
#include <iostream>
#include <malloc.h>

namespace {

using Arguments = std::vector<std::string>;

// Prints the drive command that plays the same matches, then their figures.
bool PlaySeeds(Arguments arguments, const Arguments& more) {
    arguments.insert(arguments.end(), more.begin(), more.end());
    std::cout << "drive";
    for (const std::string& argument : arguments) std::cout << ' ' << argument;
    std::cout << std::endl;
    return DriveSeeds(DriveOptions::Parse(arguments), std::cout);
}

// Through the medals and back to the list.
bool Soak(const GameInfo& game, const Arguments& options) {
    static constexpr int hostileRuns = 45; // with each count; some 10,000 in all, no two alike
    static int lastHostileSeed = 0;
    bool isFine = true;
    for (const int count : CountsOf(game)) {
        Arguments match = {"--game", game.id,   "--players", std::to_string(count),
                           "--vary", "--until", "list",      "--max",
                           "3600",   "--seeds", "1-50"};
        match.insert(match.end(), options.begin(), options.end());
        if (count == 1) {
            for (const char* level : {"Easy", "Medium", "Hard"})
                isFine &= PlaySeeds(match, {"--difficulty", level});
        } else {
            isFine &= PlaySeeds(match, {});
            isFine &= PlaySeeds(match, {"--hands", "quick"});
        }
        isFine &= PlaySeeds(match, {"--stray", "--seeds", "1-12"});
        const int first = lastHostileSeed + 1;
        lastHostileSeed += hostileRuns;
        isFine &= PlaySeeds(match, {"--hostile", "--seeds", Format("{0}-{1}", first, lastHostileSeed)});
    }
    return isFine;
}

// How often this process has called read(), asking included.
long ReadCalls() {
    std::ifstream io("/proc/self/io");
    long calls = 0;
    for (std::string name; io >> name >> calls && name != "syscr:";) {
    }
    return calls;
}

void PlayAWhile(TestApp& app, const GameInfo& game) {
    using Ostrevan::Shared::NPlayers::GameView;
    app.road.GoToGame(game.id, std::to_string(MostPlayersOf(game)), "Easy");
    app.PlayUntil([&] { return app.road.IsOpen("GameMode"); });
    // The same match in each round, since buffers grow to the largest frame that they see.
    app.world.random.Seed(1);
    if (!app.PlayUntil([&] { return app.road.RunningGame() == game.id; }))
        app.errors += game.id + " does not start\n";
    const auto hasEnded = [&] { return app.road.RunningGame().empty() || GameView::instance->finished(); };
    int frames = 0, allocatingFrames = 0;
    const auto playFor = [&](int seconds) {
        for (frames = allocatingFrames = 0; frames < 60 * seconds && !hasEnded(); ++frames) {
            app.Touch();
            const long before = allocations;
            app.world.Frame(1.0f / 60);
            allocatingFrames += allocations > before;
        }
    };
    playFor(3); // the countdown
    const long before = ReadCalls(), ofAsking = ReadCalls() - before;
    playFor(60);
    if (ReadCalls() > before + 2 * ofAsking) app.errors += game.id + " reads from disk while it is played\n";
    if (allocatingFrames > frames / 5)
        app.errors += Format("{0} allocates in {1} of {2} frames\n", game.id, allocatingFrames, frames);
    if (!hasEnded()) GameView::instance->Exit();
    if (!app.ComeBack()) app.errors += "The list does not come back after " + game.id + '\n';
}

// All games in a row in one process, three times: the last round must leave no more on the heap than the one
// before. In the first, buffers still grow.
bool KeepsItsMemory(const std::vector<GameInfo>& games) {
    static constexpr long SLACK = 64 * 1024;
    TestApp app;
    long heap[3];
    for (long& bytes : heap) {
        for (const GameInfo& game : games) PlayAWhile(app, game);
        const auto info = mallinfo2();
        bytes = long(info.uordblks + info.hblkhd);
    }
    std::cout << app.errors << games.size() << " games in a row: " << heap[1] / 1024
              << " KB on the heap after the second round, " << heap[2] / 1024 << " KB after the third"
              << std::endl;
    return app.errors.empty() && heap[2] <= heap[1] + SLACK;
}

constexpr const char* HELP =
    "soak [ID...] [--seeds 1-50] [--jobs N]: plays these games, or all, hundreds of times\n";

} // namespace

int main(int count, char** values) {
    if (TellsHelp(count, values, HELP)) return 0;
    try {
        const auto [games, options] = GamesToTry(count, values);
        std::string failed;
        for (const GameInfo& game : games)
            if (!Soak(game, options)) failed += ' ' + game.id;
        if (!KeepsItsMemory(games)) failed += " (in a row)";
        std::cout << (failed.empty() ? "All pass" : "FAILED:" + failed) << '\n';
        return failed.empty() ? 0 : 1;
    } catch (const std::invalid_argument& mistake) {
        std::cerr << mistake.what() << '\n' << HELP;
        return 2;
    }
}
