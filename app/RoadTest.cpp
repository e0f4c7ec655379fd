// The whole app, from the loader into one game after the other.
#include "app/Road.h"
#include "app/Start.h"
#include "frames/Hand.h"
#include "runtime/base/PlatformLog.h"

#include <gtest/gtest.h>
#include <malloc.h>

namespace {

int ObjectCount() {
    int count = 0;
    TheWorld().Root().EachInTree([&](Object&) { ++count; });
    return count;
}

TEST(Road, TwentyGamesInARowLeaveNothingBehind) {
    std::string errors;
    const LogListener before = ListenToPlatformLog([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += std::string(text) + '\n';
    });
    {
        World world;
        Road road;
        journal->listener = [&](std::string_view event, Journal::Values values) { road.Hear(event, values); };
        const auto playUntil = [&](const std::function<bool()>& condition) {
            while (!condition() && world.clock.now < 2000) {
                road.Walk();
                Ostrevan::Brisolas::Game::hands->Play(road.RunningGame());
                world.Frame(1.0f / 60);
            }
        };
        StartApp("");
        struct {
            const char *game, *players;
        } const games[] = {{"Tris", "1"}, {"PullTheRope", "2"}, {"Tris", "22"}, {"PullTheRope", "1"}};
        int objects = 0;
        std::size_t memory = 0;
        for (int i = 0; i < 20; ++i) {
            road.GoToGame(games[i % 4].game, games[i % 4].players, "Easy");
            playUntil([&] { return !road.RunningGame().empty(); });
            playUntil([&] { return road.IsOpen("GamesList"); });
            world.RunFor(1);
            // By then each game has been there twice, and all that only grows once has grown.
            if (i == 7) {
                objects = ObjectCount();
                memory = mallinfo2().uordblks;
            }
        }
        EXPECT_TRUE(road.IsOpen("GamesList"));
        EXPECT_EQ(ObjectCount(), objects);
        // A long match may still make a list or two longer than they ever were.
        EXPECT_LT(mallinfo2().uordblks, memory + 100'000);
    }
    ListenToPlatformLog(before);
    EXPECT_EQ(errors, "");
}

} // namespace
