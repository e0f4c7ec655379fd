/*
 * Drives simulated fingers through swipe detection, drag following and tap detection, and checks
 * the answers. Each test builds its own test world, changes the input with Press, Move or Release,
 * and runs a frame before it polls, so each step is seen in the frame after it.
 */
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "shared/TestWorld.h"
#include "util/ui/input/SwipeDetector.h"
#include "util/ui/input/TouchExtensions.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {
namespace {

TEST(SwipeDetector, TellsSwipesFromTapsAndFromNothing) {
    using enum SwipeType;
    // The threshold is 40 * 1.04 = 41.6 units. A way of 45 by 15 has straightness 3 and passes. 45
    // by 30 has only 1.5 and would need about 54.9 units, which the 57 by 38 stroke exceeds. The
    // 60 units over 40 frames pass 41.6 only in frame 28, after the time limit.
    const struct {
        SwipeType type;
        Vec2 from, way; // in virtual units
        int frames;
        Vec2Int result;
    } cases[] = {{Swipe, {600, 900}, {45, 15}, 12, {1, 0}},   {Swipe, {600, 900}, {45, 30}, 12, {}},
                 {Swipe, {600, 900}, {-57, 38}, 12, {-1, 0}}, {Swipe, {600, 900}, {0, -300}, 12, {0, -1}},
                 {Swipe, {600, 900}, {60, 0}, 40, {}},        {Swipe, {600, 900}, {200, 200}, 6, {}},
                 {Tap, {100, 1300}, {300, 0}, 6, {-1, 0}},    {SwipeOrTap, {620, 2400}, {3, 0}, 3, {0, 1}},
                 {SwipeOrTap, {640, 1400}, {3, 0}, 3, {}},    {SwipeOrTap, {620, 2400}, {3, 0}, 30, {}}};
    for (const auto& each : cases) {
        Shared::TestWorld world;
        // 1242 / 621 makes the ratio 2, so half a virtual position is the pixel to press.
        drawing->SetScreenSize(621, 1344);
        auto& detector = Object::Create("Swipes").Add<SwipeDetector>();
        detector.swipeType = each.type;
        Vec2Int sum{0, 0};
        const auto frame = [&] {
            world.Frame();
            sum = sum + detector.GetSwipe(SwipeDetector::AllowedPlanes::Both);
        };
        input->Press(4, each.from / 2);
        frame();
        for (int i = 1; i <= each.frames; ++i) {
            input->Move(4, (each.from + each.way * float(i) / float(each.frames)) / 2);
            frame();
        }
        input->Release(4);
        frame();
        EXPECT_TRUE(sum == each.result) << &each - cases;
        EXPECT_EQ(world.Lines(), "");
    }
}

TEST(DragManager, KeepsToItsFinger) {
    Shared::TestWorld world;
    DragManager drags;
    const auto next = [&] {
        world.Frame();
        Touch touch;
        return drags.GetTouch(touch) ? TouchExtensions::AsString(touch) : "none";
    };
    input->Press(1, {10, 10});
    EXPECT_EQ(next(), "[finger:1, pos:[10,10], phase:Began]");
    next();
    input->Press(2, {300, 300});
    input->Move(1, {20, 10});
    EXPECT_EQ(next(), "[finger:1, pos:[20,10], phase:Moved]");
    input->Release(1);
    EXPECT_EQ(next(), "[finger:1, pos:[20,10], phase:Ended]");
    // Finger 2 is still down but is not taken up now, since it began while finger 1 was followed.
    EXPECT_EQ(next(), "none");

    drags.IgnoreNextTouch = true;
    input->Press(3, {50, 50});
    EXPECT_EQ(next(), "none");
    input->Press(4, {90, 90});
    next();
    next();
    drags.GameIsAboutToPause();
    EXPECT_EQ(next(), "[finger:4, pos:[90,90], phase:Stationary]");
    EXPECT_FALSE(drags.AlreadyDragging());
    EXPECT_EQ(world.Lines(), "");
}

TEST(Touches, AreTapsAndLieOverThings) {
    Shared::TestWorld world;
    drawing->SetScreenSize(1080, 1920);
    templates->AddText("Pile", R"(
Canvas: {}
children: [{Element: {size: [400, 400]}, Shape: {}}, {Element: {size: [100, 100]}, Shape: {}}]
)");
    Object& pile = templates->Require("Pile").Copy();
    world.Frame();
    const Touch middle{.point = {540, 960}};
    EXPECT_TRUE(TouchExtensions::IsOver(middle, {pile.Child(0)}));
    EXPECT_FALSE(TouchExtensions::IsOver({.point = {700, 960}}, {Ref<Object>(), pile.Child(1)}));
    // The smaller child covers the middle, so the larger one is under the finger but not in front.
    EXPECT_FALSE(TouchExtensions::IsHittingFirstly(middle, {pile.Child(0)}));
    EXPECT_TRUE(TouchExtensions::IsHittingFirstly(middle, {pile}));

    TapDetector detector;
    const auto taps = [&](Vec2 at, float way, int frames) {
        int count = 0;
        input->Press(7, at);
        // Two frames follow the one with the release, so a tap reported twice would count as 2.
        for (int i = 0; i < frames + 3; ++i) {
            if (i == 1) input->Move(7, at + Vec2(way, 0));
            if (i == frames) input->Release(7);
            world.Frame();
            count += detector.CheckForTap(true, 20, 0.3f).has_value();
        }
        return count;
    };
    EXPECT_EQ(taps({50, 50}, 5, 4), 1);
    // Too far, too long and on an interface element, in this order. Counts cannot be negative, so
    // a sum of 0 means that each is 0.
    EXPECT_EQ(taps({50, 50}, 30, 4) + taps({50, 50}, 5, 30) + taps(middle.point, 5, 4), 0);
}

} // namespace
} // namespace Ostrevan::HalvexShared
