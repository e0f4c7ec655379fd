// The whole app, from the loader into one game after the other.
#include "app/TestApp.h"
#include "frames/GameInfo.h"
#include "frames/GameView.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Reach.h"
#include "runtime/input/Input.h"

#include <gtest/gtest.h>
#include <malloc.h>

namespace {

int ObjectCount() {
    int count = 0;
    TheWorld().Root().EachInTree([&](Object&) { ++count; });
    return count;
}

TEST(Road, NoGameLeavesAnObjectBehind) {
    TestApp app;
    int objects = 0;
    for (const auto& game : Ostrevan::Brisolas::Main::gameCatalogue->Games()) {
        if (!game.includeInRelease) continue;
        SCOPED_TRACE(game.id);
        ASSERT_TRUE(app.Start(game.id, game.supports2 ? "2" : "1"));
        const double since = app.world.clock.now;
        app.PlayUntil([&] { return app.world.clock.now > since + 8; });
        drawing->Shot(); // it needs its pictures, not only their names
        Ostrevan::Shared::NPlayers::GameView::instance->Exit();
        ASSERT_TRUE(app.ComeBack());
        if (!objects) objects = ObjectCount();
        EXPECT_EQ(ObjectCount(), objects);
    }
    EXPECT_EQ(app.errors, "");
}

TEST(Road, TwentyGamesInARowNeedNoMoreMemory) {
    TestApp app;
    const std::pair<const char*, const char*> games[] = {
        {"Tris", "1"}, {"PullTheRope", "2"}, {"Tris", "22"}, {"PullTheRope", "1"}};
    std::size_t memory = 0;
    for (int i = 0; i < 20; ++i) {
        const auto [game, players] = games[i % 4];
        ASSERT_TRUE(app.Start(game, players));
        ASSERT_TRUE(app.ComeBack());
        // By then each has been there twice, and what only grows once has grown.
        if (i == 7) memory = mallinfo2().uordblks;
    }
    // A long match may still make a list or two longer than they ever were.
    EXPECT_LT(mallinfo2().uordblks, memory + 100'000);
    EXPECT_EQ(app.errors, "");
}

// In a window, where people sit in front of it.
TEST(Road, LeadsPeopleStraightToAGameUntilTheyTouchAnything) {
    struct {
        const char *game, *touchedWhen; // the popup that is open by then
        bool goBack = false;            // by Escape
        double pulledUntil = 0;         // to another size, the window
    } const cases[] = {{"Solitaire", ""},
                       {"Solitaire", "", false, 3},
                       {"Solitaire", "GamesList"},
                       {"Solitaire", "GamesList", true},
                       {"Nowhere", ""}};
    for (const auto& [game, touchedWhen, goBack, pulledUntil] : cases) {
        SCOPED_TRACE(std::string(game) + " " + touchedWhen);
        TestApp app;
        app.road.GoToGame(game, "1", "Hard");
        bool isTouched = false;
        while (!app.road.HasArrived() && app.world.clock.now < 60) {
            if (!isTouched && app.road.IsOpen(touchedWhen) && !IsScreenGuarded()) {
                goBack ? input->Press(Key::Escape) : input->Press(1, {5, 5});
                isTouched = true;
            }
            if (app.world.clock.now < pulledUntil)
                drawing->SetScreenSize(1080, 600 + int(app.world.clock.frame * 37 % 1300));
            app.road.WalkUntilTouched();
            app.world.Frame(1.0f / 60);
        }
        EXPECT_LT(app.world.clock.now, 5 + pulledUntil);
        app.world.RunFor(3);
        const bool isThere = !isTouched && game == std::string("Solitaire");
        EXPECT_EQ(app.road.RunningGame(), isThere ? game : "");
        EXPECT_EQ(app.road.IsOpen("GamesList"), !isThere && !goBack);
        EXPECT_EQ(app.errors.empty(), game == std::string("Solitaire")) << app.errors;
    }
}

// Also where a service or the device refuses one question, or tells nonsense.
TEST(Road, EveryAnswerLeadsToAGame) {
    std::vector<std::string> questions;
    {
        const World world;
        questions = services->answers.Questions();
    }
    for (const std::string& question : questions)
        for (const char* answer : {" fail refused", "", " nan", " -1e30"})
            EXPECT_TRUE(TestApp("", question + answer).Start("Tris", "2")) << question << answer;
}

} // namespace
