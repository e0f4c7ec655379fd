/*
 * Plays fingers on touch areas and checks which events come, in which order, and what the finger
 * records hold. Make builds a square area whose events write words into an Ear, Play feeds a
 * script to the input and runs the world, and Take returns the words since the last look. The
 * camera shows 10 units on 1000 pixels, so 100 pixels are one unit or 0.1 of the view, and pixel
 * 500,500 lies at the world's origin.
 */
#include "framework/touch/ToccoVirtuale.h"
#include "framework/touch/Touchable.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/TestStroke.h"
#include "runtime/object/Describe.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {
// Writes down what it hears, each word once in a row.
struct Ear : Component {
    std::string heard;
    void Hear(std::string word) {
        // Many frames of one drag become a single word, so the expected texts tell the order of
        // events, not how often one came in a row.
        if (!heard.ends_with(word + " ")) heard += word + " ";
    }
    std::string Take() { return std::exchange(heard, ""); }
};
DESCRIBE(Ear, Component) { OPERATIONS(Hear); }

// A square of 200 pixels in the middle of a screen of 1000.
struct Touches : testing::Test {
    World world;
    Ear* ear = nullptr;
    Touchable* area = nullptr;

    // The settings go at the end of the text and need four spaces in front to become further
    // fields of the Touchable.
    void Make(const std::string& settings = "") {
        drawing->SetScreenSize(1000, 1000);
        templates->AddText("Test", R"(
object: Test
children:
- {object: Camera, at: [0, 0, -10], Camera: {halfHeight: 5}}
- object: Area
  BoxCollider: {size: [2, 2]}
  Ear: {}
  Touchable:
    layerMask: [Default]
    eventiTocco: {onPress: Ear.Hear(press), onEnter: Ear.Hear(enter), onExit: Ear.Hear(exit),
      onRelease: Ear.Hear(release), onBeginDrag: Ear.Hear(begin), onDrag: Ear.Hear(drag), onTap: Ear.Hear(tap),
      onLongPress: Ear.Hear(long), onSwipe: Ear.Hear(swipe), onDoubleTap: Ear.Hear(double), onCancel: Ear.Hear(cancel)}
    eventiGestures: {onGestureBegin: Ear.Hear(two), onPinchBegin: Ear.Hear(pinch), onPanBegin: Ear.Hear(pan),
      onRotateBegin: Ear.Hear(rotate), onGestureEnd: Ear.Hear(one), onGestureCancel: Ear.Hear(none)}
)" + settings);
        for (const ContentError& error : templates->Check("Test")) ADD_FAILURE() << error.Message();
        Object& test = templates->Load("Test")->Copy();
        area = test.Find("Area")->Get<Touchable>();
        ear = area->object.Get<Ear>();
        // Gives the new objects a frame of life before the first finger lands.
        world.Frame(0.01f);
    }

    // "1+500,500" lands a finger, "1>600,500" moves it, "1-" lifts it, "1!" takes it away; "0.2" waits.
    void Play(const std::string& script) {
        std::istringstream words(script);
        for (std::string word; words >> word;) {
            Vec2 point;
            const int finger = word[0] - '0';
            // A wait such as 0.02 is long enough to be read here too, but its branch never looks
            // at the point.
            if (word.size() > 3) std::sscanf(word.c_str() + 2, "%f,%f", &point.x, &point.y);
            if (word[1] == '+')
                input->Press(finger, point);
            else if (word[1] == '>')
                input->Move(finger, point);
            else if (word[1] == '-')
                input->Release(finger);
            else if (word[1] == '!')
                input->Cancel(finger);
            else
                world.RunFor(std::stof(word), 0.01f);
        }
        // Two more frames, so that what came last in the script is heard before the test looks.
        world.RunFor(0.02f, 0.01f);
    }
};
} // namespace

// The rows hold the time limits from both sides: a touch of 0.1 seconds is a tap, one of 0.3 is
// neither, one of 0.7 is a long press. A second tap 0.3 seconds after the first makes a double
// tap, and one after 0.6 does not.
TEST_F(Touches, FingersBecomeEvents) {
    // A move of 30 pixels starts a drag while the finger stays down, but remains a tap when it
    // comes with the lift. A finger that the system takes away is heard as released, not as
    // cancelled. The area reaches from pixel 400 to 600, so the fingers at 300 and 320 make a pair
    // without pressing anything.
    const struct {
        const char *what, *settings, *script, *heard;
    } cases[] = {
        {"tap", "", "1+500,500 0.1 1-", "enter press release tap "},
        {"two taps", "", "1+500,500 0.1 1- 0.3 2+510,500 0.05 2-",
         "enter press release tap enter press release double "},
        {"two slow taps", "", "1+500,500 0.1 1- 0.6 2+510,500 0.05 2-",
         "enter press release tap enter press release tap "},
        {"neither tap nor long press", "", "1+500,500 0.3 1-", "enter press release "},
        {"long press", "", "1+500,500 0.7 1-", "enter press long release "},
        {"drag there and back", "", "1+500,500 0.02 1>530,500 0.02 1>500,500 0.6 1-",
         "enter press begin drag release "},
        {"swipe", "", "1+500,500 0.02 1>550,500 0.05 1-", "enter press begin drag swipe release "},
        {"swipe within a frame", "", "1+500,500 0.01 1>550,500 1-", "enter press begin drag swipe release "},
        {"tap that rolls as it is lifted", "", "1+500,500 0.1 1>530,500 1-", "enter press release tap "},
        {"taken away by the system in its swipe", "", "1+500,500 0.01 1>550,500 1!",
         "enter press release tap "},
        {"slides off", "", "1+500,500 0.3 1>700,500 0.1 1-", "enter press exit begin drag release "},
        {"slides on", "", "1+300,500 0.3 1>500,500 0.1 1>300,500 0.1 1-", "enter exit "},
        {"slides on and presses", "onEnterContaComePremuto: true", "1+300,500 0.3 1>500,500 0.1 1-",
         "enter begin drag release "},
        {"lands quietly", "onPressNonChiamaOnEnter: true", "1+500,500 0.3 1-", "press release "},
        {"taken away by the system", "", "1+500,500 0.1 1!", "enter press release tap "},
        {"third finger", "", "1+500,500 2+500,510 0.3 3+500,500 0.3 3- 0.1",
         "enter press enter press two long "},
        {"spread", "", "1+480,500 2+520,500 0.02 1>440,500 2>560,500 0.02",
         "enter press enter press two begin drag begin drag pinch "},
        {"spread within a frame", "", "1+480,500 2+520,500 0.01 1>440,500 2>560,500 1- 2-",
         "enter press enter press two begin drag begin drag pinch swipe release one swipe release "},
        {"one movement only", "permettiSoloUnGestureAllaVolta: true",
         "1+480,500 2+520,500 0.02 1>500,520 2>560,560 0.02 1-",
         "enter press enter press two begin drag begin drag pinch release one "},
        {"turn beside the object", "", "1+300,500 2+320,500 0.02 1>310,510 2>310,490 0.02", "two "},
        {"turn", "", "1+480,500 2+520,500 0.02 1>500,480 2>500,520 0.02",
         "enter press enter press two begin drag begin drag rotate "},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        Make(*row.settings ? "    " + std::string(row.settings) : "");
        Play(row.script);
        // Taken before the fingers are cleared away, so that their end adds no words to the row.
        EXPECT_EQ(ear->Take(), row.heard);
        // Some rows leave fingers down, as the one with the third finger does; they must not reach
        // into the next row.
        input->CancelAll();
        // The next row makes its own area, and two at the same place would both follow its
        // fingers.
        area->object.Root().DestroyNow();
    }
}

TEST_F(Touches, TheFingerKnowsItsWay) {
    Make();
    // From pixel 550 to 580 is 0.5 to 0.8 in the world and 0.03 of the view. The object's middle
    // is at 0, so the offset from the landing point is 0 - 0.5 = -0.5.
    Play("1+550,500 0.02 1>580,500 0.02");
    const ToccoRef tocco = area->listaTocchi.at(0);
    EXPECT_EQ(tocco->posizioneInizialeWorld, Vec3(0.5f, 0, 0));
    EXPECT_EQ(tocco->offsetToccoInizialeWorld, Vec3(-0.5f, 0, 0));
    EXPECT_EQ(tocco->posizioneWorld, Vec3(0.8f, 0, 0));
    EXPECT_NEAR(tocco->distanzaPercorsaScreen, 0.03f, 1e-5f);
    // In the world it stays where it left the object.
    Play("1>900,2000 0.02");
    EXPECT_EQ(tocco->posizioneWorld, Vec3(0.8f, 0, 0));
    // 2000 pixels up would be 2 in the view, and the screen position is clamped to 1.
    EXPECT_EQ(tocco->posizioneScreen.xy(), Vec2(0.9f, 1));
    Play("1-");
    EXPECT_TRUE(tocco->isDistrutto);
    // Whoever keeps it reads the same finger while others come and go.
    Play("1+500,500 1- 0.1 1+510,500 0.1");
    // The pointer held here keeps the record in use, and Recycler builds a new finger only into a
    // record that nobody else holds.
    EXPECT_EQ(tocco->posizioneScreen.xy(), Vec2(0.9f, 1));
}

TEST_F(Touches, AQuickStrokeEndsWhereTheFingerIsLiftedAtEveryFrameRate) {
    // The same strokes run with the area updated by frames and by physics steps.
    for (const std::string settings : {"", "    runOnFixedUpdate: true"}) {
        Make(settings);
        // Lives outside the listener and keeps the finger readable after its end. The area is
        // destroyed before this goes out of scope, so the listener never writes to a dead
        // variable.
        ToccoRef last;
        area->eventiTocco.onPress.Add([&](ToccoRef tocco) { last = tocco; });
        for (const float rate : {20.0f, 30.0f, 60.0f, 120.0f})
            for (const float part : {0.1f, 0.9f}) {
                // The stroke takes 0.06 seconds, hardly more than one frame of 0.05 at the lowest
                // rate. Its last point, pixel 550, is 0.5 in the world, and a finger that missed
                // the last move would stop short of it.
                Stroke(world, {450, 500}, {550, 500}, 0.06f, rate, part);
                world.RunFor(0.1f, 1 / rate);
                EXPECT_NEAR(last->posizioneWorld.x, 0.5f, 1e-4f) << settings << rate;
                EXPECT_TRUE(area->listaTocchi.empty());
            }
        area->object.Root().DestroyNow();
    }
}

// Listeners added in code get onPress by themselves, but onRelease only where the content listens
// to it too, as IsForAnyListener says. Built without a template, this area has no such content.
TEST_F(Touches, CodeHearsTheFreeEventsOnly) {
    drawing->SetScreenSize(1000, 1000);
    Object::Create("Camera").Add<Camera>().object.SetPosition({0, 0, -10});
    Object& object = Object::Create("Area");
    object.Add(*ComponentType::Find("BoxCollider"));
    Ear& ear = object.Add<Ear>();
    Touchable& area = object.Add<Touchable>();
    area.layerMask = LayerMask::All();
    area.eventiTocco.onPress.Add([&](ToccoRef tocco) {
        ear.Hear("press");
        // Refused at once, it leaves nothing behind.
        if (tocco->fingerId == 2) area.CancellaTocco(tocco);
    });
    area.eventiTocco.onRelease.Add([&](ToccoRef) { ear.Hear("release"); });
    Play("1+500,500 0.1 1- 0.1 2+500,500 0.1");
    // Both presses are in this one word: nothing was heard between them, so Ear dropped the
    // second.
    EXPECT_EQ(ear.Take(), "press ");
    // Finger 2 is still down in the input. The empty list shows that cancelling it within its own
    // press was enough and that it was not taken up again.
    EXPECT_TRUE(area.listaTocchi.empty());
}

// As a pooled target does when it is hit.
TEST_F(Touches, APressThatSwitchesItsObjectOffLeavesNoFinger) {
    // The object either stays off or comes back within the same event, while the finger is still
    // down.
    for (const bool isBackAtOnce : {false, true}) {
        Make();
        area->eventiTocco.onPress.Add([&](ToccoRef) {
            area->object.SetActive(false);
            area->object.SetActive(isBackAtOnce);
        });
        Play("1+500,500 0.05 1- 0.05");
        // Brings back the object that stayed off, so that a finger or event left over from before
        // would show in the wait below.
        area->object.SetActive(true);
        Play("0.1");
        // A single press, so the finger that was still down did not land anew on the object that
        // came back.
        EXPECT_EQ(ear->Take(), "enter press cancel ");
        area->object.Root().DestroyNow();
    }
    // Nor does the second finger hear of anything after its end.
    Make();
    area->eventiGestures.onGestureBegin.Add([&](GestureRef) { area->object.SetActive(false); });
    Play("1+480,500 0.02 2+520,500 0.02");
    // Losing a finger ends the pair with onGestureEnd, heard as one, between the two cancels.
    // onGestureCancel would have been heard as none.
    EXPECT_EQ(ear->Take(), "enter press enter press two cancel one cancel ");
}

// The solid box is 6 wide and reaches from x -3 to 3, so both fingers, at x -2 and 2, point at it.
// The interface covers the left 500 pixels and with them only finger 1.
TEST_F(Touches, SolidThingsHideBehindTheInterface) {
    drawing->SetScreenSize(1000, 1000);
    templates->AddText("Test", R"(
object: Test
children:
- {object: Camera, at: [0, 0, -10], Camera: {halfHeight: 5}}
- {object: Solid, at: [0, 0, 4], BoxCollider3D: {size: [6, 2, 2]}, Touchable: {layerMask: [Default]}}
- object: Canvas
  Canvas: {reference: [1000, 1000]}
  children: [{object: Left, Element: {anchor: left, size: [500, 1000]}, TouchArea: {}}]
)");
    Touchable& solid = *templates->Load("Test")->Copy().Find("Solid")->Get<Touchable>();
    world.Frame(0.01f);
    Play("1+300,500 2+700,500 0.1");
    EXPECT_EQ(solid.numeroTocchi(), 1);
    // Pixel 700 is x 2, and the front of a box 2 deep around z 4 lies at z 3.
    EXPECT_EQ(solid.TrovaToccoConFingerId(2)->posizioneWorld, Vec3(2, 0, 3));
    solid.canPassThroughUI = true;
    Play("0.1");
    // Finger 1 never moved or landed again; it counts as soon as the interface no longer hides the
    // box.
    EXPECT_EQ(solid.numeroTocchi(), 2);
    // Something solid in front of it hides it, too.
    Object& ball = Object::Create("Ball");
    // At z 0 it stands between the camera at z -10 and the front of the box at z 3, right in the
    // way of finger 2.
    ball.SetPosition({2, 0, 0});
    ball.Add(*ComponentType::Find("SphereCollider"));
    Play("0.1");
    // The finger is still found by its id: being hidden takes it off the object but does not end
    // it.
    EXPECT_FALSE(solid.TrovaToccoConFingerId(2)->isOnObject);
}

// Frames without a step of the physics, and frames with many, lose no finger and see none twice.
TEST_F(Touches, PhysicsStepsSeeEachFingerOnce) {
    Make("    runOnFixedUpdate: true");
    for (const float frame : {0.005f, 0.07f, 0.013f}) {
        for (int tap = 0; tap < 8; ++tap) {
            input->Press(1, {500, 500});
            world.Frame(frame);
            input->Release(1);
            world.Frame(frame);
        }
        // Time for physics steps to work through whatever the short frames left waiting.
        world.RunFor(1, 0.02f);
        std::string heard = ear->Take();
        int presses = 0, releases = 0;
        // The stream has its own copy of the text, so heard can be used again for the single
        // words.
        for (std::istringstream words(heard); words >> heard;) {
            presses += heard == "press";
            releases += heard == "release";
        }
        // A lost tap would give fewer than 8, and one seen twice more, since enter stands between
        // two presses and keeps Ear from joining them.
        EXPECT_EQ(presses, 8);
        EXPECT_EQ(releases, 8);
        EXPECT_TRUE(area->listaTocchi.empty());
    }
    // A finger that is lifted while the game stands still.
    Play("1+500,500 0.1");
    // With the clock at zero no physics step comes, so the lift has to wait and must still be
    // noticed once time runs again.
    world.clock.scale = 0;
    Play("1- 0.1");
    world.clock.scale = 1;
    Play("0.1");
    EXPECT_TRUE(area->listaTocchi.empty());
}

TEST_F(Touches, OnASharedThingAllFingersCountUntilOneHoldsIt) {
    Make("    condiviso: true\n");
    Play("1+100,100 2+900,900 3+500,500 0.1 3-");
    // Fingers 1 and 2 land beside the area and make the pair, and finger 3 is still heard as a
    // third. Without the shared setting a third finger beside a pair stays silent.
    EXPECT_EQ(ear->Take(), "two enter press release tap ");
    Play("4+500,500");
    area->Tieni(4);
    Play("5+500,500 0.1 5-");
    // Only finger 4 speaks here: finger 5 lands and lifts on the same spot, but Tocco drops its
    // events while another holds the area.
    EXPECT_EQ(ear->Take(), "enter press ");
    Play("4- 0.6 5+500,500 0.1 5-");
    // Lifting finger 4 frees the area for finger 5. The 0.6 seconds between them keep the second
    // tap from becoming a double tap.
    EXPECT_EQ(ear->Take(), "release tap enter press release tap ");
}

TEST_F(Touches, ScriptedFingersAreLikeOthers) {
    Make("    permettiSoloTocchiVirtuali: true");
    ToccoVirtuale& finger = Object::Create("Finger").Add<ToccoVirtuale>();
    finger.SetPosizione({0.5f, 0.5f, 0});
    Play("1+500,500 0.1 1- 0.1");
    // A real finger in the middle of the area means nothing where only scripted ones are allowed.
    EXPECT_EQ(ear->Take(), "");
    finger.DoubleTap();
    finger.Tap(); // too much
    Play("0.5");
    // The second press comes 0.2 seconds after the first, soon enough for a double tap, and the
    // wait of 0.5 covers the whole play of 0.3. The extra Tap found isTapping set and left no
    // words.
    EXPECT_EQ(ear->Take(), "enter press release tap enter press release double ");

    finger.Press();
    finger.Press();
    Play("0.05");
    finger.SetPosizione({-0.5f, 0.5f, 0});
    Play("0.05");
    finger.Release();
    // One unit to the left is 0.1 of the view, far and fast enough for a swipe. The second Press
    // was ignored, or enter and press would stand here twice.
    EXPECT_EQ(ear->Take(), "enter press begin drag swipe release ");

    // Switched off in the middle of a tap, it lets go and can tap again.
    finger.Tap();
    // No time has been played since Tap, yet the press is heard: the routine runs up to its first
    // wait within the call.
    finger.object.SetActive(false);
    finger.object.SetActive(true);
    EXPECT_EQ(ear->Take(), "enter press cancel ");
    finger.Tap();
    Play("0.2");
    EXPECT_EQ(ear->Take(), "enter press release tap ");

    // Ended by who hears of its press, it is no longer in anybody's way.
    Play("0.6");
    // This release comes while Press is still making the finger, before it is in the list. Finisci
    // remembers which end was asked for, and Press applies it afterwards.
    area->eventiTocco.onPress.Add([&](ToccoRef) { finger.Release(); });
    finger.Press();
    EXPECT_TRUE(area->listaTocchi.empty());
    EXPECT_EQ(ear->Take(), "enter press release tap ");
    // The next press has to stay down, so the listener that lifts it must go.
    area->eventiTocco.onPress.Clear();

    // Two fingers when the object goes: both are told, and the pair ends.
    finger.Press();
    // A second scripted finger, placed by pixel and made directly on the area, so that there is a
    // pair to break up.
    area->CreaToccoVirtuale({500, 500, 0}, false);
    area->SetEnabled(false);
    EXPECT_EQ(ear->Take(), "enter press enter press two cancel one cancel ");
}
