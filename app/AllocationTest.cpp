// A game in play allocates where something new comes into it, and otherwise nothing: neither the game, nor
// what the app does behind it, nor the drawing.
#include "app/Road.h"
#include "app/Start.h"
#include "frames/Hand.h"
#include "runtime/base/CountAllocations.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"

#include <gtest/gtest.h>

TEST(Games, AllocateNothingInMostFrames) {
    for (const char* game : {"Tris", "PullTheRope"}) {
        World world;
        Road road;
        bool isOver = false;
        journal->listener = [&](std::string_view event, Journal::Values values) {
            road.Hear(event, values);
            isOver |= event == "victory";
        };
        int frames = 0, allocatingFrames = 0;
        const auto playFrame = [&] {
            road.Walk();
            Ostrevan::Brisolas::Game::hands->Play(road.RunningGame());
            const long before = allocations;
            world.Frame(1.0f / 60);
            if (road.RunningGame().empty()) return;
            for (Camera* camera : drawing->Cameras()) drawing->Draw(*camera);
            ++frames;
            allocatingFrames += allocations > before;
        };
        StartApp("");
        road.GoToGame(game, "2", "Medium");
        while (road.RunningGame().empty()) playFrame();
        drawing->SetScreenSize(27, 58);
        for (int i = 0; i < 300; ++i) playFrame(); // the countdown, and all that only grows once
        frames = allocatingFrames = 0;
        while (!isOver && frames < 400) playFrame();
        EXPECT_GT(frames, 300) << game;
        EXPECT_LT(allocatingFrames, frames / 10) << game;
    }
}
