/*
 * Checks what games get to see of fingers, keys and window events. The fixture puts two watchers
 * into one world, one that looks in frames and one that looks in physics steps, and each logs the
 * changes it finds, in order. The tests report input first and then run the world, because a
 * change shows only at the next look. The full-screen test does without watchers: it opens one
 * window after the other and follows the stored setting from each to the next.
 */
#include "runtime/input/Input.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Device.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/FullScreen.h"
#include "runtime/input/KeyFingers.h"
#include "runtime/input/SdlInput.h"
#include "runtime/object/Describe.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {
// Writes down what it sees of the fingers: "+1" begins, "-1" ends, "!1" is taken away, "~1" moves.
struct Watcher : Component {
    std::string seen;
    // The sign is picked by the number of the phase, so the string must keep the order of
    // Touch::Phase. The blank stands for Resting, which is skipped before.
    void Look() {
        for (const Touch& touch : input->Touches())
            if (touch.phase != Touch::Phase::Resting)
                seen += "+~ -!"[int(touch.phase)] + std::to_string(touch.finger) + " ";
    }
    // Empties the log, so that each check covers only what came since the one before.
    std::string Take() { return std::exchange(seen, ""); }
};
DESCRIBE(Watcher, Component) {}
struct FrameWatcher : Watcher {
    void OnFrame() override { Look(); }
};
DESCRIBE(FrameWatcher, Watcher) {}
// Within a step, Touches() reads the trail of the steps, which has its own queue. So this log may
// lag behind that of the frames, but must tell the same story.
struct StepWatcher : Watcher {
    void OnPhysicsStep() override { Look(); }
};
DESCRIBE(StepWatcher, Watcher) {}

struct InputTest : testing::Test {
    // Declared first, as members are made in this order and the objects below need a world.
    World world;
    FrameWatcher& frames = Object::Create("frames").Add<FrameWatcher>();
    StepWatcher& steps = Object::Create("steps").Add<StepWatcher>();
    InputTest() { input->OnInput(); }
};
} // namespace

TEST_F(InputTest, EveryFrameAndEveryStepSeesEachChangeOnce) {
    input->Press(1, {10, 10});
    input->Press(2, {20, 10});
    input->Move(1, {11, 10});
    input->Move(1, {15, 10}); // waits, so that the beginning is where it was
    world.Frame(0.001f);      // too short for a step
    EXPECT_EQ(frames.Take(), "+1 +2 ");
    EXPECT_EQ(steps.Take(), "");
    input->Release(2);
    // The finger is up already, so this one must leave no second end.
    input->Release(2);
    world.Frame(0.001f);
    EXPECT_EQ(frames.Take(), "~1 -2 ");
    EXPECT_EQ(input->Find(1)->moved, Vec2(5, 0));
    world.Frame(0.06f); // three steps
    EXPECT_EQ(frames.Take(), "");
    // The steps still have all the changes waiting. The first step sees both beginnings, the
    // second the move and the end, and the third nothing new.
    EXPECT_EQ(steps.Take(), "+1 +2 ~1 -2 ");
    EXPECT_EQ(input->Touches().size(), 1u);

    // Two taps within a frame are two taps.
    input->Cancel(1);
    for (int i = 0; i < 2; ++i) {
        input->Press(3, {5, 5});
        input->Release(3);
    }
    // This takes four looks: "!1 +3", "-3", "+3" and "-3", since a finger can't begin and end in
    // the same one. A tenth of a second has room for them.
    world.RunFor(0.1f, 0.02f);
    EXPECT_EQ(frames.Take(), "!1 +3 -3 +3 -3 ");
    EXPECT_EQ(steps.Take(), "!1 +3 -3 +3 -3 ");

    // What happens while the game stands still does not come back when it goes on.
    world.clock.scale = 0;
    input->Press(4, {5, 5});
    // At scale 0 each frame also lets the trail of the steps look, so it takes in the beginning
    // here and the end two lines on, unseen by StepWatcher. The first step afterwards drops the
    // ended touch before anybody reads it.
    world.Frame(0.02f);
    input->Release(4);
    world.Frame(0.02f);
    world.clock.scale = 1;
    world.RunFor(0.1f, 0.02f);
    EXPECT_EQ(frames.Take(), "+4 -4 ");
    EXPECT_EQ(steps.Take(), "");
}

TEST_F(InputTest, AHandThatRestsMakesNoMove) {
    drawing->SetScreenSize(1000, 2000);
    struct Case {
        float seconds, way; // of the finger before it is lifted
        bool isOvertaken;   // by somebody else's move
        bool rests;
    };
    // The shorter side is 1000 pixels, so a finger only stirs below 0.035 * 1000 = 35 of them: 10
    // is resting, 100 is a move. It also has to lie there for more than 2 seconds, which 1.5 is
    // not. After LetAllRest neither matters, only that the finger landed earlier.
    for (const auto& [seconds, way, isOvertaken, rests] : {Case{0.1f, 0, false, false},
                                                           {1.5f, 0, false, false},
                                                           {3, 10, false, true},
                                                           {3, 100, false, false},
                                                           {0.1f, 0, true, true},
                                                           {3, 100, true, true}}) {
        input->Press(1, {500, 500});
        world.RunFor(seconds, 0.02f);
        if (isOvertaken) input->LetAllRest();
        input->Move(1, {500 + way, 500});
        input->Release(1);
        world.Frame(0.02f);
        // An ended touch stays for this one frame; after the next, Find would return null.
        EXPECT_EQ(input->Rests(*input->Find(1)), rests) << seconds << ' ' << way << ' ' << isOvertaken;
        world.Frame(0.02f);
    }
}

TEST_F(InputTest, KeysStandInForFingers) {
    drawing->SetScreenSize(1000, 1000);
    Object::Create("camera").Add<Camera>().object.SetPosition({0, 0, -10}); // 100 pixels a unit
    Object& seat = Object::Create("seat");
    seat.SetPosition({1, 0, 0});
    seat.SetEuler({0, 0, 180}); // of the player on the other side
    seat.Add<KeyFinger>().keys = {{Key::W, {0, 1}}, {Key::D, {1, 0}}};
    input->Press(Key::W);
    world.Frame(0.02f);
    ASSERT_EQ(input->Touches().size(), 1u);
    // The finger lands on the seat itself, 100 pixels right of the middle at 500. The move that W
    // causes has to wait for the next look.
    EXPECT_LT(Distance(input->Touches()[0].point, {600, 500}), 0.1f);
    EXPECT_TRUE(input->WentDown(Key::W));
    input->Press(Key::D);
    world.Frame(0.02f);
    // W and D add up to {1, 1}, which the half turn of the seat makes {-1, -1}: from {600, 500} to
    // {500, 400}.
    EXPECT_LT(Distance(input->Touches()[0].point, {500, 400}), 0.1f);
    input->Release(Key::W);
    world.Frame(0.02f);
    EXPECT_LT(Distance(input->Touches()[0].point, {500, 500}), 0.1f);
    EXPECT_TRUE(input->WentUp(Key::W) && input->IsHeld(Key::D));
    // Switching the seat off lifts its finger although D is still held.
    seat.SetActive(false);
    world.Frame(0.02f);
    EXPECT_EQ(input->Touches()[0].phase, Touch::Phase::Ended);
    seat.SetActive(true);
    input->Press(Key::W);
    world.Frame(0.02f);
    input->CancelAll(); // another window takes the keyboard
    world.Frame(0.02f);
    EXPECT_EQ(input->Touches()[0].phase, Touch::Phase::Canceled);
    world.Frame(0.02f);
    input->Press(Key::D);
    // Two frames, one for the landing at {600, 500} and one for the move to {500, 500}. D counts
    // as a new press only because CancelAll has let it go.
    world.RunFor(0.04f, 0.02f);
    EXPECT_LT(Distance(input->Touches()[0].point, {500, 500}), 0.1f);

    input->Release(Key::D);
    input->Press(Key::D); // let go and pressed again between two frames
    world.Frame(0.02f);
    // The frame takes only the release, as a key can't go down while it is held. The press waits
    // for the next one.
    EXPECT_FALSE(input->IsHeld(Key::D));
    world.Frame(0.02f);
    EXPECT_TRUE(input->WentDown(Key::D));
    // However often it is hit within one long frame, it ends up as it is on the keyboard.
    for (int changes = 1; changes <= 5; ++changes) {
        SCOPED_TRACE(changes);
        const bool isHeld = input->IsHeld(Key::D);
        // Starts with the opposite of the present state and alternates, so an even number of
        // changes ends where it began. From held, the rounds end up, up, down, down, up.
        for (int i = 0; i < changes; ++i)
            isHeld == (i % 2 == 0) ? input->Release(Key::D) : input->Press(Key::D);
        world.RunFor(0.2f, 0.02f);
        EXPECT_EQ(input->IsHeld(Key::D), isHeld == (changes % 2 == 0));
        EXPECT_EQ(input->Touches().size(), std::size_t(input->IsHeld(Key::D)));
    }
    input->Press(Key::D);
    world.Frame(0.02f);
    input->Release(Key::D);
    input->Press(Key::D);
    // D is held here, with a release and a new press waiting. If the press were kept, the key
    // would come down again a frame after going up, with nobody there to release it.
    input->CancelAll();
    world.RunFor(0.1f, 0.02f);
    EXPECT_FALSE(input->IsHeld(Key::D));
}

TEST_F(InputTest, WindowEventsAreTranslated) {
    drawing->SetScreenSize(1000, 2000);
    const auto finger = [](std::uint32_t type, SDL_FingerID id, float x, float y) {
        SDL_Event event = {.type = type};
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        EXPECT_TRUE(TakeInput(event));
    };
    keyFingers->areNeeded = true;
    finger(SDL_FINGERDOWN, 77777, 0.5f, 0.25f);
    EXPECT_FALSE(keyFingers->areNeeded);
    finger(SDL_FINGERDOWN, 88888, 0.1f, 0.1f);
    finger(SDL_FINGERUP, 77777, 0.5f, 0.25f);
    finger(SDL_FINGERDOWN, 99999, 0.2f, 0.2f); // with a number of its own, it need not wait
    world.Frame(0.02f);
    EXPECT_EQ(frames.Take(), "+0 +1 +2 ");
    world.Frame(0.02f);
    EXPECT_EQ(frames.Take(), "-0 ");
    // SDL counts from 0 to 1 and from the top: 0.1 * 1000 = 100, and (1 - 0.1) * 2000 = 1800.
    EXPECT_EQ(input->Find(1)->point, Vec2(100, 1800));
    // Phones tell of a mouse twice, as a mouse and as a finger.
    SDL_Event twin = {.type = SDL_FINGERDOWN};
    twin.tfinger.touchId = SDL_MOUSE_TOUCHID;
    TakeInput(twin);
    world.Frame(0.02f);
    EXPECT_EQ(frames.Take(), "");
    // Nor does the sleeping app take a click for one that is meant for it.
    world.SetPaused(true);
    SDL_Event click = {.type = SDL_MOUSEBUTTONDOWN}, wheel = {.type = SDL_MOUSEWHEEL};
    click.button.button = SDL_BUTTON_LEFT;
    wheel.wheel.preciseY = 3;
    TakeInput(click);
    TakeInput(wheel);
    // Unlike the click and the wheel, a lifted finger must get through during the pause, or it
    // would stay down for good.
    finger(SDL_FINGERUP, 88888, 0.1f, 0.1f);
    world.SetPaused(false);
    world.Frame(0.02f);
    EXPECT_EQ(frames.Take(), "-1 ");
    EXPECT_EQ(input->Wheel(), 0);
    const std::pair<SDL_Scancode, Key> keys[] = {{SDL_SCANCODE_Z, Key::Z},
                                                 {SDL_SCANCODE_9, Key::Digit9},
                                                 {SDL_SCANCODE_KP_9, Key::Pad9},
                                                 {SDL_SCANCODE_F12, Key::F12},
                                                 {SDL_SCANCODE_AC_BACK, Key::Escape}};
    // No key is released in between: WentDown holds for one frame only, and each round uses
    // another key.
    for (const auto& [code, key] : keys) {
        SDL_Event event = {.type = SDL_KEYDOWN};
        event.key.keysym.scancode = code;
        TakeInput(event);
        world.Frame(0.02f);
        EXPECT_TRUE(input->WentDown(key)) << NameOf(key);
    }
}

TEST(FullScreen, AHeldKeySwitchesItOnceAndTheNextStartIsAsTheLastOneWas) {
    // Needs no display. It must be set before the first window starts SDL's video.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    World world;
    for (const bool wasOn : {false, true, false}) {
        const std::unique_ptr<Device> device = Device::InWindow("", 300, 400);
        // SDL_WINDOW_FULLSCREEN_DESKTOP contains this bit, so the test holds for it as well.
        const auto isOn = [&] { return (SDL_GetWindowFlags(device->Window()) & SDL_WINDOW_FULLSCREEN) != 0; };
        RestoreFullScreen();
        EXPECT_EQ(isOn(), wasOn);
        // The two presses stand for a key that repeats while held. Only letting go switches, so
        // the window changes once a round.
        for (const auto type : {SDL_KEYDOWN, SDL_KEYDOWN, SDL_KEYUP}) {
            SDL_Event event = {.type = std::uint32_t(type)};
            event.key.keysym.scancode = SDL_SCANCODE_F11;
            SwitchFullScreen(event);
        }
        EXPECT_EQ(isOn(), !wasOn);
    }
}
