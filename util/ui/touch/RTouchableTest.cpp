// The rules are the engine's and tested there; these are the differences.
#include "util/ui/touch/RTouchable.h"
#include "framework/touch/ToccoVirtuale.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"

#include <gtest/gtest.h>

using namespace Ostrevan;

namespace {
// Listens through the template's wiring: Hear collects words in the order of the events, while
// Keep and Pan hold on to the last record, so a test can look at it after the finger has gone.
struct TouchEar : Component {
    std::string heard;
    HalvexShared::RTouchRef touch;
    HalvexShared::GestureRef gesture;

    void Hear(std::string word) { heard += word + " "; }
    void Keep(HalvexShared::RTouchRef told) { touch = told; }
    void Pan(HalvexShared::GestureRef told) { gesture = told; }
};
DESCRIBE(TouchEar, Component) { OPERATIONS(Hear, Keep, Pan); }

// A square of 200 pixels in the middle of a screen of 1000.
struct RTouchableTest : testing::Test {
    // Declared first, so the world exists before the constructor body uses the drawing and the
    // templates.
    World world;
    HalvexShared::RTouchable* area;
    TouchEar* ear;

    RTouchableTest() {
        drawing->SetScreenSize(1000, 1000);
        // The camera sees 10 units in 1000 pixels, so a unit is 100 pixels. The collider of 2 by 2
        // units covers pixels 400 to 600 both ways.
        templates->AddText("Test", R"(
object: Test
children:
- {object: Camera, at: [0, 0, -10], Camera: {halfHeight: 5}}
- object: Area
  BoxCollider: {size: [2, 2]}
  TouchEar: {}
  RTouchable:
    layerMask: [Default]
    longPressTimeThreshold: 0.3
    touchEvents: {onPress: [TouchEar.Hear(press), TouchEar.Keep], onTap: TouchEar.Hear(tap),
      onDoubleTap: TouchEar.Hear(double), onLongPress: TouchEar.Hear(long), onCancel: TouchEar.Hear(cancel)}
    gestureEvents: {onPanBegin: TouchEar.Pan, onGestureEnd: TouchEar.Hear(one), onGestureCancel: TouchEar.Hear(none)}
)");
        // Reports mistakes in the template by their own message, before loading it could fail less
        // clearly.
        for (const ContentError& error : templates->Check("Test")) ADD_FAILURE() << error.Message();
        area = templates->Load("Test")->Copy().GetInChildren<HalvexShared::RTouchable>();
        ear = area->object.Get<TouchEar>();
        world.Frame(0.01f);
    }
    // Holds finger 1 down for the given time and lets go, then runs 0.1 s more so that the release
    // is dealt with. It returns the words heard and empties the ear, so each call is judged by
    // itself.
    std::string Press(Vec2 point, float seconds) {
        input->Press(1, point);
        world.RunFor(seconds);
        input->Release(1);
        world.RunFor(0.1f);
        return std::exchange(ear->heard, "");
    }
};
} // namespace

TEST_F(RTouchableTest, SettingsEventsAndRecordsGoByTheirEnglishNames) {
    EXPECT_EQ(Press({550, 500}, 0.1f), "press tap ");
    // Screen positions are fractions of the screen: 550 / 1000 and 500 / 1000.
    EXPECT_EQ(area->tapInstancesList()[0]->positionScreen, Vec2(0.55f, 0.5f));
    EXPECT_EQ(Press({550, 500}, 0.1f), "press double ");
    // 0.4 s is beyond the long press threshold of 0.3 s, and no tap follows it.
    EXPECT_EQ(Press({500, 550}, 0.4f), "press long ");
    // 50 pixels above the middle at 100 pixels a unit is 0.5. The ear's record can still be read
    // although its finger has been destroyed.
    EXPECT_EQ(ear->touch->positionWorld, Vec3(0, 0.5f, 0));
    EXPECT_TRUE(ear->touch->isDestroyed);
    EXPECT_EQ(ear->touch->GetTouchable().Get(), area);

    // This point is outside the square of 400 to 600, so nothing is heard until the setting below
    // lifts that condition.
    EXPECT_EQ(Press({100, 100}, 0.1f), "");
    area->dontRequirePressesToBeOnObject = true;
    EXPECT_EQ(Press({100, 100}, 0.1f), "press tap ");
}

TEST_F(RTouchableTest, ItHasVirtualFingersOfItsOwn) {
    // A ToccoVirtuale presses areas on the framework's list, and RTouchable keeps itself off it.
    Object::Create("Finger").Add<ToccoVirtuale>().Press();
    EXPECT_TRUE(area->touchesList().empty());

    const HalvexShared::RTouchRef first = area->CreateVirtualTouch({}, true);
    const HalvexShared::RTouchRef second = area->CreateVirtualTouch({520, 500}, false);
    EXPECT_EQ(area->FindTouchWithFingerId(-12), second);
    // Both fingers move up by the same distance, 0.5 units being 50 pixels. Their spacing stays
    // the same, which makes it a pan.
    first->SetPosizioneVirtuale({0, 0.5f, 0}, true);
    second->SetPosizioneVirtuale({520, 550}, false);
    world.Frame(0.01f);
    ASSERT_EQ(ear->gesture, area->activeGesture());
    EXPECT_EQ(ear->gesture->touch_1, first);
    EXPECT_EQ(ear->gesture->deltaPositionWorld, Vec3(0, 0.5f, 0));
    area->SetEnabled(false);
    // Disabling cancels both fingers. The gesture closes between the two, through onGestureEnd
    // ("one") and not onGestureCancel ("none").
    EXPECT_EQ(ear->heard, "press press cancel one cancel ");
}
