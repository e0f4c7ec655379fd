/*
 * Runs GameScaler and GridScale in worlds of their own and checks what they leave in the camera
 * and the grid. Both act in OnFrame, so a frame has to pass between a change of size and the
 * check.
 */
#include "frames/view/GameScaler.h"
#include "frames/view/GridScale.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Shared::Views;

TEST(GameScaler, KeepsTheWidthOnPhonesAndTheHeightOnWideScreens) {
    World world;
    GameScaler& scaler = Object::Create("Camera").Add<GameScaler>();
    const struct {
        int width, height;
        float seenWidth, seenHeight;
    } screens[] = {{1080, 2160, 5, 10}, {1000, 1000, 5, 5}, {2000, 1000, 10, 5}};
    // Each step has another screen size than the one before, also where perspective switches, so
    // the camera is fitted anew every time.
    for (const bool perspective : {false, true})
        for (const auto& [width, height, seenWidth, seenHeight] : screens) {
            scaler.object.Get<Camera>()->perspective = perspective;
            drawing->SetScreenSize(width, height);
            world.Frame(0.01f);
            EXPECT_NEAR(scaler.CameraWidth(), seenWidth, 1e-4f);
            EXPECT_NEAR(scaler.CameraHeigth(), seenHeight, 1e-4f);
        }
}

TEST(GameScaler, LeavesAGamesOwnZoomAloneUntilTheScreenChanges) {
    World world;
    Camera& camera = *Object::Create("Camera").Add<GameScaler>().object.Get<Camera>();
    camera.halfHeight = 25;
    world.RunFor(0.1f);
    EXPECT_EQ(camera.halfHeight, 25);
    drawing->SetScreenSize(1000, 1000);
    world.Frame(0.01f);
    // At an aspect of 1 the width of 5 needs a height of 5, half of which is 2.5.
    EXPECT_EQ(camera.halfHeight, 2.5f);
}

TEST(GridScale, KeepsSquareCellsAcrossTheWidth) {
    World world;
    GridLayout& grid = Object::Create("Grid").Add<GridLayout>();
    grid.object.Add<GridScale>().container = grid;
    for (const float width : {900.0f, 600.0f}) {
        grid.object.GetOrAdd<Element>().SetSize({width, 2000});
        world.Frame(0.01f);
        EXPECT_EQ(grid.cell, Vec2(width / 3, width / 3));
    }
}
