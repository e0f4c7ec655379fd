// A game in play allocates where something new comes into it, and otherwise nothing: neither the game, nor
// what the app does behind it, nor the drawing. The soak looks at all games.
#include "app/TestApp.h"
#include "frames/GameView.h"
#include "runtime/base/CountAllocations.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"

#include <gtest/gtest.h>

TEST(Games, AllocateNothingInMostFrames) {
    for (const char* game : {"Pool", "PullTheRope"}) {
        TestApp app;
        ASSERT_TRUE(app.Start(game, "2", "Medium"));
        drawing->SetScreenSize(27, 58);
        int frames = 0, allocatingFrames = 0;
        const auto play = [&](int most) {
            const auto& host = *Ostrevan::Shared::NPlayers::GameView::instance;
            for (frames = allocatingFrames = 0; frames < most && !host->finished(); ++frames) {
                app.Touch();
                const long before = allocations;
                app.world.Frame(1.0f / 60);
                for (Camera* camera : drawing->Cameras()) drawing->Draw(*camera);
                allocatingFrames += allocations > before;
            }
        };
        play(300); // the countdown, and all that only grows once
        play(400);
        EXPECT_GT(frames, 300) << game;
        EXPECT_LT(allocatingFrames, frames / 10) << game;
    }
}
