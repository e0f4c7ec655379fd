/*
 * Runs the toast classes in a test world with simulated time and checks what a player would see.
 * The ToastHint tests copy a small template, show toasts and step the clock past the points where
 * answers change. The SmartToast test feeds stories of events through a model whose display
 * function merely records the text. The last test pins down the exact calls on which a counter
 * says yes.
 */
#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/input/Input.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/TestWorld.h"
#include "util/ui/toasts/Prompts.h"
#include "util/ui/toasts/SmartToast.h"
#include "util/ui/toasts/ToastHint.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {
namespace {

TEST(ToastHint, GrowsClosesAtATapAndRests) {
    Shared::TestWorld world;
    templates->AddText("Screen", "{Canvas: {}, children: [{include: ToastHint}]}");
    // The hint's object is inactive while no toast is up, so the search has to include inactive
    // objects.
    ToastHint& hint = *templates->Require("Screen").Copy().GetInChildren<ToastHint>(Include::Inactive);
    int hidden = 0;
    ASSERT_TRUE(hint.ShowToast("One", 9, {.extendHeight = 40, .yOffset = -90, .onHide = [&] { ++hidden; }}));
    EXPECT_FALSE(hint.ShowToast("Two", 9));
    // The first tap goes down about 0.2 s after the toast appeared and leaves it open. The second
    // goes down at about 0.7 s and closes it.
    for (const bool isLateEnough : {false, true}) {
        world.RunFor(0.2f);
        EXPECT_EQ(hint.background->Size().y, 230);
        EXPECT_NEAR(hint.icon->Offset().y, 47 - 70, 0.01f);
        input->Press(1, {5, 5});
        world.RunFor(0.3f);
        input->Release(1);
        world.Frame();
        EXPECT_EQ(hint.CurrentlyShowing(), !isLateEnough);
    }
    world.RunFor(2.9f);
    EXPECT_EQ(hidden, 1);
    // After the close comes a rest in which new toasts are refused. It still holds at 2.9 s and is
    // over 0.2 s later, so it lasts about 3 s.
    EXPECT_FALSE(hint.ShowToast("Two", 1));
    world.RunFor(0.2f);
    EXPECT_TRUE(hint.ShowToast("Two", 1));
    // The extra height belongs to one showing: 190 + 40 gave 230 above, and the next toast is back
    // at 190.
    EXPECT_EQ(hint.background->Size().y, 190);
    world.RunFor(2);
    EXPECT_FALSE(hint.CurrentlyVisible() || hint.object.IsActive());
    EXPECT_EQ(world.Lines(), "");
}

TEST(ToastHint, PointsAtTheGameAndGoesWithItsPage) {
    Shared::TestWorld world;
    Object::Create("Camera").Add<Camera>();
    Object& coin = Object::Create("Coin");
    coin.SetPosition({1, 2, 5});
    templates->AddText("Screen", "{Canvas: {}, children: [{include: ToastHint}]}");
    Object& page = templates->Require("Screen").Copy();
    ToastHint& hint = *page.GetInChildren<ToastHint>(Include::Inactive);
    ASSERT_TRUE(hint.ShowToast("Here", 9, {.pointAt = coin, .userHidingDisabled = true}));
    world.RunFor(1);
    EXPECT_LT(Distance(ScreenPoint(hint.pointerHolderRect->object), ScreenPoint(coin)), 50);

    page.SetActive(false);
    // This outlasts the rest of about 3 s, so the refusal that follows comes from the inactive
    // page and not from the rest.
    world.RunFor(4);
    EXPECT_FALSE(hint.ShowToast("Unseen", 1));
    page.SetActive(true);
    EXPECT_TRUE(hint.ShowToast("Again", 1));

    // Also when it was going already.
    world.RunFor(1.1f);
    // A toast of 1 s is on its way out after 1.1 s: no longer showing, but its object is still
    // active.
    ASSERT_TRUE(!hint.CurrentlyShowing() && hint.object.IsActive());
    page.SetActive(false);
    page.SetActive(true);
    EXPECT_FALSE(hint.object.IsActive());
    EXPECT_EQ(world.Lines(), "");
}

TEST(SmartToast, ShowsToThoseWhoNeedIt) {
    // c: correct, w: wrong, b: both at once, s: idle for 14 s; a capital shows the hint.
    for (const std::string story : {"WWw", "bw", "cwWWw", "cccccwwW", "S"}) {
        Shared::TestWorld world;
        std::string shown, seen;
        // The comma stores the text and then answers true, as a display that accepted the toast
        // would.
        ToastModel model("Game", [&](auto&, auto& text, float, auto&) { return (shown = text), true; });
        SmartToast hint(Object::Create("Host").Add<CanvasGroup>(), model, "move", "Move the **king**!", 3);
        for (const char letter : story) {
            const char event = char(std::tolower(letter));
            if (event == 'w' || event == 'b') hint.OnConfusedInputEvent();
            if (event == 'c' || event == 'b') hint.OnCorrectEvent();
            for (int i = 0; event == 's' && i < 14 * 60; ++i, world.Frame())
                hint.OnTickForStuckConsideration(0);
            world.RunFor(0.3f);
            seen += shown.empty() ? event : char(std::toupper(event));
            // The exchange empties the record, so the next letter is judged by its own hint alone.
            EXPECT_TRUE(shown.empty() || std::exchange(shown, "") == "Move the <color=#DF1B00>king</color>!");
        }
        EXPECT_EQ(seen, story);
        // A second model with the same name reads the count, so the count has to outlive the model
        // that made it. For WWw it is 2.
        EXPECT_EQ(ToastModel("Game", {}).GetNumShows("move"), std::ranges::count_if(story, ::isupper));
    }
}

TEST(CustomToastCounter, SpreadsItsShowings) {
    Shared::TestWorld world;
    std::string answers;
    for (int i = 0; i < 20; ++i)
        answers += CustomToastCounter::ShouldShowForKey("rate", 2, 3, 1, 2, 0) ? 'y' : '.';
    // Out of twenty calls the third and the tenth say yes. The counter keeps its state under the
    // key, so another use of "rate" in this world would shift the pattern.
    EXPECT_EQ(answers, "..y......y..........");
}

} // namespace
} // namespace Ostrevan::HalvexShared
