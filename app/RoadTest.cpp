// The whole app, from the loader into one game after the other.
#include "app/Road.h"
#include "app/Start.h"
#include "frames/GameInfo.h"
#include "frames/GameView.h"
#include "frames/Hand.h"
#include "runtime/base/PlatformLog.h"

#include <gtest/gtest.h>
#include <malloc.h>

namespace {

class App {
public:
    App() {
        before_ = ListenToPlatformLog([this](LogLevel level, std::string_view text) {
            if (level >= LogLevel::Error) errors += std::string(text) + '\n';
        });
        journal->listener = [this](std::string_view event, Journal::Values values) {
            road.Hear(event, values);
        };
        StartApp("");
    }
    ~App() { ListenToPlatformLog(before_); }

    std::string errors; // also those of the app's end
    Road road;
    World world;

    // Plays until something holds, at most a few minutes.
    template <class F> void PlayUntil(F&& condition) {
        const double end = world.clock.now + 300;
        while (!condition() && world.clock.now < end) {
            road.Walk();
            Ostrevan::Brisolas::Game::hands->Play(road.RunningGame());
            world.Frame(1.0f / 60);
        }
    }
    void Start(const std::string& game, const std::string& players) {
        road.GoToGame(game, players, "Easy");
        PlayUntil([&] { return road.RunningGame() == game; });
        ASSERT_EQ(road.RunningGame(), game);
    }
    void ComeBack() {
        PlayUntil([&] { return road.IsOpen("GamesList"); });
        ASSERT_TRUE(road.IsOpen("GamesList"));
        world.RunFor(1);
    }
    int ObjectCount() {
        int count = 0;
        world.Root().EachInTree([&](Object&) { ++count; });
        return count;
    }

private:
    LogListener before_;
};

TEST(Road, NoGameLeavesAnObjectBehind) {
    App app;
    int objects = 0;
    for (const auto& game : Ostrevan::Brisolas::Main::gameCatalogue->Games()) {
        if (!game.includeInRelease) continue;
        SCOPED_TRACE(game.id);
        app.Start(game.id, game.supports2 ? "2" : "1");
        const double since = app.world.clock.now;
        app.PlayUntil([&] { return app.world.clock.now > since + 8; });
        Ostrevan::Shared::NPlayers::GameView::instance->Exit();
        app.ComeBack();
        if (!objects) objects = app.ObjectCount();
        EXPECT_EQ(app.ObjectCount(), objects);
    }
    EXPECT_EQ(app.errors, "");
}

TEST(Road, TwentyGamesInARowNeedNoMoreMemory) {
    App app;
    const std::pair<const char*, const char*> games[] = {
        {"Tris", "1"}, {"PullTheRope", "2"}, {"Tris", "22"}, {"PullTheRope", "1"}};
    std::size_t memory = 0;
    for (int i = 0; i < 20; ++i) {
        const auto [game, players] = games[i % 4];
        app.Start(game, players);
        app.ComeBack();
        // By then each has been there twice, and what only grows once has grown.
        if (i == 7) memory = mallinfo2().uordblks;
    }
    // A long match may still make a list or two longer than they ever were.
    EXPECT_LT(mallinfo2().uordblks, memory + 100'000);
    EXPECT_EQ(app.errors, "");
}

} // namespace
